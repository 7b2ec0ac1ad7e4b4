import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalUser } from '../../core/database/local-user';
import { dayjs, timeAgo } from '../../core/language/dates';
import { ChatMessage, getText, WrittenMessage } from './conversation-messages';

/** Uses `Date`, which is faster than dayjs: a conversation may have thousands of messages. */
function timeOf(message: ChatMessage): Date | undefined {
  const time = new Date(`${message.date}`.replace(' ', 'T') + 'Z');
  return isNaN(+time) ? undefined : time;
}

/** Returns a translation key for today and yesterday, and the formatted date for other days. */
function nameDay(time: Date, today: number): string {
  const day = dayjs(time);
  // From noon, because the day on which the clocks go forward may begin at one o'clock.
  const daysAgo = dayjs(today).hour(12).diff(day.startOf('day'), 'day');
  if (daysAgo < 2) return daysAgo < 1 ? 'COMUN_DATE_TODAY' : 'COMUN_DATE_YESTERDAY';
  const year = day.isSame(today, 'year') ? '' : ' YYYY';
  return day.format((dayjs.locale() === 'es' ? 'D [de] MMMM' : 'MMMM D') + year);
}

/** The messages of a conversation, with a heading for each day. */
@Component({
  selector: 'app-message-bubbles',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './message-bubbles.html',
  styleUrl: './message-bubbles.css',
})
export class MessageBubbles {
  readonly messages = input.required<readonly ChatMessage[]>();
  /** The user, whose messages are on the right. */
  readonly user = input<LocalUser>();
  /** Whether the names of the other authors are shown. Screen readers read the names of all authors anyway. */
  readonly withAuthors = input(false);
  /** The first moment of the current day. */
  readonly today = input.required<number>();
  /** Changes every minute, to update the relative times. */
  readonly minute = input<number>();

  protected readonly rows = computed(() => {
    // A message written on this phone has no author.
    const authorOf = (message: ChatMessage) =>
      message.status ? this.user()?.partner_id : message.author_id && message.author_id[0];
    let last: ChatMessage | undefined;
    let lastTime: Date | undefined;
    return this.messages().map((message) => {
      const time = timeOf(message);
      const isNewDay = !!time && time.toDateString() !== lastTime?.toDateString();
      const isFirst = isNewDay || !last || authorOf(message) !== authorOf(last);
      const isOwn = authorOf(message) === this.user()?.partner_id;
      const author = isOwn ? this.user()?.display_name : message.author_id && message.author_id[1];
      const row = {
        key: (message as Partial<WrittenMessage>).key ?? message.id,
        time,
        day: isNewDay && nameDay(time, this.today()),
        isFirst,
        isOwn,
        author: isFirst && author,
        status: message.status,
        text: getText(message),
      };
      last = message;
      lastTime = time ?? lastTime;
      return row;
    });
  });

  protected fromNow(time: Date): string {
    this.minute();
    return timeAgo(time);
  }
}
