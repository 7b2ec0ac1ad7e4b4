/*
 * Draws a two-line button, a small icon and caption above the current text, and reports its clicks
 * to the parent. It holds no state and opens no dialog itself: what follows a press is up to the
 * component that listens, as the choice button beside it does.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** A button above a list that shows the current choice and opens a dialog. */
@Component({
  selector: 'app-toolbar-button',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" aria-haspopup="dialog" (click)="pressed.emit()">
      <small>
        <ion-icon [name]="icon()" aria-hidden="true" />
        {{ caption() | translate }}
      </small>
      <span>{{ text() }}</span>
    </button>
  `,
  styles: `
    button {
      width: 100%;
      height: 100%;
      min-height: 46px;
      padding: 5px 8px;
      border: 1px solid var(--app-line);
      border-radius: 12px;
      background: var(--ion-card-background);
      color: var(--ion-text-color);
      font: inherit;
      text-align: start;
    }

    small {
      display: flex;
      gap: 4px;
      align-items: center;
      color: var(--app-muted);
      font-size: 0.75rem;
      line-height: 1.3;
    }

    ion-icon {
      flex: none;
      color: var(--ion-color-primary);
      font-size: 0.9375rem;
    }

    span {
      display: -webkit-box;
      overflow: hidden;
      font-size: 0.875rem;
      line-height: 1.25;
      overflow-wrap: anywhere;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
})
export class ToolbarButton {
  /** A translation key. */
  readonly caption = input.required<string>();
  /**
   * The name given to the Ionic icon, which is hidden from screen readers because the caption
   * already labels the button.
   */
  readonly icon = input.required<string>();
  /**
   * Shown as it is, unlike the caption: the parent translates it first. Text beyond two lines is
   * cut off.
   */
  readonly text = input.required<string>();
  readonly pressed = output<void>();
}
