import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { IonPicker } from '@ionic/angular/ion-picker';
import { IonPickerColumn } from '@ionic/angular/ion-picker-column';
import { IonPickerColumnOption } from '@ionic/angular/ion-picker-column-option';
import { ModalController } from '@ionic/angular/modal-controller';
import { DateText, dayjs, firstYear, lastYear } from '../../core/language/dates';
import { DialogFooter } from '../dialogs/dialog-footer';

export interface DateTimeRequest {
  /** The initial value; if empty, the current time. */
  value: DateText;
  withTime: boolean;
  /** The earliest selectable value. */
  min?: DateText;
  /** The selectable minutes, by default all. */
  minutes?: readonly number[];
}

type Unit = 'date' | 'month' | 'year' | 'hour' | 'minute';

const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index);

/**
 * Wheels for day, month, year, hour and minute. Ionic's own wheels for a date with its time don't show the year, and
 * their labels for screen readers are in English.
 */
@Component({
  selector: 'app-date-time-picker-dialog',
  imports: [DialogFooter, IonPicker, IonPickerColumn, IonPickerColumnOption],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ time().format('dddd, D MMM YYYY') }}</h2>
    <ion-picker mode="md">
      @for (column of columns(); track column.unit) {
        <ion-picker-column
          [class]="column.unit"
          [ariaLabel]="column.name"
          [value]="column.value"
          (ionChange)="turn(column.unit, $event.detail.value)"
        >
          @for (option of column.options; track option.value) {
            <ion-picker-column-option [value]="option.value" [class.early]="option.isTooEarly">
              {{ option.text }}
            </ion-picker-column-option>
          }
        </ion-picker-column>
      }
    </ion-picker>
    <app-dialog-footer
      ok="OKAYBTN"
      undo="COMUN_BTN_CANCEL"
      [disabled]="isTooEarly()"
      (done)="accept()"
      (undone)="close()"
    />
  `,
  styles: `
    h2 {
      margin: 0;
      padding: 20px 20px 8px;
      font-size: 1.0625rem;
      font-weight: 650;
    }

    h2::first-letter {
      text-transform: uppercase;
    }

    ion-picker {
      --highlight-background: rgba(var(--ion-color-primary-rgb), 0.14);
      --highlight-border-radius: 17px;
    }

    /* Makes all five columns fit on the smallest phones. */
    ion-picker-column {
      margin: 0 -6px;
      font-size: 20px;
    }

    .early {
      opacity: 0.4;
    }

    .hour {
      margin-inline-start: 8px;
    }
  `,
})
export class DateTimePickerDialog {
  private readonly modals = inject(ModalController);
  private readonly changes = inject(ChangeDetectorRef);

  readonly request = input.required<DateTimeRequest>();

  private readonly minutes = computed(() => this.request().minutes ?? numbers(0, 59));
  private readonly min = computed(() => this.parse(this.request().min || `${firstYear}-01-01`));
  protected readonly time = linkedSignal(() => this.limit(this.parse(this.request().value || dayjs().format())));
  protected readonly isTooEarly = computed(() => this.time().isBefore(this.min()));
  protected readonly columns = computed(() => {
    const columns = [
      this.getColumn('date', numbers(1, this.time().daysInMonth())),
      this.getColumn('month', numbers(0, 11)),
      this.getColumn('year', numbers(this.min().year(), lastYear)),
    ];
    if (this.request().withTime) {
      columns.push(this.getColumn('hour', numbers(0, 23)), this.getColumn('minute', this.minutes()));
    }
    return columns;
  });

  /**
   * Keeps a time that is too early, because the user may turn another wheel next. Its options are not disabled: in WebKit
   * other wheels would turn by themselves, as it loses its place when the options change at which a wheel can stop.
   */
  protected turn(unit: Unit, value: unknown): void {
    this.time.update((time) => time.set(unit, Number(value)));
    // A tap on the button below ends the turn, and must find it enabled.
    this.changes.detectChanges();
  }

  protected accept(): void {
    this.close(this.time().format(this.request().withTime ? 'YYYY-MM-DD HH:mm:ss' : 'YYYY-MM-DD'));
  }

  protected close(value?: string): void {
    void this.modals.dismiss(value);
  }

  /** Parses a text and ignores its time zone. Rounds up to the next selectable minute. */
  private parse(text: string): dayjs.Dayjs {
    let time = dayjs.utc(text.slice(0, this.request().withTime ? 'YYYY-MM-DD HH:mm'.length : 'YYYY-MM-DD'.length));
    while (!this.minutes().includes(time.minute())) time = time.add(1, 'minute');
    return time;
  }

  private limit(time: dayjs.Dayjs): dayjs.Dayjs {
    if (time.isBefore(this.min())) return this.min();
    return time.year() > lastYear ? time.year(lastYear) : time;
  }

  private getColumn(unit: Unit, values: readonly number[]) {
    return {
      unit,
      name: new Intl.DisplayNames(dayjs.locale(), { type: 'dateTimeField' }).of(unit === 'date' ? 'day' : unit),
      value: this.time().get(unit),
      options: values.map((value) => ({
        value,
        text: String(unit === 'month' ? value + 1 : value).padStart(2, '0'),
        isTooEarly: this.time().set(unit, value).endOf(unit).isBefore(this.min()),
      })),
    };
  }
}
