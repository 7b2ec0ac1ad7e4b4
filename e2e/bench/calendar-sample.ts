import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { CalendarPickerInline } from '../../src/app/backoffice/reservations/calendar-picker-inline';
import { dayjs } from '../../src/app/core/language/dates';
import { DateText } from '../../src/app/core/language/dates';
import { DateTimePickerField } from '../../src/app/form/date-time-picker-field';
import { CalendarPicker } from '../../src/app/shared/dates/calendar-picker';
import { DateTimePicker } from '../../src/app/shared/dates/date-time-picker';

@Component({
  selector: 'app-calendar-sample',
  imports: [CalendarPickerInline, DateTimePickerField, IonButton, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <ion-button (click)="pickDay()">day {{ day() }}</ion-button>
      <ion-button (click)="pickRange()">stay {{ stay().start }} {{ stay().end }}</ion-button>
      <ion-button (click)="pickPickup()">pickup {{ pickup() }}</ion-button>

      <app-calendar-picker [(day)]="reserved" [(month)]="month" [from]="from" [badges]="counts" />
      <output>{{ month() }} {{ reserved() }}</output>

      <app-date-time-picker-field label="Meeting" [withTime]="true" [(value)]="meeting" />
      <app-date-time-picker-field label="First day" [(value)]="first" />
      <app-date-time-picker-field label="Last day" [(value)]="last" [min]="first()" [disabled]="!first()" />
    </ion-content>
  `,
})
export class CalendarSample {
  private readonly calendar = inject(CalendarPicker);
  private readonly wheels = inject(DateTimePicker);
  private readonly today = dayjs().format('YYYY-MM-DD');

  protected readonly day = signal(this.today);
  protected readonly stay = signal({ start: this.today, end: this.today });
  protected readonly pickup = signal(dayjs().format('YYYY-MM-DD HH:mm:ss'));

  protected readonly from = dayjs().subtract(1, 'month').format('YYYY-MM-DD');
  protected readonly month = signal(dayjs().format('YYYY-MM-01'));
  protected readonly reserved = signal<string | undefined>(undefined);
  protected readonly counts = new Map([
    [this.today, 3],
    [dayjs().add(1, 'day').format('YYYY-MM-DD'), 12],
    [dayjs().add(8, 'day').format('YYYY-MM-DD'), 128],
  ]);

  protected readonly meeting = signal<DateText>('2024-05-14 09:05:00');
  protected readonly first = signal<DateText>(false);
  protected readonly last = signal<DateText>(false);

  protected async pickDay(): Promise<void> {
    this.day.set((await this.calendar.pickDay(this.day(), { showYears: true })) ?? this.day());
  }

  protected async pickRange(): Promise<void> {
    this.stay.set((await this.calendar.pickRange(this.stay(), this.today)) ?? this.stay());
  }

  protected async pickPickup(): Promise<void> {
    const request = { value: this.pickup(), withTime: true, minutes: [0, 15, 30, 45], min: this.today };
    this.pickup.set((await this.wheels.pick(request)) ?? this.pickup());
  }
}
