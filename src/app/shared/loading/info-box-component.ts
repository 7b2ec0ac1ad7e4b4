/*
 * Draws an icon, a message, an optional bold line and an optional button from its inputs alone. It
 * keeps no state of its own and leaves the action to the parent, which hears a tap through
 * `btnClicked`. Icon and texts share a status region, so that a screen reader can announce a
 * changed message; the button stands outside it.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NoFalseAnswerPipe } from '../texts/no-false-answer-pipe';

/** A centred notice in place of a page's content: empty, loading, failed. */
@Component({
  selector: 'app-info-box',
  imports: [IonButton, IonIcon, NoFalseAnswerPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div role="status" [style.color]="'var(--ion-color-' + (color() || 'dark') + ')'">
      <ion-icon [name]="iconName() || 'alert-circle-outline'" [style.rotate.deg]="iconRotate()" aria-hidden="true" />
      <p>{{ msgText() | noFalseAnswer }}</p>
      @if (msgTextTitle()) {
        <p>
          <strong>{{ msgTextTitle() }}</strong>
        </p>
      }
    </div>
    @if (hideBtn() === false) {
      <ion-button [disabled]="btnDisabled()" [size]="btnSize()" (click)="btnClicked.emit()">{{ btnText() }}</ion-button>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 32px 24px;
      text-align: center;
    }

    ion-icon {
      font-size: 56px;
      opacity: 0.75;
    }

    p {
      margin: 8px auto 0;
      max-width: 34ch;
      overflow-wrap: anywhere;
    }

    ion-button {
      margin-top: 20px;
    }
  `,
})
export class InfoBoxComponent {
  readonly msgText = input<string | false | null>();
  /** A second, bold line below the message. */
  readonly msgTextTitle = input<string | false | null>();
  /**
   * An empty string gives the default icon too, as the template falls back with `||`.
   */
  readonly iconName = input('alert-circle-outline');
  /**
   * Degrees, clockwise: 90 makes an upward arrow point to the right.
   */
  readonly iconRotate = input(0);
  /** A colour name of the theme. */
  readonly color = input('dark');
  readonly btnText = input('');
  readonly btnSize = input<'small' | 'default' | 'large'>('default');
  /**
   * The button is drawn only if this is exactly false, so a parent that sets `btnText` must pass
   * false here as well.
   */
  readonly hideBtn = input(true);
  readonly btnDisabled = input(false);
  readonly btnClicked = output<void>();
}
