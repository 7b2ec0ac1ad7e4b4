import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { ListPager } from '../core/lists/list-pager';

/**
 * Steps through the records of the list that a view was opened from. The position is always that of the record on show:
 * a view that cannot load the next one puts the old `id` back, and the pager follows.
 */
@Component({
  selector: 'app-view-pager',
  imports: [IonButton, IonButtons, IonIcon, IonTitle, IonToolbar, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (itemPagerPosition() && itemPagerList().length > 1) {
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button [attr.aria-label]="'COMUN_LABEL_PREVIOUS' | translate" (click)="PagerDataAction(false)">
            <ion-icon slot="icon-only" name="chevron-back-circle-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
        <ion-title aria-live="polite">{{ itemPagerPosition() }}/{{ itemPagerList().length }}</ion-title>
        <ion-buttons slot="end">
          <ion-button [attr.aria-label]="'COMUN_LABEL_NEXT' | translate" (click)="PagerDataAction(true)">
            <ion-icon slot="icon-only" name="chevron-forward-circle-outline" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    }
  `,
  styles: `
    ion-toolbar {
      --border-width: 0;
      --min-height: 44px;
      --padding-top: 0;
      --padding-bottom: 0;
    }

    ion-button {
      width: 48px;
      height: 44px;
    }

    ion-title {
      font-size: 15px;
      font-variant-numeric: tabular-nums;
      text-align: center;
    }
  `,
})
export class ViewPagerComponent {
  readonly id = input.required<number>();
  /** The ids of the list, in its order; undefined when the view was not opened from one. */
  readonly pages = input<readonly number[]>();
  /** The id of the record to show next. */
  readonly updateFunction = output<number>();

  protected readonly itemPagerList = computed(() => this.pages() ?? []);
  protected readonly itemPagerPosition = computed(() => ListPager.getPositionList(this.itemPagerList(), this.id()));

  /** After the last record comes the first. */
  protected PagerDataAction(forward: boolean): void {
    const ids = this.itemPagerList();
    const next = forward ? ListPager.getNextId(ids, this.id()) : ListPager.getBeforeId(ids, this.id());
    this.updateFunction.emit(next ?? ids.at(forward ? 0 : -1)!);
  }
}
