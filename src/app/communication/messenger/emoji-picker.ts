/*
 * Shows the pages of EmojiProvider as grids of six columns inside a slide row. A tap adds the
 * emoji to the end of a text that the parent owns. Preventing the default of mousedown keeps the
 * focus where it is, so tapping a button does not take it from a text field.
 */
import { ChangeDetectionStrategy, Component, inject, input, WritableSignal } from '@angular/core';
import { SlideRow } from '../../shared/pictures/slide-row';
import { EmojiProvider } from './emoji-provider';

/** Appends emojis to a text. */
@Component({
  selector: 'app-emoji-picker',
  imports: [SlideRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-slide-row [pages]="emojiArr.length">
      @for (page of emojiArr; track $index) {
        <div class="page">
          @for (emoji of page; track $index) {
            <button type="button" (mousedown)="$event.preventDefault()" (click)="setValue(emoji)">{{ emoji }}</button>
          }
        </div>
      }
    </app-slide-row>
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: 8px;
    }

    .page {
      display: grid;
      grid-template-columns: repeat(6, 1fr);
      align-content: start;
    }

    button {
      height: 44px;
      background: none;
      font-size: 26px;
      line-height: 1;
    }

    button:active {
      scale: 1.25;
    }
  `,
})
export class EmojiPicker {
  /**
   * The parent passes the signal itself, not its value, so setValue can write to it. Hence the
   * first call in setValue gets the signal, and update changes its text.
   */
  readonly text = input.required<WritableSignal<string>>();
  protected readonly emojiArr = inject(EmojiProvider).getEmojis();

  protected setValue(emoji: string): void {
    this.text().update((text) => text + emoji);
  }
}
