/*
 * Offers a contact page and a direct chat for an offer, once CommunicationService allows it for
 * the administrator's partner id. An effect repeats that check when the record or the partner
 * changes and stores the answer in showContact, which drives the visibility of the host.
 * Separately, the template leaves the buttons out for guests and where there is no partner.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { RecordState } from '../../core/navigation/navigation-states';
import { CommunicationService } from '../../core/session/communication-service';
import { UserService } from '../../core/session/user-service';
import { ProductRecord } from '../services/catalogue-records';

/**
 * The buttons to ask the agency about an offer. Hidden unless the user may write to the agency's administrator. Their
 * space stays reserved, because the server answers when the user may already be reading the text below.
 */
@Component({
  selector: 'app-product-view-contact-row',
  imports: [IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.visibility]': "showContact() ? null : 'hidden'" },
  template: `
    <!-- The server refuses guests. -->
    @if (agenciaAdminUserPartner() && users.isLogin()) {
      <ion-button fill="outline" (click)="onClick_Contact()">
        <ion-icon slot="start" name="mail-outline" aria-hidden="true" />
        {{ 'CONTACT_INFORMATION_BTN' | translate }}
      </ion-button>
      <ion-button fill="outline" (click)="onClick_DirectChat()">
        <ion-icon slot="start" name="chatbubbles-outline" aria-hidden="true" />
        Chat
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 12px;
      padding: 0 16px;
    }

    ion-button {
      flex: 1;
      min-height: 44px;
    }
  `,
})
export class ProductViewContactRowTemplate {
  private readonly navController = inject(NavController);
  private readonly DirectChatHelper = inject(CommunicationService);
  private readonly router = inject(Router);
  protected readonly users = inject(UserService);
  private readonly checks = new LatestLoad();

  readonly agenciaAdminUserPartner = input.required<number | null>();
  readonly data = input.required<ProductRecord>();

  protected readonly showContact = signal(false);

  constructor() {
    effect(async () => {
      // Repeats the check for each new record, even if its administrator is the same.
      this.data();
      // Both inputs are read before the first await, because an effect tracks only the signals
      // that it reads synchronously.
      const partner = this.agenciaAdminUserPartner();
      // Hides the row while the new check runs, so that the answer for the previous record does
      // not stay in force.
      this.showContact.set(false);
      // Without a partner the answer is false and the service is not asked.
      const mayWrite = await this.checks.run(async () => !!partner && this.DirectChatHelper.showContact(partner));
      // An overtaken check leaves showContact alone, so a late answer for an earlier record cannot
      // replace the newer one.
      if (mayWrite !== overtaken) this.showContact.set(mayWrite);
    });
  }

  /**
   * The id goes into the address as a matrix parameter, ";of=7" for offer 7, and the record itself
   * travels in the state.
   */
  protected onClick_Contact(): void {
    const data = this.data();
    const state: RecordState<ProductRecord> = { data };
    void this.navController.navigateForward(['/app/contact-information', { of: data.id }], { state });
  }

  /**
   * The partner cannot be null here, because the button exists only while the template finds a
   * partner id.
   */
  protected onClick_DirectChat(): void {
    void this.DirectChatHelper.launchDirectChat(this.agenciaAdminUserPartner()!, this.router.url, this.data());
  }
}
