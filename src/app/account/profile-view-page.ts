/*
 * Shows the contact data of the user's own profile, without the tabs of the account page. Entering
 * the page runs the inherited `load`, and the rows are computed from the `profile` signal that it
 * fills. As `load` may set that signal twice, first without and then with the agency, the agency
 * row can appear a moment after the others. A tap on a row opens the matching target, such as a
 * phone call or the agency's page.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { AgencyDataService } from '../catalogue/services/agency-data-service';
import { MemberProfile } from '../communication/common/member-profile';
import { ProfileInfo } from '../communication/common/profile-info';
import { LinkService } from '../core/device/link-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { addressLine } from '../core/language/address-line';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { ProfileFrame } from '../shared/records/profile-frame';
import { RecordRow } from '../shared/records/record-rows';
import { OwnProfilePage } from './own-profile-page';

/** Shows the contact data of the user's own profile. */
@Component({
  selector: 'app-profile-view',
  imports: [BackBtnComponent, IonButton, IonIcon, LoadErrorBox, ProfileFrame, ProfileInfo, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let member = profile();
    <app-profile-frame isOwn tab="info" [profile]="member" [failed]="failed()" [tabs]="[]">
      <app-back-btn start />
      <ion-button edit [disabled]="!member" [attr.aria-label]="'COMUN_LABEL_EDIT' | translate" (click)="onClick_Edit()">
        <ion-icon slot="icon-only" name="create-outline" aria-hidden="true" />
      </ion-button>
      @if (member) {
        @if (member.slogan) {
          <p>{{ member.slogan }}</p>
        }
        <h2>{{ 'PROFILE_INFO' | translate }}</h2>
        <app-profile-info [member]="member" [rows]="rows()" />
      } @else if (failed()) {
        <app-load-error-box (reload)="load()" />
      }
    </app-profile-frame>
  `,
  styles: `
    p,
    h2 {
      margin: 4px 4px 12px;
      overflow-wrap: anywhere;
    }

    h2 {
      font-size: 1.125rem;
      font-weight: 700;
    }
  `,
})
export class ProfileViewPage extends OwnProfilePage implements ViewWillEnter {
  private readonly agencies = inject(AgencyDataService);
  private readonly links = inject(LinkService);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);

  /**
   * Empty until there is a profile. A replaced profile yields new rows, whose tap handlers hold
   * the new values.
   */
  protected readonly rows = computed(() => {
    const profile = this.profile();
    return profile ? this.getRows(profile) : [];
  });

  ionViewWillEnter(): void {
    // The loading state covers the profile as well as the agency request. `load` catches its own
    // errors, so this promise is fulfilled even after a failure, and the template shows the error
    // box through `failed` if there is no profile to display.
    void this.loading.during(() => this.load());
  }

  /**
   * Treats empty fields in two ways. Website, phone, fax and email carry a `missing` text to stand
   * in for the value, whereas address, agency and Whatsapp are marked `optional` and have no such
   * text.
   */
  private getRows(profile: MemberProfile): RecordRow[] {
    const { agency_id, website, phone, mobile, fax, email } = profile;
    // Translated once and shared by the rows that need it.
    const missing = this.translate.instant('COMUN_ANSWER_UNDEFINED');
    return [
      { label: 'PROFILE_VIEW_LABEL_ADDRESS', value: addressLine(profile), optional: true },
      {
        label: 'PELARIN_AGENCIES_TYPE_agency',
        value: agency_id && agency_id[1],
        // `agency_id` is an id and name pair or false. With `[12, 'Sol']` the row shows 'Sol' and
        // the tap opens agency 12; with false the value is false too, and the tap does nothing.
        tap: () => agency_id && void this.agencies.openItemView(agency_id[0]),
        optional: true,
      },
      { label: 'WALL_VIEW_SHARE_WEB', value: website, tap: () => this.links.openLink_Web(website), missing },
      { label: 'PROFILE_VIEW_LABEL_PHONE_PH', value: phone, tap: () => this.links.openLink_Phone(phone), missing },
      { label: 'Whatsapp', value: mobile, tap: () => this.links.openLink_Whatsapp(mobile), optional: true },
      { label: 'PROFILE_VIEW_LABEL_FAX', value: fax, missing },
      { label: 'WALL_VIEW_SHARE_EMAIL', value: email, tap: () => this.links.openLink_Mail(email), missing },
    ];
  }
}
