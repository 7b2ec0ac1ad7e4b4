import { Directive, effect, inject, model } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { toDecimal, toTypedNumber } from './typed-number';

/**
 * Takes a number with a comma or a point as its decimal sign. A field of the type "number" takes only that of the
 * phone's language, and makes a hundred times as much of an amount with the other. The value is a text with a point.
 */
@Directive({
  selector: 'ion-input[decimal]',
  host: { inputmode: 'decimal', '(ionInput)': 'onInput()', '(ionBlur)': 'onLeave()' },
})
export class DecimalFieldDirective {
  private readonly field = inject(IonInput);
  private typed = '';

  readonly decimal = model.required<string>();

  constructor() {
    effect(() => {
      const value = this.decimal();
      // What is being typed stays as it is: "0," is on its way to a number.
      if (value !== toDecimal(this.typed)) this.show(value);
    });
  }

  protected onInput(): void {
    this.show(toTypedNumber(String(this.field.value ?? '')) ?? this.typed);
    this.decimal.set(toDecimal(this.typed));
  }

  /** Shows how the text was read: "1.250" is 1.25, "1,250" is 1250. */
  protected onLeave(): void {
    this.field.value = this.decimal() && String(Number(this.decimal()));
  }

  private show(text: string): void {
    this.typed = text;
    this.field.value = text;
  }
}
