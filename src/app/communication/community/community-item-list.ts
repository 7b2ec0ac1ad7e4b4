/*
 * Shows community members as cards and opens the profile of the one that is tapped. `items`
 * decides which of the given members are visible, from `accordeon` and the toggle `seeMore`, and
 * the same selection goes along when a profile opens.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { ListPager } from '../../core/lists/list-pager';
import { VoteButtons } from '../../shared/changes/vote-buttons';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { ListEnd } from '../../shared/loading/list-end';
import { CommunityMemberRecord, CommunityMemberService } from '../common/community-member-service';
import { PresenceAvatar } from '../common/presence-avatar';
import { FollowButton } from './follow-button';

/** A list of community members as cards. */
@Component({
  selector: 'community-item-list',
  imports: [FollowButton, InfoBoxComponent, IonButton, ListEnd, PresenceAvatar, TranslatePipe, VoteButtons],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './community-item-list.html',
  styleUrl: './community-item-list.css',
})
export class CommunityItemList {
  protected readonly getDataCommunity = inject(CommunityMemberService);

  readonly itemsList = input<readonly CommunityMemberRecord[]>();
  /** Whether the members have loaded; an empty list then shows a message. */
  readonly hasLoadList = input(false);
  readonly showLoading = input(false);
  /** Shows only the first cards while `seeMore` is on. */
  readonly accordeon = input(false, { transform: booleanAttribute });
  /**
   * On means that the list is still shortened; `changeAccordeon` flips it.
   */
  protected readonly seeMore = signal(true);
  protected readonly max2see = 5;

  /**
   * With `accordeon` set, 8 members show as 5 cards until `seeMore` is turned off, and then as 8.
   * Without `accordeon` the toggle has no effect.
   */
  protected readonly items = computed(() => {
    const members = this.itemsList() ?? [];
    return this.accordeon() && this.seeMore() ? members.slice(0, this.max2see) : members;
  });

  protected changeAccordeon(): void {
    this.seeMore.update((seeMore) => !seeMore);
  }

  protected onClick_View({ id }: CommunityMemberRecord): void {
    // The pages come from the visible cards: of 8 members in a shortened list, the 5 on display
    // are passed on.
    void this.getDataCommunity.openItemView(id, ListPager.getListofPages(this.items()));
  }
}
