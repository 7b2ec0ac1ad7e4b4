import { ChangeDetectionStrategy, Component, ElementRef, input, output, signal, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalUser } from '../../core/database/local-user';
import { oneAtATime } from '../../core/lists/one-at-a-time';
import { Avatar } from './avatar';

/** Where the user writes a comment. What could not be sent stays, and so does what was typed meanwhile. */
@Component({
  selector: 'app-wall-comment-box',
  imports: [Avatar, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-avatar [image]="user().image" />
    <div>
      <textarea
        #field
        enterkeyhint="send"
        [rows]="rows()"
        [attr.aria-label]="'WALL_COMMENT_PH' | translate"
        [placeholder]="'WALL_COMMENT_PH' | translate"
        [value]="text()"
        (input)="text.set(field.value)"
        (keydown.enter)="onEnter($event)"
      ></textarea>
      <button
        type="button"
        [class.busy]="isBusy()"
        [attr.aria-label]="'COMUN_LABEL_SEND' | translate"
        (click)="submit()"
      >
        <ion-icon name="send" aria-hidden="true" />
      </button>
    </div>
    @if (failed()) {
      <p role="status">{{ 'COMUN_LOADING_DATA_ERROR' | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: auto minmax(0, 1fr);
      gap: 4px 10px;
      align-items: center;
      font-size: 13px;
    }

    div {
      display: flex;
      align-items: flex-end;
      border: 1px solid var(--app-line);
      border-radius: 22px;
      background: var(--ion-background-color);
    }

    div:focus-within {
      border-color: var(--ion-color-primary);
    }

    textarea {
      flex: 1;
      min-width: 0;
      max-height: 30vh;
      padding: 11px 0 11px 16px;
      border: 0;
      outline: none;
      background: none;
      color: var(--ion-text-color);
      font: 15px / 20px var(--ion-font-family);
      resize: none;
      field-sizing: content;
    }

    textarea::placeholder {
      color: var(--app-muted);
      opacity: 1;
    }

    button {
      display: grid;
      flex: none;
      place-items: center;
      width: 44px;
      height: 42px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--ion-color-primary);
      font-size: 20px;
    }

    .busy {
      opacity: 0.4;
    }

    p {
      grid-column: 2;
      margin: 0 16px;
      color: var(--ion-color-danger);
    }
  `,
})
export class WallCommentBox {
  readonly user = input.required<LocalUser>();
  readonly rows = input(1);
  readonly send = input.required<(text: string) => Promise<unknown>>();
  /** All that was typed has been sent. */
  readonly finished = output<void>();

  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');
  protected readonly text = signal('');
  protected readonly isBusy = signal(false);
  protected readonly failed = signal(false);

  focus(): void {
    this.field().nativeElement.focus();
  }

  protected onEnter(event: Event): void {
    // The key may still belong to a word that is being composed.
    if ((event as KeyboardEvent).isComposing) return;
    event.preventDefault();
    void this.submit();
  }

  protected readonly submit = oneAtATime(async () => {
    const sent = this.text();
    this.isBusy.set(true);
    this.failed.set(false);
    try {
      await this.send()(sent);
      this.text.update((text) => (text.startsWith(sent) ? text.slice(sent.length) : text));
      if (!this.text()) this.finished.emit();
    } catch {
      this.failed.set(true);
    }
    this.isBusy.set(false);
  });
}
