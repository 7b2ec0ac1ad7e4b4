import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { dayjs } from '../../core/language/dates';
import { ChatMessage, WrittenMessage } from './conversation-messages';
import { removeHTMLInfo } from './message-text';

/** A date of the browser's own: there are many of them, and this is quicker. */
function timeOf(message?: ChatMessage): Date | undefined {
  const time = new Date(`${message?.date}`.replace(' ', 'T') + 'Z');
  return isNaN(+time) ? undefined : time;
}

/** A date, or the key of a text. */
function nameDay(time: Date): string {
  const day = dayjs(time);
  const daysAgo = dayjs().startOf('day').diff(day.startOf('day'), 'day');
  if (daysAgo < 2) return daysAgo < 1 ? 'COMUN_DATE_TODAY' : 'COMUN_DATE_YESTERDAY';
  const year = day.isSame(dayjs(), 'year') ? '' : ' YYYY';
  return day.format((dayjs.locale() === 'es' ? 'D [de] MMMM' : 'MMMM D') + year);
}

/** Some messages that follow each other, each day under its name. */
@Component({
  selector: 'app-message-bubbles',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './message-bubbles.html',
  styleUrl: './message-bubbles.css',
})
export class MessageBubbles {
  readonly messages = input.required<readonly ChatMessage[]>();
  /** The message before them. */
  readonly before = input<ChatMessage>();
  /** The partner whose bubbles stand on the right. */
  readonly own = input<number>();
  /** Changes as time passes. */
  readonly minute = input<number>();

  protected readonly rows = computed(() => {
    // What was written here may have no author yet.
    const authorOf = (message: ChatMessage) =>
      message.status ? this.own() : message.author_id && message.author_id[0];
    let last = this.before();
    let lastTime = timeOf(last);
    return this.messages().map((message) => {
      const time = timeOf(message);
      const isNewDay = !!time && time.toDateString() !== lastTime?.toDateString();
      const row = {
        key: (message as Partial<WrittenMessage>).key ?? message.id,
        time,
        day: isNewDay && nameDay(time),
        isFirst: isNewDay || !last || authorOf(message) !== authorOf(last),
        isOwn: authorOf(message) === this.own(),
        isPending: !!message.status && message.status !== 'ok',
        text: removeHTMLInfo(message.body),
      };
      last = message;
      lastTime = time ?? lastTime;
      return row;
    });
  });

  protected whenWas(time: Date): string {
    this.minute();
    return dayjs(time).fromNow();
  }
}
