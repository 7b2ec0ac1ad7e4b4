import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { LatestLoad } from '../../../core/async/latest-load';
import { showDate } from '../../../core/language/show-date';
import { showNumber } from '../../../core/language/show-number';
import { OdooService } from '../../../core/server/odoo-service';
import { RecordId } from '../../../core/server/record-id';
import { Many2onePair } from '../../../core/server/records';
import { DateMultiFormatPipe } from '../../../shared/dates/date-multi-format-pipe';
import { InfoBoxComponent } from '../../../shared/loading/info-box-component';
import { ListEnd } from '../../../shared/loading/list-end';
import { LoadErrorBox } from '../../../shared/loading/load-error-box';
import { FallbackPicture } from '../../../shared/pictures/fallback-picture';
import { OutsideHtml } from '../../../shared/texts/outside-html';

type TrackedValue = string | number | boolean;

interface TrackedChange {
  changed_field: string | false;
  /** The type of the field, such as "datetime". */
  field_type?: string;
  old_value: TrackedValue;
  new_value: TrackedValue;
}

interface MailMessage {
  id: number;
  author_id: Many2onePair | false;
  /** A picture in base64. */
  author_avatar: string | false;
  date: string | false;
  body: string | false;
  subtype_id: Many2onePair | false;
  attachment_ids?: readonly { id: number; name: string }[] | false;
  tracking_value_ids: TrackedChange[] | false;
  /** The recipients outside the business, and what has become of their mails: for example "sent" or "bounce". */
  customer_email_data?: readonly [id: number, name: string | false, status: string][] | false;
}

const pageSize = 40;

/** The messages about a record, and its logged changes. */
@Component({
  selector: 'base-mail-message-list',
  imports: [
    DateMultiFormatPipe,
    FallbackPicture,
    InfoBoxComponent,
    IonBadge,
    IonIcon,
    ListEnd,
    LoadErrorBox,
    OutsideHtml,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './mail-message-list-component.html',
  styleUrl: './mail-message-list-component.css',
})
export class MailMessageListComponent {
  private readonly odoo = inject(OdooService);

  readonly data = input.required<{ id: RecordId; message_ids?: readonly number[] }>();

  private readonly recordId = computed(() => this.data().id);
  /** Cleared when `data` changes to another record. */
  protected readonly messages = linkedSignal<RecordId, MailMessage[]>({
    source: this.recordId,
    computation: () => [],
  });
  private readonly loads = new LatestLoad();
  protected readonly isLoading = this.loads.isRunning;
  protected readonly hasFailed = this.loads.hasFailed;
  /** The reason of the last failure. */
  protected readonly error = signal<unknown>(undefined);

  /** The newest comes first. A new array each time the record is read, so that the messages reload too. */
  protected readonly ids = computed(() => this.data().message_ids || []);
  /** How many of them have been read. The server may have returned fewer messages. */
  protected readonly readCount = linkedSignal<RecordId, number>({ source: this.recordId, computation: () => 0 });
  /** Where the latest request began. */
  private offset = 0;

  constructor() {
    effect(() => {
      this.ids();
      untracked(() => this.getMessages(0));
    });
  }

  /** Converts times to local ones. */
  protected toText(value: TrackedValue, type?: string): string {
    if (typeof value === 'number') return showNumber(value);
    // Odoo sends an empty text for a record, and false for a time.
    if (!value) return '--';
    const isTime = type === 'date' || type === 'datetime';
    return isTime ? showDate(String(value).slice(0, type === 'date' ? 10 : 19), 'DD/MM/YYYY HH:mm:ss') : String(value);
  }

  /** Who has not got a message, because its mail was refused or came back. */
  protected getMissed({ customer_email_data }: MailMessage): string {
    return (customer_email_data || [])
      .filter(([, , status]) => status === 'exception' || status === 'bounce')
      .map(([, name]) => name || '--')
      .join('; ');
  }

  /** Reads the next messages, or from 0 on as many as are visible. By default, repeats the latest request. */
  protected getMessages(offset = this.offset): void {
    this.offset = offset;
    const end = offset ? offset + pageSize : Math.max(pageSize, this.readCount());
    const ids = this.ids().slice(offset, end);
    const read = () => this.odoo.callList<MailMessage>('mail.message', 'message_format', [ids]);
    const show = (messages: MailMessage[]) => {
      this.messages.update((earlier) => (offset ? [...earlier, ...messages] : messages));
      this.readCount.set(offset + ids.length);
    };
    this.loads.run(read, show).catch((error: unknown) => this.error.set(error));
  }
}
