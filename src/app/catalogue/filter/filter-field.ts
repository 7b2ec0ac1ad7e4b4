/*
 * Draws the parts of a criterion as one button, each with an icon, a label, lines of text and
 * perhaps a figure. It holds no state and handles no taps itself; the click bubbles up to the
 * parent.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { FieldPart } from './filter-criterion';

/** A button that shows the value of a criterion. */
@Component({
  selector: 'app-filter-field',
  imports: [IonIcon, IonSpinner, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" [class.compact]="isCompact()">
      @for (part of parts(); track part.icon) {
        <span class="part">
          <ion-icon [name]="part.icon" [style.rotate.deg]="part.tilt" aria-hidden="true" />
          <span class="text">
            <small>{{ part.label | translate }}</small>
            @for (line of part.lines; track $index) {
              @if (line === undefined) {
                <ion-spinner name="dots" [attr.aria-label]="'COMUN_LOADING_DATA' | translate" />
              } @else {
                <span>{{ line }}</span>
              }
            }
          </span>
          @if (part.figure !== undefined) {
            <strong>{{ part.figure }}</strong>
          }
        </span>
      }
    </button>
  `,
  styleUrl: './filter-field.css',
})
export class FilterField {
  /**
   * Icons must differ within one list, because the template tracks parts by icon. Lines are
   * tracked by position, so equal texts are fine. A figure of 0 is still drawn, since only
   * undefined hides it.
   */
  readonly parts = input.required<readonly FieldPart[]>();
  /** Hides the labels from everybody but screen readers. */
  readonly isCompact = input(false);
}
