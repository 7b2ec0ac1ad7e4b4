import { booleanAttribute, Directive, effect, inject, input, model } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { selectZero } from './select-zero';
import { toDecimal, toTypedNumber } from './typed-number';

/**
 * Takes a number with a comma or a point as its decimal sign. A field of the type "number" takes only that of the
 * phone's language, and makes a hundred times as much of an amount with the other. The value is a text with a point.
 */
@Directive({
  selector: 'ion-input[decimal]',
  host: {
    inputmode: 'decimal',
    '(focusin)': 'selectZero($event)',
    '(ionInput)': 'onInput()',
    '(ionBlur)': 'onLeave()',
  },
})
export class DecimalFieldDirective {
  private readonly field = inject(IonInput);
  private typed = '';

  readonly decimal = model.required<string>();
  /** Whether the number is an amount of money. */
  readonly money = input(false, { transform: booleanAttribute });
  /** Limits for typed numbers. A stored number beyond them is shown, and can be typed towards them. */
  readonly min = input<number>();
  readonly max = input<number>();

  protected readonly selectZero = selectZero;

  constructor() {
    effect(() => {
      const value = this.decimal();
      // What is being typed stays as it is: "0," is on its way to a number.
      if (value !== this.read(this.typed)) this.show(value);
    });
  }

  protected onInput(): void {
    const text = toTypedNumber(String(this.field.value ?? ''));
    this.show(text !== undefined && this.isWithinLimits(text) ? text : this.typed);
    this.decimal.set(this.read(this.typed));
  }

  /** Shows how the text was read: "1.250" is 1.25, "1,250" is 1250. */
  protected onLeave(): void {
    this.field.value = this.decimal() && String(Number(this.decimal()));
  }

  private read(text: string): string {
    return toDecimal(text, this.money());
  }

  private isWithinLimits(text: string): boolean {
    const value = Number(this.read(text));
    const before = Number(this.read(this.typed));
    const min = this.min() ?? -Infinity;
    const max = this.max() ?? Infinity;
    // A minus sign is no number yet.
    if (min >= 0 && text.startsWith('-') && !this.typed.startsWith('-')) return false;
    return (value >= min || value > before) && (value <= max || value < before);
  }

  private show(text: string): void {
    this.typed = text;
    this.field.value = text;
  }
}
