import { ChangeDetectionStrategy, Component, effect, ElementRef, inject, model } from '@angular/core';
import { ChatMessage, getText } from './conversation-messages';

/** Lets screen readers say the messages that arrive. */
@Component({
  selector: 'app-message-news',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'unseen', 'aria-live': 'polite', '(document:willPresent)': 'seconds && messages.set([])' },
  template: `
    <!-- Screen readers mix up paragraphs that are added at once. -->
    @for (arrived of messages(); track arrived) {
      <p>{{ arrived.map(toText).join(' ') }}</p>
    }
  `,
})
export class MessageNews {
  /** Emptied once they are said. They would be said again after a dialog, and found beside the conversation. */
  readonly messages = model.required<readonly ChatMessage[][]>();

  /** How long screen readers could say them. */
  protected seconds = 0;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Behind a dialog, nothing is said until it closes.
    const isBehind = () => !!host.closest('[aria-hidden=true]');
    effect((onCleanup) => {
      const messages = this.messages();
      this.seconds = 0;
      if (!messages.length) return;
      if (messages.length > 1 && isBehind()) return this.messages.set([messages.flat()]);
      const timer = setInterval(() => {
        this.seconds = isBehind() ? 0 : this.seconds + 1;
        if (this.seconds === 5) this.messages.set([]);
      }, 1000);
      onCleanup(() => clearInterval(timer));
    });
  }

  protected toText(message: ChatMessage): string {
    return [message.author_id && message.author_id[1], getText(message)].filter(Boolean).join(': ');
  }
}
