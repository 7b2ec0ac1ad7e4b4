import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  input,
  output,
  viewChild,
  WritableSignal,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** A text field for messages and comments. It grows with its text; Enter and the button send it. */
@Component({
  selector: 'app-message-field',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './message-field.html',
  styleUrl: './message-field.css',
})
export class MessageField {
  /** The parent's own signal: the text may be sent and cleared before it is drawn, which a copy would miss. */
  readonly text = input.required<WritableSignal<string>>();
  readonly placeholder = input.required<string>();
  /** The parent sends the text and clears the field. */
  readonly sent = output<void>();
  readonly focused = output<void>();

  private readonly area = viewChild.required<ElementRef<HTMLTextAreaElement>>('area');
  /** The last key that was pressed. */
  protected key?: KeyboardEvent;
  /** Whether the field only seemed to lose the focus, because another app came to the front. */
  private keepsFocus = false;

  constructor() {
    // A binding would miss it, too, as it only compares what was drawn.
    afterRenderEffect(() => this.showText());
  }

  private showText(): void {
    this.area().nativeElement.value = this.text()();
  }

  focus(): void {
    this.area().nativeElement.focus();
  }

  protected onFocus(): void {
    if (!this.keepsFocus) this.focused.emit();
  }

  protected onBlur(): void {
    this.keepsFocus = document.activeElement === this.area().nativeElement;
  }

  protected send(): void {
    if (!this.text()().trim()) return;
    this.sent.emit();
    // Not only when the page is drawn: the next letter may come first.
    this.showText();
  }

  /**
   * Sends the text instead of adding a line break, unless Shift is pressed. The key itself tells less: phones still compose
   * the last word when "Send" is pressed, while Enter may also confirm a word that the user composes.
   */
  protected onLineBreak(event: InputEvent): void {
    if (event.inputType !== 'insertLineBreak' || this.key?.shiftKey) return;
    event.preventDefault();
    if (!this.key?.repeat) this.send();
  }
}
