import { ChangeDetectionStrategy, Component, ElementRef, input, model, output, viewChild } from '@angular/core';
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
  readonly text = model.required<string>();
  readonly placeholder = input.required<string>();
  /** The parent sends the text and clears the field. */
  readonly sent = output<void>();
  readonly focused = output<void>();

  private readonly area = viewChild.required<ElementRef<HTMLTextAreaElement>>('area');
  /** Whether the field only seemed to lose the focus, because another app came to the front. */
  private keepsFocus = false;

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
    if (this.text().trim()) this.sent.emit();
  }

  /** Sends the text instead of adding a line break. While the keyboard composes a word, Enter only confirms that. */
  protected onEnter(event: Event): void {
    const { isComposing, shiftKey, repeat } = event as KeyboardEvent;
    if (isComposing || shiftKey) return;
    event.preventDefault();
    if (!repeat) this.send();
  }
}
