import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { DialogService } from '../../core/dialogs/dialog-service';
import { ToolbarButton } from './toolbar-button';

export interface ToolbarOption {
  /** A text, or the key of one. */
  name: string;
}

/** A button that shows the chosen option and opens a dialog to change it. */
@Component({
  selector: 'app-toolbar-choice',
  imports: [ToolbarButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { style: 'display: grid' },
  template: `
    <app-toolbar-button
      [caption]="caption()"
      [icon]="icon()"
      [text]="value()?.name ?? '' | translate"
      (pressed)="choose()"
    />
  `,
})
export class ToolbarChoice<Option extends ToolbarOption> {
  private readonly dialogs = inject(DialogService);

  /** Translation key of the button's label, which is also the title of the dialog. */
  readonly caption = input.required<string>();
  readonly icon = input.required<string>();
  readonly options = input.required<readonly Option[]>();
  readonly value = input<Option>();
  /** Emits only if the user chooses a different option. */
  readonly chosen = output<Option>();

  protected readonly choose = oneAtATime(async () => {
    // The page may make its options anew while the dialog is open, but each keeps its place.
    const options = this.options().map(({ name }, value) => ({ label: name, value }));
    const current = this.options().findIndex((option) => option === this.value());
    const answer = await this.dialogs.choose(this.caption(), options, current);
    const place = answer?.value ?? current;
    if (place !== current) this.chosen.emit(this.options()[place]);
  });
}
