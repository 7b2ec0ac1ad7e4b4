/*
 * Shows the user's profile in tabs and brings it up to date when Ionic opens the page.
 * `ionViewWillEnter` checks the login first; without one, nothing is requested. Otherwise it
 * starts the inherited `load`, which fills the shared signals `user` and `profile`, and refreshes
 * the trips. The contact rows are derived from `profile`, while a new `user` triggers the question
 * whether the agency tab may be shown.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { injectCanManage } from '../backoffice/common/dashboard/can-manage';
import { ProfileInfo } from '../communication/common/profile-info';
import { WallItemListComponent } from '../communication/common/wall-item-list-component';
import { AccountTabState } from '../core/navigation/navigation-states';
import { injectOpeningState } from '../core/navigation/opening-state';
import { PositionRecord } from '../core/server/records';
import { MenuBtnComponent } from '../shared/headers/menu-btn-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { NeedLoginBox } from '../shared/loading/need-login-box';
import { ProfileFrame, ProfileTab } from '../shared/records/profile-frame';
import { RecordRow } from '../shared/records/record-rows';
import { MyBusiness } from './my-business';
import { MyTrips } from './my-trips';
import { OwnProfilePage } from './own-profile-page';

type Tab = 'info' | 'trips' | 'reviews' | 'business';

/** The user's own profile, with tabs for contact data, trips, posts and the agency. */
@Component({
  selector: 'app-myaccount',
  imports: [
    IonButton,
    IonIcon,
    IonSpinner,
    LoadErrorBox,
    MenuBtnComponent,
    MyBusiness,
    MyTrips,
    NeedLoginBox,
    ProfileFrame,
    ProfileInfo,
    TranslatePipe,
    WallItemListComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './myaccount-page.html',
  styles: `
    ion-spinner {
      display: block;
      margin: 32px auto;
    }
  `,
})
export class MyaccountPage extends OwnProfilePage implements ViewWillEnter {
  private readonly translate = inject(TranslateService);
  private readonly canManage = injectCanManage();

  protected readonly recoveryPosition: PositionRecord = { isDirectPage: true, pageName: '/app/myaccount' };
  /**
   * Set here as well as in `ionViewWillEnter`, so that the first rendering already knows whether
   * to ask for a login.
   */
  protected readonly needLogin = signal(!this.users.isLogin());
  /**
   * Stays false until `canManage` has answered, so the business tab appears late rather than
   * disappearing again.
   */
  protected readonly showAgency = signal(false);
  /**
   * Undefined while the template doesn't render `MyTrips`, hence the `?.` at the refresh.
   */
  private readonly trips = viewChild(MyTrips);
  protected readonly tab = signal<Tab>(injectOpeningState<Partial<AccountTabState>>()?.tabs ?? 'info');
  protected readonly tabs = computed((): ProfileTab<Tab>[] => {
    // Pairs a tab with the condition for offering it. In another edition than 'pelarin' and with
    // `showAgency` false, 'info' and 'trips' remain.
    const tabs: [ProfileTab<Tab>, isOffered: boolean][] = [
      [{ value: 'info', label: 'PROFILE_INFO' }, true],
      [{ value: 'trips', label: 'MYACCOUNT_MYTRIPS' }, true],
      [{ value: 'reviews', label: 'MYACCOUNT_REVIEWS' }, environment.editionName === 'pelarin'],
      [{ value: 'business', label: 'MYACCOUNT_MYBUSINESS' }, this.showAgency()],
    ];
    return tabs.flatMap(([tab, isOffered]) => (isOffered ? tab : []));
  });
  protected readonly rows = computed((): RecordRow[] => {
    const profile = this.profile();
    if (!profile) return [];
    // Adds to the shared contact rows what an owner needs for an empty field: a row labelled `X`
    // gets the translation of `X_EDIT` and a way into the edit form.
    return this.contactRows(profile).map((row) => ({
      ...row,
      missing: this.translate.instant(`${row.label}_EDIT`),
      fill: () => this.onClick_Edit(),
    }));
  });

  constructor() {
    super();
    // Runs again when `user` changes. The placeholder user of the base class has no `uid` and is
    // skipped. An answer of null or undefined keeps the current state: with the tab shown,
    // undefined leaves it there and false removes it.
    effect(() => {
      const user = this.user();
      if (user.uid)
        void this.canManage(user).then((canManage) => this.showAgency.update((shown) => canManage ?? shown));
    });
  }

  /**
   * Ionic keeps pages alive in its stack, so the constructor doesn't run again on a return; the
   * login must be checked anew here. `load` isn't awaited, as it reports its failure through
   * `failed`.
   */
  ionViewWillEnter(): void {
    this.needLogin.set(!this.users.isLogin());
    if (this.needLogin()) return;
    void this.load();
    void this.trips()?.refresh();
  }
}
