import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { ListPager } from '../../core/lists/list-pager';

/**
 * Steps through the records of the list from which a view was opened, and shows the position of the visible record. If
 * the next record fails to load, the view must reset `id`.
 */
@Component({
  selector: 'app-view-pager',
  imports: [IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (itemPagerPosition() && itemPagerList().length > 1) {
      <ion-button
        fill="clear"
        color="dark"
        [attr.aria-label]="'COMUN_LABEL_PREVIOUS' | translate"
        (click)="PagerDataAction(false)"
      >
        <ion-icon slot="icon-only" name="chevron-back-circle-outline" aria-hidden="true" />
      </ion-button>
      <span aria-live="polite">{{ itemPagerPosition() }}/{{ itemPagerList().length }}</span>
      <ion-button
        fill="clear"
        color="dark"
        [attr.aria-label]="'COMUN_LABEL_NEXT' | translate"
        (click)="PagerDataAction(true)"
      >
        <ion-icon slot="icon-only" name="chevron-forward-circle-outline" aria-hidden="true" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      font-weight: 650;
      font-variant-numeric: tabular-nums;
    }

    :host:empty {
      display: none;
    }

    ion-button {
      --padding-start: 0;
      --padding-end: 0;
      width: 44px;
      height: 44px;
      margin: 0;
    }
  `,
})
export class ViewPagerComponent<Id = number> {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The record's name. It is live after a step only: screen readers would say it again after each dialog. */
  private name?: HTMLElement | null;

  /** The id of the visible record, or of the next one while that loads. The next step starts from it. */
  readonly id = input.required<Id>();
  /** The id of the visible record; undefined while the first one loads. */
  readonly shownId = input.required<Id | undefined>();
  /** The ids of the list, in its order; undefined when the view was not opened from one. */
  readonly pages = input<readonly Id[]>();
  /** The id of the record to show next. */
  readonly updateFunction = output<Id>();

  protected readonly itemPagerList = computed(() => this.pages() ?? []);
  protected readonly itemPagerPosition = computed(() =>
    ListPager.getPositionList(this.itemPagerList(), this.shownId() ?? this.id()),
  );

  constructor() {
    effect((onCleanup) => {
      if (this.id() !== this.shownId()) return;
      const timer = setTimeout(() => this.name && (this.name.ariaLive = null), 5000);
      onCleanup(() => clearTimeout(timer));
    });
  }

  /** The first record follows the last one. */
  protected PagerDataAction(forward: boolean): void {
    const ids = this.itemPagerList();
    const next = forward ? ListPager.getNextId(ids, this.id()) : ListPager.getBeforeId(ids, this.id());
    this.name = this.host.closest('.ion-page')?.querySelector('h1');
    if (this.name) this.name.ariaLive = 'polite';
    this.updateFunction.emit(next ?? ids.at(forward ? 0 : -1)!);
  }
}
