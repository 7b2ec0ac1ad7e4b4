/*
 * Loads the user's profile into signals that the derived pages render. `load` has `readProfile`
 * determine the user and the profile, shows the result, and then completes it with the agency. A
 * profile handed over by the previous page is displayed at once and spares the first request for
 * it.
 */
import { Directive, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { contactRows, MemberProfile } from '../communication/common/member-profile';
import { LatestLoad, overtaken } from '../core/async/latest-load';
import { LocalUser } from '../core/database/local-user';
import { UserText } from '../core/dialogs/user-text';
import { ItemViewState } from '../core/navigation/navigation-states';
import { injectOpeningState } from '../core/navigation/opening-state';
import { UserService } from '../core/session/user-service';
import { ProfileDataService } from './profile-data-service';

/** Base of the pages with the user's own profile. They reload it at each entry, unless it is still fresh. */
@Directive()
export abstract class OwnProfilePage {
  protected readonly getDataProfile = inject(ProfileDataService);
  protected readonly users = inject(UserService);
  protected readonly navController = inject(NavController);
  protected readonly contactRows = contactRows();
  private readonly loads = new LatestLoad();

  /**
   * A placeholder until `readProfile` has found the real user.
   */
  protected readonly user = signal(new LocalUser(0, ''));
  protected readonly profile = signal(injectOpeningState<ItemViewState<MemberProfile>>()?.preData);
  protected readonly failed = signal(false);

  async load(): Promise<void> {
    this.failed.set(false);
    try {
      // A run that yields `overtaken` must not write its result, so it ends without touching
      // `profile`.
      const profile = await this.loads.run(() => this.readProfile());
      if (profile === overtaken) return;
      // Shown before the agency is known, so that the second request doesn't hold up the page.
      this.profile.set(profile);
      const whole = await this.getDataProfile.withAgency(profile);
      // Compares object identity: if another load has replaced the profile in the meantime, the
      // completed copy of the old one is discarded.
      if (this.profile() === profile) this.profile.set(whole);
    } catch {
      // The profile shown so far stays in place; only the flag changes.
      this.failed.set(true);
    }
  }

  protected onClick_Edit(): void {
    const profile = this.profile();
    if (profile) void this.navController.navigateForward(`/app/profile/profile-edit/${profile.id}`);
  }

  private async readProfile(): Promise<MemberProfile> {
    await this.users.initializeUser();
    const user = await this.users.getUser(true);
    this.user.set(user);
    // Read after the user has been set, so `user` is up to date even when the profile isn't
    // requested again. The copy has `firstTime: false`, which sends the next entry to the server.
    const shown = this.profile();
    // The profile from the previous page is only fresh at the first entry.
    if (shown?.firstTime) return { ...shown, firstTime: false };
    const { items } = await this.getDataProfile.getItemData(user.partner_id!);
    // An empty answer counts as a failure and ends in the `catch` of `load`.
    return items[0] ?? Promise.reject(new UserText());
  }
}
