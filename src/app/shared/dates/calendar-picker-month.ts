/*
 * Draws one month as a seven-column grid of buttons and reports a tapped day. It keeps no
 * selection of its own: the parent passes `start` and `end`, and must pass new ones after `picked`
 * for the marks to move. `month` gives `firstDay`, from which the column of the first button and
 * the list of days follow. Days are compared as plain strings, which works because "YYYY-MM-DD"
 * sorts in date order.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { dayjs, today } from '../../core/language/dates';

/** The days of a month as buttons. Days are strings "YYYY-MM-DD", which no time zone shifts. */
@Component({
  selector: 'app-calendar-picker-month',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (day of days(); track day.text) {
      <button
        type="button"
        class="touch-room"
        [style.grid-column-start]="$first ? firstColumn() : null"
        [disabled]="day.text < from()"
        [class.chosen]="isChosen(day.text)"
        [class.start]="day.text === start()"
        [class.end]="day.text === (end() || start())"
        [attr.data-day]="day.text"
        [attr.tabindex]="tabStop() && tabStop() !== day.text ? -1 : null"
        [attr.aria-label]="day.name + (badges()?.get(day.text) ? ': ' + badges()?.get(day.text) : '')"
        [attr.aria-pressed]="isChosen(day.text)"
        [attr.aria-current]="day.text === today ? 'date' : null"
        (click)="picked.emit(day.text)"
      >
        <span>{{ $index + 1 }}</span>
        @if (badges()?.get(day.text); as count) {
          <small>{{ count }}</small>
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(7, 1fr);
      padding: 0 12px;
    }

    button {
      display: grid;
      place-content: center;
      height: 40px;
      margin: 2px 0;
      padding: 0;
      border: 0;
      color: inherit;
      background: none;
      font: inherit;
      font-size: 1rem;
    }

    button:disabled {
      opacity: 0.35;
    }

    span {
      display: grid;
      place-content: center;
      width: 38px;
      height: 38px;
      border-radius: 50%;
    }

    [aria-current] span {
      color: var(--ion-color-primary);
      font-weight: 700;
      box-shadow: inset 0 0 0 1px currentcolor;
    }

    .chosen {
      --band: rgba(var(--ion-color-primary-rgb), 0.14);
      background: var(--band);
    }

    .start {
      background: linear-gradient(90deg, transparent 50%, var(--band) 50%);
    }

    .end {
      background: linear-gradient(270deg, transparent 50%, var(--band) 50%);
    }

    .start.end {
      background: none;
    }

    .start span,
    .end span {
      color: var(--ion-color-primary-contrast);
      background: var(--ion-color-primary);
      font-weight: 700;
      box-shadow: none;
    }

    small {
      position: absolute;
      top: calc(50% + 0.625rem);
      justify-self: center;
      min-width: 18px;
      padding: 0 4px;
      border: 1px solid var(--ion-background-color);
      border-radius: 9px;
      color: var(--ion-color-primary-contrast);
      background: var(--ion-color-primary);
      font-size: 0.6875rem;
      font-weight: 700;
      line-height: 1rem;
    }
  `,
})
export class CalendarPickerMonth {
  /** Any day of the month. */
  readonly month = input.required<string>();
  /** The first selectable day. */
  readonly from = input('');
  /**
   * The first chosen day. Without it `isChosen` is false for each day, even if `end` is set.
   */
  readonly start = input<string>();
  /**
   * The last chosen day. While it is empty, `start` stands in for it, so that one button gets both
   * classes, `start` and `end`, and shows a circle without a band.
   */
  readonly end = input<string>();
  /** The only day that the Tab key reaches; by default it reaches all. */
  readonly tabStop = input<string>();
  /** Numbers to show below days. */
  readonly badges = input<ReadonlyMap<string, number>>();
  /**
   * The tapped day as "YYYY-MM-DD". Days before `from` are disabled buttons, which send no click.
   */
  readonly picked = output<string>();

  /**
   * Read once, when the component is created, so the mark stays on that day if midnight passes
   * while the calendar is open.
   */
  protected readonly today = today();
  /**
   * Parsed in UTC, so that adding days meets no change to summer time. `firstColumn` turns its
   * weekday into a grid column: a month that begins on a Sunday, day 0, gets (0 + 6) % 7 + 1 = 7,
   * the last one.
   */
  private readonly firstDay = computed(() => dayjs.utc(this.month()).startOf('month'));
  /** Weeks begin on Monday. */
  protected readonly firstColumn = computed(() => ((this.firstDay().day() + 6) % 7) + 1);
  /**
   * One entry per day, 29 for February 2024. Entry 0 must be the first of the month, as the
   * template shows the index plus one as the number of the day.
   */
  protected readonly days = computed(() =>
    Array.from({ length: this.firstDay().daysInMonth() }, (_, index) => {
      // `add` returns a new object, so the cached `firstDay` stays as it is.
      const day = this.firstDay().add(index, 'day');
      // `text` is the value for comparing, tracking and emitting; `name` is what screen readers
      // say.
      return { text: day.format('YYYY-MM-DD'), name: day.format('dddd, D MMMM YYYY') };
    }),
  );

  /**
   * Both ends count as chosen, and the range may reach beyond this month: from 2024-01-30 to
   * 2024-02-02, January marks its last two days and February its first two.
   */
  protected isChosen(day: string): boolean {
    const start = this.start();
    // With `||`, an empty string as the end falls back to the start too, which `??` would not do.
    return !!start && day >= start && day <= (this.end() || start);
  }
}
