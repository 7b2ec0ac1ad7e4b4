import { ChangeDetectionStrategy, Component, computed, input, model, untracked } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';

/** A number that is typed, from 0 on; null while there is none. */
@Component({
  selector: 'app-number-field',
  imports: [IonInput, IonItem],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-item>
      <ion-input
        #field
        type="number"
        inputmode="decimal"
        labelPlacement="stacked"
        [min]="0"
        [label]="label()"
        [placeholder]="placeholder()"
        [value]="first()"
        (ionInput)="onInput(field)"
      />
    </ion-item>
  `,
})
export class NumberField {
  readonly label = input.required<string>();
  readonly placeholder = input('0');
  readonly value = model.required<number | null>();

  /** What is being typed stays as it is: "0." is on its way to a number. */
  protected readonly first = computed(() => untracked(this.value));

  protected onInput(field: IonInput): void {
    const typed = String(field.value ?? '');
    const text = typed.replace('-', '');
    if (text !== typed) field.value = text;
    this.value.set(text ? Number(text) : null);
  }
}
