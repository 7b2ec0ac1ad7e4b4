import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  OnInit,
  signal,
} from '@angular/core';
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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { oneAtATime } from '../../../core/async/one-at-a-time';
import { LocalUser } from '../../../core/database/local-user';
import { DialogService } from '../../../core/dialogs/dialog-service';
import { LoadingService } from '../../../core/dialogs/loading-service';
import { StoreAttempts } from '../../../core/dialogs/store-attempts';
import { toMarkup } from '../../../core/html/markup';
import { ArrayUtils } from '../../../core/lists/array-utils';
import { askBeforeLeaving, FormPage } from '../../../core/navigation/ask-before-leaving';
import { OdooService } from '../../../core/server/odoo-service';
import { RecordId } from '../../../core/server/record-id';
import { Domain, Many2onePair } from '../../../core/server/records';
import { isAccessError, isAnswered, unlessRefused } from '../../../core/server/server-error';
import { focusNotice, FormFieldInfoComponent } from '../../../form/form-field-info-component';
import { PartnerList } from '../../../form/partner-list';
import { EntriesNeeded, SearchSelect } from '../../../shared/fields/search-select';
import { runButton } from '../server/run-button';

/** The record that a message is about. */
export interface MailRecord {
  id: RecordId;
}

/** The server's default values for a new message. */
interface MessageDefaults {
  body: unknown;
  is_log: unknown;
  model: unknown;
  parent_id: unknown;
  partner_ids: unknown;
  res_id: number;
  subject: string | false;
}

/** The id is false for an address without a partner. */
type SuggestedRecipient = [id: number | false, name: string, reason: string];

/** A partner, or an e-mail address, which is then its own id. */
interface Recipient {
  id: number | string;
  display_name?: string;
}

/** Who follows the record: a partner, or the members of a channel. */
interface FollowerRow {
  partner_id: Many2onePair | false;
  channel_id: Many2onePair | false;
  /** The kinds of messages that they get. */
  subtype_ids: readonly number[];
}

/** What the server knows about an e-mail address. */
interface AddressInfo {
  partner_id?: number | false;
  /** The address with a name, such as "Ana <ana@correo.example>". */
  full_name?: string;
}

const wizard = 'mail.compose.message';
/** While a message is being sent, nobody can change it. */
const locked = { backdropDismiss: false };

const defaultFields = [
  'no_auto_thread',
  'mail_server_id',
  'notify',
  'active_domain',
  'subject',
  'composition_mode',
  'is_log',
  'parent_id',
  'partner_ids',
  'res_id',
  'body',
  'model',
  'use_active_domain',
  'email_from',
  'reply_to',
  'template_id',
];

/** The request context for creating and sending a message. */
const contextOf = ({ body, is_log, model, parent_id, partner_ids, res_id }: Omit<MessageDefaults, 'subject'>) => ({
  default_attachment_ids: [],
  default_body: body,
  default_is_log: is_log,
  default_model: model,
  default_parent_id: parent_id,
  default_partner_ids: partner_ids,
  default_res_id: res_id,
  mail_post_autofollow: true,
  params: {},
});

