import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** Where people write to each other: grows with its text, and sends it by Enter or by the button. */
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
  /** Nothing can be sent too. */
  readonly canBeEmpty = input(false, { transform: booleanAttribute });
  /** The text stays: whoever sends it takes it away. */
  readonly sent = output<void>();
  readonly focused = output<void>();

  private readonly area = viewChild.required<ElementRef<HTMLTextAreaElement>>('area');

  focus(): void {
    this.area().nativeElement.focus();
  }

  protected send(): void {
    if (this.text() || this.canBeEmpty()) this.sent.emit();
  }

  /** Enter sends, and leaves no line break behind. While a word is being composed it belongs to the keyboard. */
  protected onEnter(event: Event): void {
    const { isComposing, shiftKey, repeat } = event as KeyboardEvent;
    if (isComposing || shiftKey) return;
    event.preventDefault();
    if (!repeat) this.send();
  }
}
