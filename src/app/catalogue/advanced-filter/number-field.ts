/*
 * A number input whose text goes through `decimal` while the parent sees a number or null; a minus
 * sign is stopped before it gets in.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, model, untracked } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { DecimalFieldDirective } from '../../shared/fields/decimal-field-directive';

/** A field for a number of at least 0. The value is null while the field is empty. */
@Component({
  selector: 'app-number-field',
  imports: [DecimalFieldDirective, IonInput, IonItem],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-item>
      <ion-input
        labelPlacement="stacked"
        [label]="label()"
        [placeholder]="placeholder()"
        [money]="money()"
        [decimal]="first()"
        (decimalChange)="value.set($event ? +$event : null)"
        (beforeinput)="$event.data?.includes('-') ? $event.preventDefault() : null"
      />
    </ion-item>
  `,
})
export class NumberField {
  readonly label = input.required<string>();
  readonly placeholder = input('0');
  readonly money = input(false, { transform: booleanAttribute });
  /**
   * Text '12.5' becomes 12.5 and empty text becomes null, while '0' stays 0.
   */
  readonly value = model.required<number | null>();

  /**
   * Read untracked, so it is worked out once and typing never rewrites the text. A value that the
   * parent sets later does not appear in the field either.
   */
  protected readonly first = computed(() => untracked(() => this.value()?.toString() ?? ''));
}
