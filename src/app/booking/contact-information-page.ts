/*
 * Lets the user write a question about the offer that was handed over when the page opened, and
 * sends it to the server. The constructor starts reading the offer's agency and registers the form
 * for the question before leaving. Subject and comment are the state that the form shares:
 * `hasChanges` reads them, sending takes a copy, and `clear` empties them after success.
 * `ContactMessages` runs the request and shows the confirmation, and its result decides what
 * `leaveAfter` is told.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { AgencyDataService } from '../catalogue/services/agency-data-service';
import { ProductRecord } from '../catalogue/services/catalogue-records';
import { loadOfPage, overtaken } from '../core/async/latest-load';
import { oneAtATime } from '../core/async/one-at-a-time';
import { LoadingService } from '../core/dialogs/loading-service';
import { askBeforeLeaving, FormPage } from '../core/navigation/ask-before-leaving';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { RecordState } from '../core/navigation/navigation-states';
import { injectOpeningState } from '../core/navigation/opening-state';
import { OdooService } from '../core/server/odoo-service';
import { Many2onePair } from '../core/server/records';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { FallbackPicture } from '../shared/pictures/fallback-picture';
import { ContactMessages } from './contact-messages';

/** A form for a question about an offer. */
@Component({
  selector: 'app-contact-information',
  imports: [
    BackBtnComponent,
    FallbackPicture,
    InfoBoxComponent,
    IonAvatar,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonItem,
    IonTextarea,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  providers: [ContactMessages],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './contact-information-page.html',
  styleUrls: ['./booking.css', './contact-information-page.css'],
})
export class ContactInformationPage implements FormPage {
  private readonly odoo = inject(OdooService);
  private readonly agencies = inject(AgencyDataService);
  private readonly loading = inject(LoadingService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly messages = inject(ContactMessages);
  private readonly loads = loadOfPage();

  /**
   * Undefined if the page was opened without a record; then the constructor reads no agency.
   */
  protected readonly data = signal(injectOpeningState<RecordState<ProductRecord>>()?.data);
  /** The agency of the offer. */
  protected readonly createby = signal<Many2onePair | false>(false);
  protected readonly subject = signal('');
  protected readonly comment = signal('');

  constructor() {
    const product = this.data();
    // Not awaited, because a constructor can't wait. `loadProductCreate` shows its errors itself,
    // so the dropped promise doesn't reject because the reading failed.
    if (product) void this.loadProductCreate(product.id);
    askBeforeLeaving(this);
  }

  /**
   * Any character counts as a change, even a blank. After `clear` the result is false again.
   */
  hasChanges(): boolean {
    return !!(this.subject() || this.comment());
  }

  protected getImgAgency(id: number): string {
    return this.agencies.getImgAgency(id);
  }

  protected readonly onClick_Send = oneAtATime(() =>
    this.nav.leaveAfter(() => {
      // Both texts are read once, before the request starts. What is sent and what is compared
      // afterwards is therefore the same, even if the user goes on typing. With the name "Casa
      // Azul" and the text "Is there a pool?", the comment has two lines, the name first.
      const [subject, text] = [this.subject(), this.comment()];
      // The request has no other field that could tell the agency which offer the question is about.
      const comment = `${this.data()!.name}\n${text}`;
      // Resolves with true only after the request has succeeded and the confirmation is closed.
      // Clearing belongs to the request's callback, so the form is already empty when the
      // confirmation appears.
      return this.messages.send(async () => {
        // If this rejects, the lines below are skipped and the user's text stays in the form for
        // another attempt.
        await this.odoo.sendRequest('/website_agency/crm/contact', { agency_id: null, email: '', subject, comment });
        // The user may have started another question meanwhile.
        if (this.comment() === text) this.clear();
      });
    }),
  );

  /**
   * Both fields must be emptied, as `hasChanges` reports a change while one of them has text.
   */
  private clear(): void {
    this.subject.set('');
    this.comment.set('');
  }

  private async loadProductCreate(id: number): Promise<void> {
    // Only the field for the agency is requested; the rest of the offer is already in `data`.
    const read = () =>
      this.odoo.read<{ agency_id: Many2onePair | false }>('product.template', [id], ['agency_id'], true);
    try {
      const products = await this.loads.run(read);
      // An overtaken result is a marker instead of a list, so it must be sorted out before the
      // first record is read. An empty list leaves the agency at false, the same value as before
      // loading.
      if (products !== overtaken) this.createby.set(products[0]?.agency_id ?? false);
    } catch (error) {
      await this.loading.showError(error);
    }
  }
}
