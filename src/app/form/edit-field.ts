/*
 * Draws one field of a form with a control chosen by the field's `list` or `type`, and leaves the
 * value itself to the holder. Values come from the holder's `data` signal through `held`, `value`
 * and `text` into the control, and input goes back through the holder's `set`, which renews those
 * signals. Where one event calls both, `done` runs after `set`, so that it finds the new value in
 * the form. When a save stops at this field, an effect scrolls to it and moves the focus to its
 * notice.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { DateUtils } from '../core/language/date-utils';
import { showNumber } from '../core/language/show-number';
import { DecimalFieldDirective } from '../shared/fields/decimal-field-directive';
import { SearchSelect } from '../shared/fields/search-select';
import { DateTimePickerField } from './date-time-picker-field';
import { FieldHolder, FormField, isTooHigh, ListField } from './form-field';
import { focusNotice, FormFieldInfoComponent } from './form-field-info-component';
import { PictureField } from './picture-field';

/** One field of a form, with a notice below it if a required value is missing. */
@Component({
  selector: 'app-edit-field',
  imports: [
    DateTimePickerField,
    DecimalFieldDirective,
    FormFieldInfoComponent,
    IonCheckbox,
    IonInput,
    IonItem,
    IonRadio,
    IonRadioGroup,
    IonTextarea,
    IonToggle,
    PictureField,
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
        [hasMore]="list.hasMore?.()"
        [busy]="!!list.busy?.()"
        [failed]="list.failed()"
        [multiple]="it.multiple"
        [canClear]="it.canClear"
        [confirm]="it.confirm"
        [searchable]="it.searchable ?? true"
        [searchDelay]="it.searchDelay ?? 1000"
        [noMatch]="it.noMatch"
        [textField]="textFieldOf(it)"
        [disabled]="!!it.disabled"
        [value]="value()"
        (valueChange)="page.set(it.name, $event)"
        (entriesNeeded)="list.getSelectList($event, held())"
        (closed)="it.done?.()"
      />
    } @else if (it.type === 'datetime') {
      <app-date-time-picker-field
        [label]="label"
        [withTime]="!it.asDay"
        [disabled]="!!it.disabled"
        [value]="dates.toLocal(text())"
        (valueChange)="page.set(it.name, dates.toUtc(it.asDay ? dates.moveTo(text(), $event) : $event)); it.done?.()"
      />
    } @else if (it.type === 'date') {
      @let earliest = it.from && textOf(it.from);
      <app-date-time-picker-field
        [label]="label"
        [min]="earliest"
        [disabled]="!!it.disabled || earliest === ''"
        [value]="text()"
        (valueChange)="page.set(it.name, $event); it.done?.()"
      />
    } @else if (it.type === 'picture') {
      <app-picture-field
        [label]="label"
        [stored]="it.stored"
        [value]="text()"
        (valueChange)="page.set(it.name, $event)"
      />
    } @else if (it.type === 'radio') {
      <ion-radio-group [attr.aria-label]="label" [value]="value()" (ionChange)="page.set(it.name, $event.detail.value)">
        <small>{{ label }}</small>
        @for (option of it.options; track option.value) {
          <ion-radio mode="md" justify="start" labelPlacement="end" [value]="option.value">{{
            option.label | translate
          }}</ion-radio>
        }
      </ion-radio-group>
    } @else {
      <ion-item>
        @if (it.type === 'checkbox') {
          <ion-checkbox
            mode="md"
            justify="space-between"
            [disabled]="!!it.disabled"
            [checked]="!!value()"
            (ionChange)="page.set(it.name, $event.detail.checked); it.done?.()"
          >
            {{ label }}
          </ion-checkbox>
        } @else if (it.type === 'toggle') {
          <ion-toggle
            mode="md"
            justify="space-between"
            [disabled]="!!it.disabled"
            [checked]="!!value()"
            (ionChange)="page.set(it.name, $event.detail.checked); it.done?.()"
          >
            {{ label }}
          </ion-toggle>
        } @else if (it.type === 'area') {
          <ion-textarea
            labelPlacement="floating"
            autocapitalize="off"
            spellcheck
            autoGrow
            [rows]="it.rows ?? 6"
            [disabled]="!!it.disabled"
            [label]="label"
            [value]="text()"
            (ionInput)="page.set(it.name, $event.detail.value ?? '')"
            (ionChange)="it.done?.()"
          />
        } @else if (it.type === 'number') {
          <ion-input
            labelPlacement="floating"
            [disabled]="!!it.disabled"
            [label]="it.unit ? label + ' (' + (it.unit | translate) + ')' : label"
            [money]="!!it.money"
            [min]="it.min"
            [decimal]="text()"
            (decimalChange)="page.set(it.name, $event)"
            (ionChange)="isLeft.set(true); tooHigh() || it.done?.()"
          />
        } @else {
          <!-- Corrections would change e-mail and web addresses. -->
          <ion-input
            labelPlacement="floating"
            autocapitalize="off"
            [autocorrect]="!it.type"
            [spellcheck]="!it.type"
            [type]="it.type ?? 'text'"
            [disabled]="!!it.disabled"
            [label]="label"
            [value]="text()"
            (ionInput)="page.set(it.name, $event.detail.value ?? '')"
            (ionChange)="it.done?.()"
          />
        }
      </ion-item>
    }
    @if (it.type === 'number') {
      <app-form-field-info
        [showWhen]="tooHigh() && (isLeft() || !!page.frm_error?.())"
        [msgVar]="'FORM_ERROR_MAX' | translate: { max: it.max }"
      />
    }
    @if (it.note; as note) {
      <app-form-field-info msgColor="medium" [showWhen]="true" [msgVar]="note | translate" />
    }
    @if (it.required) {
      <app-form-field-info
        [showWhen]="!!page.hasHint?.(it)"
        [msgVar]="'FORM_ERROR_NO_FIELD' | translate: { field: label.replace(ownColon, '') }"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      scroll-margin: 24px;
    }

    app-form-field-info {
      padding: 0 16px;
    }

    ion-radio-group {
      display: block;
      padding: 10px 16px 4px;
      border-bottom: 1px solid var(--app-line);
    }

    ion-radio {
      width: 100%;
      padding-block: 12px;
    }

    small {
      color: var(--app-muted);
    }
  `,
})
export class EditField {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Only `data` and `set` are certain to exist. With a holder that lacks `frm_error` or `hasHint`,
   * the field still works, but it is not scrolled to and shows no notice about a missing value.
   */
  readonly form = input.required<FieldHolder>();
  readonly field = input.required<FormField>();

  /** Without this signal, changes of other fields would renew `value` and reset the selection in an open list. */
  protected readonly held = computed(() => this.form().data()?.[this.field().name]);
  /**
   * What the control shows. For a list this can differ from what the form holds, for example when
   * the list preselects an entry, so the template hands `held()` and not this value to
   * `getSelectList`.
   */
  protected readonly value = computed(() => {
    const { list } = this.field();
    return list ? list.shown(this.held()) : this.held();
  });
  protected readonly text = computed(() => this.textOf(this.field().name));
  /**
   * The limit is the higher of `max` and the loaded value: with a `max` of 10 and a loaded 15, 15
   * passes and 16 is too high. While this is true, leaving the number doesn't call `done`. The
   * notice waits until the user has left the number or a save was stopped, so it doesn't appear in
   * the middle of typing.
   */
  protected readonly tooHigh = computed(() => isTooHigh(this.field(), this.form()));
  /** Whether the user has changed a number and left the field. */
  protected readonly isLeft = signal(false);
  /**
   * Templates reach only members of their class. Fields of type `datetime` are converted on the
   * way in and out, while those of type `date` pass unconverted, because a day without a time must
   * not shift with the time zone.
   */
  protected readonly dates = DateUtils;
  /** Some labels end with a colon, which is removed inside a sentence. */
  protected readonly ownColon = /:$/;
  /** The records of a list may have any type, so the name of their text field can't be checked. */
  protected readonly textFieldOf = ({ textField = 'name' }: ListField) => textField as never;

  constructor() {
    // Has to wait for rendering: the notice may appear through the same change that sets
    // `frm_error`, and before that there would be no element to focus. The effect depends only on
    // the signals read here, so typing doesn't scroll the page. `BackOfficeEditPage` lets its
    // signal report equal values too, so a second save that stops at the same field scrolls here
    // again.
    afterRenderEffect(() => {
      // Compares objects, not names, so the holder must report the same field object that it
      // passes for drawing. A copy with the same name would not match.
      if (this.form().frm_error?.() !== this.field()) return;
      // With `nearest`, a field that is already in view stays where it is. The `scroll-margin` of
      // the host keeps some space to the edge.
      this.host.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
      // The focus is set without scrolling of its own, so it doesn't disturb the smooth scrolling
      // that has just begun.
      focusNotice(this.host);
    });
  }

  /**
   * Takes a name because a date field also reads the field named by `from`. If that one is empty,
   * the result '' disables the date, whereas a field without `from` gets `undefined` as its
   * earliest day and stays enabled.
   */
  protected textOf(name: string): string {
    const value = this.form().data()?.[name];
    // The type is tested first because 0 is falsy: 0 is shown as a number, while `undefined`,
    // `null` and `false` become an empty text.
    return typeof value === 'number' ? showNumber(value) : String(value || '');
  }
}
