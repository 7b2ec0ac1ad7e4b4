/*
 * Shows the user's agency as a link to its page, above a menu of back-office pages that folds
 * open. The agency id comes from the parent, and a resource turns it into the agency's data,
 * loading again when the id changes. The template picks one of four views from these: no agency,
 * failed load, loaded data or spinner. The menu sits outside that choice of load states, so it
 * stays usable while the data loads or after it failed.
 */
import { ChangeDetectionStrategy, Component, inject, input, resource, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { managementEntries } from '../backoffice/common/dashboard/management-entries';
import { AgencyDataService } from '../catalogue/services/agency-data-service';
import { UserText } from '../core/dialogs/user-text';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { AgencyTypePipe } from '../shared/texts/agency-type-pipe';

/** The agency that the user works for, with links to the back office. */
@Component({
  selector: 'app-my-business',
  imports: [
    AgencyTypePipe,
    InfoBoxComponent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonSpinner,
    LoadErrorBox,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!agency()) {
      <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
    } @else {
      @if (dataAgency.error()) {
        <app-load-error-box (reload)="dataAgency.reload()" />
      } @else if (dataAgency.value(); as data) {
        <ion-list lines="none">
          <ion-item button detail (click)="getDataAgency.openItemView(data.id)">
            <ion-label>
              <strong>{{ data.name }}</strong>
              <p>{{ data.agency_type | agencyType }}</p>
            </ion-label>
          </ion-item>
        </ion-list>
      } @else {
        <ion-spinner />
      }
      <ion-list lines="none">
        <ion-item button [detail]="false" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
          <ion-icon slot="start" ios="card-outline" md="card-sharp" aria-hidden="true" />
          <ion-label>{{ 'MENU_INICIAL_LABEL' | translate }}</ion-label>
          <ion-icon
            slot="end"
            aria-hidden="true"
            [name]="isOpen() ? 'chevron-up-circle-outline' : 'chevron-down-circle-outline'"
          />
        </ion-item>
        @if (isOpen()) {
          @for (entry of crmMenu; track entry.url) {
            <ion-item button detail (click)="navController.navigateForward(entry.url)">
              @if (entry.icon.endsWith('-custom')) {
                <ion-icon slot="start" aria-hidden="true" [name]="entry.icon" />
              } @else {
                <ion-icon
                  slot="start"
                  aria-hidden="true"
                  [ios]="entry.icon + '-outline'"
                  [md]="entry.icon + '-sharp'"
                />
              }
              <ion-label>{{ entry.title | translate }}</ion-label>
            </ion-item>
          }
        }
      </ion-list>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }

    ion-list {
      padding: 4px 0;
      border-radius: var(--app-radius);
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
    }

    ion-item {
      --background: none;
    }

    ion-label {
      white-space: normal;
      overflow-wrap: anywhere;
    }

    ion-spinner {
      margin: 24px auto;
    }
  `,
})
export class MyBusiness {
  /**
   * Used both to load the agency's data and, from the template, to open its page.
   */
  protected readonly getDataAgency = inject(AgencyDataService);
  protected readonly navController = inject(NavController);

  /**
   * `false` stands for a user without an agency, who gets the info box instead of the list and the
   * menu.
   */
  readonly agency = input.required<number | false>();

  /**
   * The template uses icon names that end in '-custom' as they are. Others get a suffix for the
   * platform: 'card' would become 'card-outline' on iOS and 'card-sharp' in Material style.
   */
  protected readonly crmMenu = managementEntries;
  protected readonly isOpen = signal(false);
  protected readonly dataAgency = resource({
    // An `undefined` here keeps the loader from running, so `false` or 0 causes no request.
    params: () => this.agency() || undefined,
    // An empty answer is turned into an error. Passed on as a value, it would fail the template's
    // check for data and leave the spinner turning; as an error it brings up the box whose button
    // reloads.
    loader: async ({ params: id }) =>
      (await this.getDataAgency.getAgencyBasicInfo(id)) ?? Promise.reject(new UserText()),
  });
}
