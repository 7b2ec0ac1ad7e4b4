/*
 * Shows a date text day first in a choice field. A tap awaits the picker and writes its result to
 * the two-way `value`, from which the shown text is computed again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, model } from '@angular/core';
import { DateText } from '../core/language/dates';
import { DateTimePicker } from '../shared/dates/date-time-picker';
import { ChoiceField } from '../shared/fields/choice-field';

/** A form field for a date, with or without a time. A tap opens the date picker. */
@Component({
  selector: 'app-date-time-picker-field',
  imports: [ChoiceField],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-choice-field
      icon="calendar-outline"
      [label]="label()"
      [text]="text()"
      [disabled]="disabled()"
      (pressed)="open()"
    />
  `,
})
export class DateTimePickerField {
  private readonly picker = inject(DateTimePicker);

  readonly label = input.required<string>();
  readonly value = model<DateText>();
  readonly withTime = input(false);
  /** The earliest selectable value. */
  readonly min = input<DateText>();
  readonly disabled = input(false);

  protected readonly text = computed(() => {
    const value = this.value();
    if (!value) return '';
    // Cuts by position, so the text must start with year, month and day and have its time from
    // index 11: `2024-03-05 14:30:00` becomes `05/03/2024`, or `05/03/2024 14:30` with `withTime`.
    const day = value.slice(0, 10).split('-').reverse().join('/');
    return this.withTime() ? `${day} ${value.slice(11, 16)}` : day;
  });

  protected async open(): Promise<void> {
    const value = await this.picker.pick({ value: this.value(), withTime: this.withTime(), min: this.min() });
    // An empty result leaves the value as it was, so this field can't be cleared through the
    // picker.
    if (value) this.value.set(value);
  }
}
