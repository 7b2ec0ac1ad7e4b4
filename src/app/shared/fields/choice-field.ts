/*
 * Draws an item as a button, with the label above the chosen text, and leaves every decision to
 * the parent. Label, text, icon and disabled state come in as inputs, and a click goes out through
 * `pressed`; the component itself opens nothing and keeps no value.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { TranslatePipe } from '@ngx-translate/core';

/** A field that opens a dialog. It looks like a text field, with a small label above the value. */
@Component({
  selector: 'app-choice-field',
  imports: [IonIcon, IonItem, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-item button [detail]="false" [disabled]="disabled()" (click)="pressed.emit()">
      <div>
        <small>{{ label() }} <ng-content /></small>
        <span [class.placeholder]="!text()">{{ text() || ('COMUN_SELECT' | translate) }}</span>
      </div>
      <ion-icon slot="end" aria-hidden="true" [name]="icon()" />
    </ion-item>
  `,
  styles: `
    div {
      display: grid;
      align-content: center;
      box-sizing: border-box;
      min-height: 3.5rem;
      padding: 1px 0 7px;
      overflow-wrap: anywhere;
    }

    small {
      font-size: 0.75rem;
      line-height: 1.5rem;
    }

    small,
    .placeholder,
    ion-icon {
      color: var(--app-muted);
    }

    ion-icon {
      font-size: 1.125rem;
    }
  `,
})
export class ChoiceField {
  readonly label = input.required<string>();
  /**
   * Required, but may be empty: for '' the template shows the translated `COMUN_SELECT` in the
   * muted colour, so a parent passes '' while nothing is chosen.
   */
  readonly text = input.required<string>();
  readonly icon = input('chevron-down');
  readonly disabled = input(false);
  readonly pressed = output<void>();
}
