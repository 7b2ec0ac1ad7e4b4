/*
 * Collects a name and a visibility in two signals and returns them to the opener, without calling
 * the server itself. The fields write to the signals as the user edits, and both footer buttons
 * end in a dismissal, with a `NewChannel` or with nothing. `ChannelSearch` opens the dialog and
 * creates the channel from the answer.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogFooter } from '../../shared/dialogs/dialog-footer';

/**
 * The answer of the dialog. `ChannelSearch` passes both values by position to `channel_create`,
 * name first, so the strings of `security` reach the server unchanged.
 */
export interface NewChannel {
  name: string;
  security: 'private' | 'public';
}

/** A dialog for the name and the visibility of a new channel. */
@Component({
  selector: 'app-channel-create-modal',
  imports: [
    DialogFooter,
    IonContent,
    IonHeader,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-title>{{ 'MESSENGE_CHANNEL_NEW' | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <ion-input
        labelPlacement="floating"
        autocorrect="on"
        spellcheck="true"
        [label]="'LOGIN_REGISTER_NAME' | translate"
        [value]="name()"
        (ionInput)="name.set($event.detail.value ?? '')"
      />
      <ion-select
        interface="popover"
        labelPlacement="floating"
        [label]="'MESSENGE_CHANNEL_NEW_SEGURITY' | translate"
        [value]="security()"
        (ionChange)="security.set($event.detail.value)"
      >
        <ion-select-option value="private">{{ 'MESSENGE_CHANNEL_NEW_PRIVATE' | translate }}</ion-select-option>
        <ion-select-option value="public">{{ 'MESSENGE_CHANNEL_NEW_PUBLIC' | translate }}</ion-select-option>
      </ion-select>
    </ion-content>
    <app-dialog-footer
      ok="MESSENGE_CHANNEL_NEW_CREATE"
      undo="COMUN_BTN_CANCEL"
      [disabled]="!name().trim()"
      (done)="onClick_Create()"
      (undone)="onClick_Back()"
    />
  `,
})
export class ChannelCreateModal {
  private readonly modals = inject(ModalController);

  protected readonly name = signal('');
  /**
   * Starts as private, so a channel becomes public only if the user picks that.
   */
  protected readonly security = signal<NewChannel['security']>('private');

  protected onClick_Back(): void {
    // Dismisses without data: `ChannelSearch` creates nothing when it gets no answer.
    void this.modals.dismiss();
  }

  protected onClick_Create(): void {
    // The name is passed as typed. The template trims it only to disable the footer for a blank
    // one, so " Sales " keeps its spaces.
    const answer: NewChannel = { name: this.name(), security: this.security() };
    void this.modals.dismiss(answer);
  }
}
