/*
 * Draws the control that suits a field and passes each change back to the page. A `list` takes
 * precedence over `type`, and types without a branch of their own get a plain input. Values come
 * from the page's `data` and return through its `set`, so this component keeps no copy that could
 * differ. Dates with a time are converted to local time for display and back to UTC on a change,
 * while plain dates pass through unconverted.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe } from '@ngx-translate/core';
import { DateTimePickerField } from '../../shared/date-time-picker-field';
import { FormFieldInfoComponent } from '../../shared/form-field-info-component';
import { EntriesNeeded, SearchSelect } from '../../shared/search-select';
import { BackOfficeEditPage } from './back-office-edit-page';
import { DateUtils } from './date-utils';
import { FormField } from './form-field';
import { PagedList } from './paged-list';

/** One field of a form, with the hint that it must be filled in. */
@Component({
  selector: 'app-back-office-field',
  imports: [
    DateTimePickerField,
    FormFieldInfoComponent,
    IonCheckbox,
    IonInput,
    IonItem,
    IonTextarea,
    SearchSelect,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let page = form();
    @let it = field();
    @let label = it.label | translate;
    @if (it.list; as list) {
      <app-search-select
        [label]="label"
        [entries]="list.entries()"
        [hasMore]="list.hasMore()"
        [busy]="list.busy()"
        [failed]="list.failed() || page.failed()"
        [multiple]="it.multiple"
        [canClear]="it.canClear"
        [confirm]="it.confirm"
        [searchable]="it.searchable ?? true"
        [disabled]="!!it.disabled"
        [value]="value()"
        (valueChange)="page.set(it.name, $event)"
        (entriesNeeded)="readOn($event)"
        (closed)="it.closed?.()"
      />
    } @else if (it.type === 'datetime') {
      <app-date-time-picker-field
        [label]="label"
        [withTime]="true"
        [value]="dates.toLocal(text())"
        (valueChange)="page.set(it.name, dates.toUtc($event))"
      />
    } @else if (it.type === 'date') {
      @let earliest = it.from && textOf(it.from);
      <app-date-time-picker-field
        [label]="label"
        [min]="earliest"
        [disabled]="earliest === ''"
        [value]="text()"
        (valueChange)="page.set(it.name, $event)"
      />
    } @else {
      <ion-item>
        @if (it.type === 'checkbox') {
          <ion-checkbox
            justify="space-between"
            [checked]="!!value()"
            (ionChange)="page.set(it.name, $event.detail.checked)"
          >
            {{ label }}
          </ion-checkbox>
        } @else if (it.type === 'area') {
          <ion-textarea
            labelPlacement="floating"
            autocapitalize="off"
            spellcheck
            [rows]="6"
            [label]="label"
            [value]="text()"
            (ionInput)="page.set(it.name, $event.detail.value ?? '')"
          />
        } @else {
          <ion-input
            labelPlacement="floating"
            autocapitalize="off"
            autocorrect="on"
            spellcheck
            [type]="it.type ?? 'text'"
            [min]="it.type === 'number' ? 0 : undefined"
            [max]="it.type === 'number' ? it.max : undefined"
            [label]="it.type === 'number' && it.unit ? label + ' (' + (it.unit | translate) + ')' : label"
            [value]="text()"
            (ionInput)="page.set(it.name, $event.detail.value ?? '')"
          />
        }
      </ion-item>
    }
    @if (it.required) {
      <app-form-field-info
        [showWhen]="page.hasHint(it)"
        [msgVar]="'FORM_ERROR_NO_FIELD' | translate: { field: label }"
      />
    }
  `,
  styles: `
    app-form-field-info {
      padding: 0 16px;
    }
  `,
})
export class BackOfficeField {
  /**
   * The whole page is needed, not just one value: a date can take its minimum from another field,
   * and the page also tells of failures and hints.
   */
  readonly form = input.required<BackOfficeEditPage>();
  readonly field = input.required<FormField>();

  /** Held on its own: an open list would forget its marks if other fields renewed the value. */
  private readonly held = computed(() => this.form().data()?.[this.field().name]);
  /**
   * What a list shows can differ from what `data` holds, for instance when it proposes an entry.
   * The page applies the same `shown` when it checks required fields and when it saves a changed
   * form, so display and saving agree.
   */
  protected readonly value = computed(() => {
    const { list } = this.field();
    return list ? list.shown(this.held()) : this.held();
  });
  protected readonly text = computed(() => this.textOf(this.field().name));
  /**
   * Templates reach only members of the component, not imports.
   */
  protected readonly dates = DateUtils;

  /**
   * False, undefined and 0 all become an empty text. A number field holding 0 is therefore drawn
   * blank, and `repairToSave` turns an empty text into 0 again. For the field named by `from`, the
   * empty text also disables the date that depends on it.
   */
  protected textOf(name: string): string {
    return (this.form().data()?.[name] || '') as string;
  }

  /**
   * Passes on the raw value from `data`, not the one that the list shows. The cast is unchecked: a
   * field whose select asks for more entries must have a `PagedList`.
   */
  protected readOn(needed: EntriesNeeded): void {
    void (this.field().list as PagedList).getSelectList(needed, this.held());
  }
}
