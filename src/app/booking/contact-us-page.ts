/*
 * Shows the contact data of a company to a logged-in user and sends the messages typed below it.
 * Entering the page checks the login first, and only then requests the company, so a visitor
 * without a login causes no request. Until the answer arrives, a constant record stands in for the
 * data, and both the loaded state and the error state are derived from whether that record is
 * still in place. Sending is independent of loading: it reads the form, posts it through the
 * message service and then marks the form as unchanged.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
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
import { environment } from '../../environments/environment';
import { oneAtATime } from '../core/async/one-at-a-time';
import { LinkService } from '../core/device/link-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { UserText } from '../core/dialogs/user-text';
import { askBeforeLeaving, FormPage } from '../core/navigation/ask-before-leaving';
import { OdooService } from '../core/server/odoo-service';
import { Many2onePair, PositionRecord } from '../core/server/records';
import { UserService } from '../core/session/user-service';
import { emailRules } from '../shared/fields/email-rules';
import { MenuBtnComponent } from '../shared/headers/menu-btn-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { NeedLoginBox } from '../shared/loading/need-login-box';
import { ContactMessages } from './contact-messages';

interface CompanyRecord {
  street: string | false;
  street2: string | false;
  state_id: Many2onePair | false;
  country_id: Many2onePair | false;
  email: string | false;
  phone: string | false;
  fax: string | false;
  website: string | false;
}

/** Invisible until the contact data has loaded: keeps room for it, so that the form below doesn't move. */
const usualCompany: CompanyRecord = {
  street: 'Avenida Central 100',
  street2: false,
  state_id: [0, 'Oaxaca'],
  country_id: [0, 'México'],
  email: 'informacion@empresa.example',
  phone: '+52 000 000 0000',
  fax: false,
  website: 'https://www.empresa.example',
};

/**
 * The fields requested from the server. They have to match `CompanyRecord`: a field that is
 * missing here would be undefined at run time although its type promises a value or false.
 */
const companyModel = ['street', 'street2', 'state_id', 'country_id', 'email', 'phone', 'fax', 'website'];

/** Contact data of the business, and a form for messages. */
@Component({
  selector: 'app-contact-us',
  imports: [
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
    LoadErrorBox,
    MenuBtnComponent,
    NeedLoginBox,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  providers: [ContactMessages],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './contact-us-page.html',
  styleUrls: ['./booking.css', './contact-us-page.css'],
})
export class ContactUsPage implements ViewWillEnter, FormPage {
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly loading = inject(LoadingService);
  private readonly messages = inject(ContactMessages);
  protected readonly links = inject(LinkService);

  protected readonly recoveryPosition: PositionRecord = { isDirectPage: true, pageName: '/app/contact-us' };
  protected readonly needLogin = signal(false);
  protected readonly data = signal(usualCompany);
  /**
   * Compares the identity of the objects, not their content. A loaded record counts as loaded even
   * if all its texts equal the placeholder's, whereas a copy of the placeholder put into `data`
   * would wrongly pass as loaded.
   */
  protected readonly isLoaded = computed(() => this.data() !== usualCompany);
  protected readonly failed = signal(false);
  /**
   * Drops the missing parts, so that no empty lines remain. The second element of a pair is its
   * name: the placeholder gives 'Avenida Central 100', 'Oaxaca', 'México', as its `street2` is
   * false.
   */
  protected readonly address = computed(() => {
    const { street, street2, state_id, country_id } = this.data();
    return [street, street2, state_id && state_id[1], country_id && country_id[1]].filter(Boolean);
  });
  protected readonly networks = [
    { name: 'Facebook', icon: 'logo-facebook', link: environment.facebookLink },
    { name: 'Twitter', icon: 'logo-twitter', link: environment.twitterLink },
    { name: 'Instagram', icon: 'logo-instagram', link: environment.instagramLink },
  ];

  /**
   * `required` alone accepts a name of spaces only, so the pattern also asks for one visible
   * character.
   */
  protected readonly contactUsForm = inject(NonNullableFormBuilder).group({
    name: ['', [Validators.required, Validators.pattern(/\S/)]],
    email: ['', emailRules],
    comment: ['', Validators.required],
  });
  /**
   * Undefined until the status is first reported after the form has been built. As a signal, it
   * makes an OnPush view follow the validity of the form.
   */
  protected readonly status = toSignal(this.contactUsForm.statusChanges);

  constructor() {
    askBeforeLeaving(this);
  }

  hasChanges(): boolean {
    // Text that was typed and then deleted leaves the form dirty but empty, and doesn't count as a
    // change.
    return this.contactUsForm.dirty && Object.values(this.contactUsForm.value).some(Boolean);
  }

  ionViewWillEnter(): void {
    // Runs at each entry, not just at creation, because Ionic can keep a page alive. A login made
    // in between is therefore noticed.
    this.needLogin.set(!this.users.isLogin());
    if (!this.needLogin()) void this.loadCompany();
  }

  protected readonly onClick_Send = oneAtATime(async () => {
    const { name, email, comment } = this.contactUsForm.getRawValue();
    // Each text is sent as a JSON literal, quotes included: Ana becomes "Ana", and a line break
    // inside a comment becomes \n.
    const [contact_name, email_from, description] = [name, email, comment].map((text) => JSON.stringify(text));
    await this.messages.send(async () => {
      const form = { contact_name, email_from, description };
      const answer = await this.odoo.sendRequestNormal('/website_form/crm.lead', form);
      // Unlike other errors, a `UserText` means that the message has not been stored.
      if (!answer || Object(answer).error_fields) throw new UserText('MESSENGE_NOT_SENT');
      this.contactUsForm.markAsPristine();
    });
  });

  protected async loadCompany(): Promise<void> {
    this.failed.set(false);
    const companies = await this.loading.during(() =>
      this.odoo.callList<CompanyRecord>('res.company', 'search_read', [[], companyModel]),
    );
    // A missing answer and an empty list both leave the present data untouched.
    if (companies?.length) this.data.set(companies[0]);
    // Depends on the data shown, not on the last request. If a reload brings nothing after an
    // earlier success, the old data stays and no error appears.
    this.failed.set(!this.isLoaded());
  }
}
