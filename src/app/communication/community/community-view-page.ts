/*
 * Shows the profile of one community member in tabs, with contact details, reviews and, for
 * agencies, the business. `RecordViewPage` supplies the id and the loaded member in `data`, while
 * this class contributes the read and the login check. Tabs, agency and rows are computed from
 * `data`, so they change together when another member arrives. Voting, sharing and chatting are
 * handed to services, and the chat also receives the route of this page.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { VoteType } from '../../catalogue/services/toggle-vote';
import { DialogService } from '../../core/dialogs/dialog-service';
import { OdooService } from '../../core/server/odoo-service';
import { PositionRecord } from '../../core/server/records';
import { CommunicationService } from '../../core/session/communication-service';
import { UserService } from '../../core/session/user-service';
import { openShareMenu } from '../../shared/dialogs/share-social-menu-component';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { NeedLoginBox } from '../../shared/loading/need-login-box';
import { ProfileFrame, ProfileTab } from '../../shared/records/profile-frame';
import { RecordRow } from '../../shared/records/record-rows';
import { RecordViewPage } from '../../shared/records/record-view-page';
import { ViewPagerComponent } from '../../shared/toolbars/view-pager-component';
import { CommunityMemberService } from '../common/community-member-service';
import { contactRows, MemberProfile } from '../common/member-profile';
import { ProfileInfo } from '../common/profile-info';
import { WallItemListComponent } from '../common/wall-item-list-component';
import { AgencyBusiness } from './agency-business';
import { FollowButton } from './follow-button';

type Tab = 'info' | 'reviews' | 'business';

/** The profile of a community member: a person or the representative of an agency. */
@Component({
  selector: 'app-community-view',
  imports: [
    AgencyBusiness,
    BackBtnComponent,
    FollowButton,
    IonButton,
    IonIcon,
    LoadErrorBox,
    NeedLoginBox,
    ProfileFrame,
    ProfileInfo,
    TranslatePipe,
    ViewPagerComponent,
    WallItemListComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './community-view-page.html',
})
export class CommunityViewPage extends RecordViewPage<MemberProfile> {
  private readonly getDataCommunity = inject(CommunityMemberService);
  private readonly DirectChatHelper = inject(CommunicationService);
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslateService);
  /**
   * The imported function of the same name returns the function that makes the rows. It is called
   * once here, and `getRows` applies the result to each member.
   */
  private readonly contactRows = contactRows();

  /**
   * Reduces the member to the id, so that reloading the same member yields an equal value and
   * doesn't throw the user back to the first tab.
   */
  private readonly shownId = computed(() => this.data()?.id);
  /** Each member's profile opens with the first tab. */
  protected readonly tab = linkedSignal<unknown, Tab>({ source: this.shownId, computation: () => 'info' });
  /**
   * Undefined while nothing is loaded or if the member has no user. Only the first user counts.
   */
  protected readonly agency = computed(() => this.data()?.user_ids[0]?.agency_id);
  /**
   * The business tab needs an agency id to load, so it is offered only if there is one.
   */
  protected readonly tabs = computed((): ProfileTab<Tab>[] => [
    { value: 'info', label: 'PROFILE_INFO' },
    { value: 'reviews', label: 'MYACCOUNT_REVIEWS' },
    ...(this.agency()
      ? [{ value: 'business', label: 'PELARIN_PRODUCT_TXN_txn_activity_theme_business' } as const]
      : []),
  ]);
  protected readonly rows = computed(() => {
    const member = this.data();
    return member ? this.getRows(member) : [];
  });
  /**
   * For the member 7 this is '/app/community/community-view/7'. The recovery position and the chat
   * share it.
   */
  private readonly route = computed(() => `/app/community/community-view/${this.id()}`);
  protected readonly recoveryPosition = computed((): PositionRecord => ({
    isDirectPage: true,
    pageName: this.route(),
  }));

  /**
   * Visitors who are not logged in count as needing a login, whichever member they open.
   */
  protected needLogin(): boolean {
    return !this.users.isLogin();
  }

  protected read(id: number): Promise<MemberProfile> {
    return this.getDataCommunity.getItemData(id);
  }

  private getRows(member: MemberProfile): RecordRow[] {
    const { id, related_user_id } = member;
    const rows = this.contactRows(member);
    // `related_user_id` is a pair of id and name. A member without one can't be recognised as the
    // current user, so the message row is kept.
    const isOwnProfile = related_user_id && related_user_id[0] === this.odoo.getContext().uid;
    // Users get no row for writing to themselves.
    if (isOwnProfile) return rows;
    const contact = this.translate.instant(
      related_user_id ? 'CONTACT_INFORMATION_BTN_WITH' : 'CONTACT_INFORMATION_BTN',
    );
    // A member with a user is addressed by name, as in the translated text followed by 'Ana'. The
    // non-breaking space keeps the name from wrapping away from the text. Without a user, a
    // general text appears.
    return [
      ...rows,
      {
        label: 'MESSENGE_TITLE',
        value: related_user_id ? `${contact}\u00a0${related_user_id[1]}` : contact,
        // The chat is started with the id of the member, not with that of the related user.
        tap: () => void this.DirectChatHelper.launchDirectChat(id, this.route()),
      },
    ];
  }

  protected vote(member: MemberProfile, type: VoteType): void {
    // The vote goes to the partner behind the member: a member 7 with the partner [31, 'Ana']
    // passes 31. Without a partner, the member's own id 7 is passed.
    void this.getDataCommunity.vote(member, type, member.partner_id ? member.partner_id[0] : member.id);
  }

  protected onClick_Share(event: Event, member: MemberProfile): void {
    void openShareMenu(this.dialogs, event, member);
  }
}
