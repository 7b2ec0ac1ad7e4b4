import { booleanAttribute, Directive, effect, ElementRef, inject, input, model } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { selectStartValue } from './select-start-value';
import { toDecimal, toTypedNumber } from './typed-number';

/**
 * Accepts numbers with a decimal comma or point. The value is a string with a point. A field of the type "number" would
 * accept only the separator of the phone's language and ignore the other one, which turns 10.50 into 1050.
 */
@Directive({
  selector: 'ion-input[decimal]',
  host: {
    inputmode: 'decimal',
    '(focusin)': 'onFocus($event)',
    '(ionInput)': 'onInput()',
    '(ionBlur)': 'onLeave()',
  },
})
export class DecimalFieldDirective {
  private readonly field = inject(IonInput);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private typed = '';
  /** Whether the user has typed the number, and may type on. */
  private isTyped = false;
  /** A stored amount such as 12.345 has thousandths: its point doesn't separate thousands while the user edits it. */
  private hasThousandths = false;

  readonly decimal = model.required<string>();
  /** Whether the number is an amount of money. */
  readonly money = input(false, { transform: booleanAttribute });
  /** The lowest number that can be typed. A stored number below it is shown, and can be increased. */
  readonly min = input<number>();

  constructor() {
    effect(() => {
      const value = this.decimal();
      // Keeps unfinished input such as "0,".
      if (value === this.read(this.typed)) return;
      // The form may turn a typed 300.50 into 300.5.
      this.isTyped &&= Number(value) === Number(this.read(this.typed));
      this.hasThousandths = /\.\d{3}$/.test(value);
      const input = this.host.querySelector('input');
      const isReplaced = !this.isTyped || input?.selectionStart !== input?.selectionEnd;
      this.show(value);
      if (input && input === document.activeElement && isReplaced) this.select();
    });
  }

  protected onFocus(event: Event): void {
    // Only an own amount is worth typing on: 300 becomes 300.50. Whoever types 3 after a count of 2 doesn't mean 23.
    this.isTyped &&= this.money() && ![0, 1].includes(Number(this.decimal()));
    if (!this.isTyped) selectStartValue(event);
  }

  protected onInput(): void {
    const text = toTypedNumber(String(this.field.value ?? ''));
    if (text === undefined || !this.isHighEnough(text)) {
      this.show(this.typed);
      // The refused key has replaced the selected number.
      if (!this.isTyped) this.select();
      return;
    }
    this.hasThousandths &&= text.includes('.');
    this.show(text);
    this.decimal.set(this.read(text));
    this.isTyped = true;
  }

  /** Shows how the text was read: "1.250" is 1.25, "1,250" is 1250. */
  protected onLeave(): void {
    this.field.value = this.decimal() && String(Number(this.decimal()));
  }

  private read(text: string): string {
    return toDecimal(text, this.money() && !this.hasThousandths);
  }

  private isHighEnough(text: string): boolean {
    const value = Number(this.read(text));
    const before = Number(this.read(this.typed));
    const min = this.min() ?? -Infinity;
    // A lone minus sign counts as 0, so the limit would not exclude it.
    if (min >= 0 && text.startsWith('-') && !this.typed.startsWith('-')) return false;
    return value >= min || value > before;
  }

  private show(text: string): void {
    this.typed = text;
    this.field.value = text;
  }

  /** Selects the number, so that the next digit replaces it. */
  private select(): void {
    const input = this.host.querySelector('input')!;
    input.value = this.typed;
    input.select();
  }
}