/** The form for a new message on a record. */
@Component({
  selector: 'app-mail-message-add-page',
  imports: [
    FormFieldInfoComponent,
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
    SearchSelect,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './mail-message-add-page.html',
  styleUrl: './mail-message-add-page.css',
})
export class MailMessageAddPage implements OnInit, FormPage {
  private readonly odoo = inject(OdooService);
  private readonly loading = inject(LoadingService);
  private readonly dialogs = inject(DialogService);
  private readonly translate = inject(TranslateService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly data = input.required<MailRecord>();
  readonly main_model = input.required<string>();

  protected readonly partnerlist = new PartnerList([]);
  protected readonly subject = signal<string | undefined>(undefined);
  protected readonly body = signal('');
  protected readonly frm_error = signal(false);

  /**
   * The recipients. The server's suggestion applies only if the user has not chosen yet, and not while the list is
   * open, where it would reset the user's marks.
   */
  protected readonly partnerids = linkedSignal<readonly Recipient[] | undefined, readonly Recipient[] | undefined>({
    source: () => (this.isChoosing() ? undefined : this.suggested()),
    computation: (suggested, previous) => previous?.value ?? suggested,
  });
  protected readonly isChoosing = signal(false);
  private readonly suggested = signal<readonly Recipient[] | undefined>(undefined);
  /** The suggested recipients come first, as the server's list may lack them. */
  protected readonly entries = computed(() => {
    const partners: readonly Recipient[] | undefined = this.partnerlist.entries();
    return partners && ArrayUtils.removeDuplicates([...(this.suggested() ?? []), ...partners], 'id');
  });

  /** The record's followers without the user. Undefined until they have loaded. */
  private readonly followers = signal<readonly FollowerRow[] | undefined>(undefined);
  /** The names of those who get the message without being chosen: the server sends it to all followers. */
  protected readonly others = computed(() => {
    const chosen = this.partnerids()?.map(({ id }) => id);
    return (this.followers() ?? [])
      .map(({ partner_id, channel_id }) => partner_id || [0, Object(channel_id)[1]])
      .filter(([id]) => !chosen?.includes(id))
      .map(([, name]) => name)
      .join('; ');
  });

  private suggesting?: Promise<void>;
  private readingFollowers?: Promise<void>;
  private defaultmsg?: MessageDefaults;
  private readonly attempts = new StoreAttempts(this.dialogs);

  constructor() {
    askBeforeLeaving(this);
  }

  ngOnInit(): void {
    void this.partnerlist.open(undefined);
    this.suggesting = this.getSuggestions();
    this.suggesting.catch((error) => this.showError(error));
    this.loadFollowers().catch(console.error);
  }

  hasChanges(): boolean {
    const { subject } = this.defaultmsg ?? {};
    return !!this.body() || (this.subject() || false) !== (subject || false);
  }

  /** Shows why the form can't load. Closes it if the user may not send messages, before they write one. */
  private async showError(error: unknown): Promise<void> {
    // The message that is being sent asks again for what it needs, and reports its own failure.
    if (this.loading.isLocked) return;
    // Without the suggested recipients, the message can still be sent.
    if (this.defaultmsg || !isAccessError(error)) return this.loading.showError(error);
    await this.loading.tell(this.loading.getReason(error));
    // The user may have closed it already.
    if (this.host.isConnected) this.onClick_Dismiss();
  }

  protected readonly onClick_Save = oneAtATime(async () => {
    this.frm_error.set(!this.subject());
    if (this.frm_error()) return focusNotice(this.host);
    if (!(await this.attempts.mayStart())) return;
    const values = this.getValues();
    if (!(await this.areOthersKnown())) return;
    const isSent = await this.loading.succeeds(async () => {
      if (!this.partnerids()) await this.waitForSuggestions();
      const recipients = this.partnerids() ?? [];
      const partner_ids = ArrayUtils.prepareArrayIds4Remplace(await this.getPartners(recipients));
      await this.send({ ...values, partner_ids });
    }, locked);
    if (isSent) this.onClick_Dismiss('handler');
  });

  /**
   * Closes this form, even if another dialog has been opened on top meanwhile. The role "handler" skips the question
   * about unsaved input.
   */
  protected onClick_Dismiss(role?: 'handler'): void {
    void this.host.closest('ion-modal')?.dismiss(undefined, role);
  }

  protected onSearch(needed: EntriesNeeded): void {
    const partners = this.partnerids()?.filter(({ id }) => typeof id === 'number');
    void this.partnerlist.getSelectList(needed, partners);
  }

  /** Messages can only be sent to partners. */
  private getPartners(recipients: readonly Recipient[]): Promise<number[]> {
    return Promise.all(recipients.map(async ({ id }) => (typeof id === 'number' ? id : this.getContact(id))));
  }

  /**
   * Finds the contact with an e-mail address, or creates it. The server makes it the client of a lead without one, so it
   * gets the name from the lead.
   */
  private async getContact(email: string): Promise<number> {
    const ask = this.odoo.callList<AddressInfo>(this.main_model(), 'message_partner_info_from_emails', [
      [this.getRecordId()],
      [email],
    ]);
    const [info] = await unlessRefused(ask, []);
    if (info?.partner_id) return info.partner_id;
    if (info?.full_name) {
      const create = this.odoo.callList<number | string>('res.partner', 'name_create', [info.full_name]);
      const [id] = await unlessRefused(create, []);
      if (typeof id === 'number') return id;
    }
    return this.odoo.call('res.partner', 'find_or_create', [email]);
  }

  /** Without the suggested recipients, a message may miss the client. If the server refuses them, it is sent anyway. */
  private waitForSuggestions(): Promise<void> {
    return this.suggesting!.catch((error) => (isAnswered(error) ? undefined : this.getSuggestions()));
  }

  /** Asks before a message is sent to followers whom the form has not shown yet. */
  private async areOthersKnown(): Promise<boolean> {
    if (this.followers()) return true;
    // Once the user has left the form, the question would be about another page.
    const isRead = await this.loading.succeeds(() => this.loadFollowers(), locked);
    if (!isRead || !this.others()) return isRead;
    const question = this.translate.instant('MAIL_MESSAGE_FOLLOWERS', { names: this.others() });
    return this.dialogs.confirm('COMUN_LABEL_SEND', question);
  }

  private loadFollowers(): Promise<void> {
    return (this.readingFollowers ??= this.readFollowers().finally(() => (this.readingFollowers = undefined)));
  }

  private async readFollowers(): Promise<void> {
    const user = await LocalUser.get(this.odoo.getContext().uid!).catch(() => null);
    const domain: Domain = [
      ['res_model', '=', this.main_model()],
      ['res_id', '=', this.getRecordId()],
    ];
    const args = [domain, ['partner_id', 'channel_id', 'subtype_ids']];
    // The form is locked while a message waits for them.
    const limit = 20_000;
    const read = this.odoo.callList<FollowerRow>('mail.followers', 'search_read', args, undefined, false, limit);
    const [followers, comment] = await Promise.all([
      unlessRefused(read, []),
      // Without it, the form also names followers who get other kinds of messages.
      this.odoo.getXmlId('mail.mt_comment', limit).catch(() => false as const),
    ]);
    const getsMessages = ({ partner_id, subtype_ids }: FollowerRow) =>
      (!partner_id || partner_id[0] !== user?.partner_id) && (!comment || subtype_ids.includes(comment));
    this.followers.set(followers.filter(getsMessages));
  }

  private async getSuggestions(): Promise<void> {
    const { res_id, subject } = await this.getDefaults();
    this.subject.update((typed) => typed ?? (subject || undefined));
    const { uid, lang } = this.odoo.getContext();
    const model = this.main_model();
    const answer = await this.odoo.sendRequest<Record<string, SuggestedRecipient[]>>('/web/dataset/call_kw', {
      model,
      method: 'message_get_suggested_recipients',
      args: [[res_id], { default_model: model, default_res_id: res_id, uid, lang, tz: false }],
      kwargs: {},
    });
    const recipients = (answer[res_id] ?? []).map(([id, name]) => ({ id: id || name, display_name: name }));
    this.suggested.set(recipients.filter(({ id }) => id));
  }

  private async getDefaults(): Promise<MessageDefaults> {
    const context = contextOf({
      body: '',
      is_log: false,
      model: this.main_model(),
      parent_id: null,
      partner_ids: [],
      res_id: this.getRecordId(),
    });
    return (this.defaultmsg ??= await this.odoo.call(wizard, 'default_get', [defaultFields], { context }));
  }

  private getValues(): object {
    return {
      attachment_ids: [],
      body: toMarkup(this.body()),
      composition_mode: 'comment',
      is_log: false,
      mail_server_id: false,
      model: this.main_model(),
      no_auto_thread: false,
      notify: false,
      parent_id: false,
      reply_to: false,
      res_id: this.getRecordId(),
      subject: this.subject(),
      template_id: false,
      use_active_domain: false,
    };
  }

  /** The messages about a day of a recurrent meeting belong to the meeting as a whole. */
  private getRecordId(): number {
    return parseInt(String(this.data().id), 10);
  }

  private async send(values: object): Promise<void> {
    const context = contextOf(await this.getDefaults());
    const message = await this.odoo.callCreate<number>(wizard, 'create', [values], { context });
    const { uid, lang } = this.odoo.getContext();
    const sending = { ...context, lang, uid };
    await this.attempts.run(() => runButton(this.odoo, wizard, 'send_mail_action', message, sending, uid));
  }
}
