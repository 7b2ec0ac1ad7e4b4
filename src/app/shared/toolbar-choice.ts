/*
 * Shows a labelled button with the name of the current option and, when tapped, hands the options
 * to a dialog. The answer is matched by its number against the list, and the matching option goes
 * out through the output if it differs from the current one. The component never stores the
 * choice: the button shows a new name only after the parent passes it back in.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '../core/dialogs/dialog-service';
import { oneAtATime } from '../core/lists/one-at-a-time';

export interface ToolbarOption {
  /** Tells it from the others of its list. */
  value: number;
  /** A text, or the key of one. */
  name: string;
}

/** A button that tells what is chosen, and lets the user choose anew. */
@Component({
  selector: 'app-toolbar-choice',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" aria-haspopup="dialog" (click)="choose()">
      <small>
        <ion-icon [name]="icon()" aria-hidden="true" />
        {{ caption() | translate }}
      </small>
      <span>{{ value()?.name ?? '' | translate }}</span>
    </button>
  `,
  styles: `
    :host {
      grid-row: 1;
    }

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
      font-size: 12px;
      line-height: 1.3;
    }

    ion-icon {
      flex: none;
      color: var(--ion-color-primary);
      font-size: 15px;
    }

    span {
      display: -webkit-box;
      overflow: hidden;
      font-size: 14px;
      line-height: 1.25;
      overflow-wrap: anywhere;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
})
export class ToolbarChoice<Option extends ToolbarOption> {
  private readonly dialogs = inject(DialogService);

  /** The key of the button's name, which also heads the dialog. */
  readonly caption = input.required<string>();
  readonly icon = input.required<string>();
  readonly options = input.required<readonly Option[]>();
  /**
   * Left out while nothing is chosen; then whichever option is picked counts as a change.
   */
  readonly value = input<Option>();
  /** Another option than before. */
  readonly chosen = output<Option>();

  protected readonly choose = oneAtATime(async () => {
    const options = this.options().map(({ name, value }) => ({ label: name, value }));
    // Read before the wait, so the answer is compared with the choice the dialog was opened with.
    const current = this.value()?.value;
    const answer = await this.dialogs.choose(this.caption(), options, current);
    // The list is read again after the wait, so an option that has gone meanwhile is not emitted.
    // An answer without a value finds nothing. With options 1, 2 and 3 and 2 as current, answering
    // 3 emits that option, and answering 2 emits nothing.
    const option = this.options().find(({ value }) => value === answer?.value);
    if (option && option.value !== current) this.chosen.emit(option);
  });
}
