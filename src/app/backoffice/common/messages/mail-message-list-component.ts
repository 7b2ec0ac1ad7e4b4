import { ChangeDetectionStrategy, Component, computed, effect, inject, input, linkedSignal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { showDate } from '../../../core/language/show-date';
import { showNumber } from '../../../core/language/show-number';
import { LatestLoad } from '../../../core/lists/latest-load';
import { OdooService } from '../../../core/server/odoo-service';
import { RecordId } from '../../../core/server/record-id';
import { Many2onePair } from '../../../core/server/records';
import { DateMultiFormatPipe } from '../../../shared/dates/date-multi-format-pipe';
import { InfoBoxComponent } from '../../../shared/loading/info-box-component';
import { LoadErrorBox } from '../../../shared/loading/load-error-box';
import { Portions } from '../../../shared/loading/portions';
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
}

/** The messages about a record, and its logged changes. */
@Component({
  selector: 'base-mail-message-list',
  imports: [
    DateMultiFormatPipe,
    FallbackPicture,
    InfoBoxComponent,
    IonBadge,
    IonIcon,
    IonSpinner,
    LoadErrorBox,
    OutsideHtml,
    Portions,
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

  /** A new array each time the record is read, so that the messages reload too. */
  private readonly ids = computed(() => this.data().message_ids ?? []);

  constructor() {
    effect(() => this.getMessages(this.ids()));
  }

  /** Converts times to local ones. */
  protected toText(value: TrackedValue, type?: string): string {
    if (typeof value === 'number') return showNumber(value);
    // Odoo sends an empty text for a record, and false for a time.
    if (!value) return '--';
    const isTime = type === 'date' || type === 'datetime';
    return isTime ? showDate(String(value).slice(0, type === 'date' ? 10 : 19), 'DD/MM/YYYY HH:mm:ss') : String(value);
  }

  private getMessages(ids: readonly number[]): void {
    const read = () => this.odoo.callList<MailMessage>('mail.message', 'message_format', [ids]);
    this.loads.run(read, (messages) => this.messages.set(messages)).catch(() => undefined);
  }
}
