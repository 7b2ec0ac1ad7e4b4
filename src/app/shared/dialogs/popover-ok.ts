import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PopoverController } from '@ionic/angular/popover-controller';
import { DialogFooter } from './dialog-footer';

/** The OK button of a popover, which closes it with the result true. */
@Component({
  selector: 'app-popover-ok',
  imports: [DialogFooter],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-dialog-footer (done)="onClick_Back()" />`,
})
export class PopoverOk {
  private readonly popovers = inject(PopoverController);

  protected onClick_Back(): void {
    void this.popovers.dismiss(true);
  }
}
