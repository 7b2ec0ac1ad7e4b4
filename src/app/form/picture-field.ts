/*
 * Shows a picture with its label, and buttons to take a new one, pick one from the gallery or
 * discard the new one. Both sources pass their promise to `take`, which puts the result into
 * `value`, where a parent can bind it. The template prefers `value` to `stored`, so discarding the
 * new picture brings the stored one back.
 */
import { ChangeDetectionStrategy, Component, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureService } from '../core/device/picture-service';
import { FallbackPicture } from '../shared/pictures/fallback-picture';

/** A picture that the user can replace. The value is the data URL of the new one, or empty to keep the stored one. */
@Component({
  selector: 'app-picture-field',
  imports: [FallbackPicture, IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- A new element for each picture: FallbackPicture changes the URL of one that fails to load. -->
    @for (src of [value() || stored()]; track src) {
      <img alt="" fallbackPicture="user-avatar.png" [src]="src" />
    }
    <span>{{ label() }}</span>
    <ion-button
      fill="outline"
      shape="round"
      [attr.aria-label]="label() + ': ' + ('WALL_PUBLISH_CAMERA' | translate)"
      (click)="take(pictures.takeCameraPicture())"
    >
      <ion-icon slot="icon-only" name="camera-outline" aria-hidden="true" />
    </ion-button>
    <ion-button
      fill="outline"
      shape="round"
      [attr.aria-label]="label() + ': ' + ('WALL_PUBLISH_GALERY' | translate)"
      (click)="take(pictures.pickGalleryPicture())"
    >
      <ion-icon slot="icon-only" name="image-outline" aria-hidden="true" />
    </ion-button>
    @if (value()) {
      <ion-button
        fill="outline"
        shape="round"
        color="danger"
        [attr.aria-label]="label() + ': ' + ('COMUN_BTN_REMOVE' | translate)"
        (click)="value.set(undefined)"
      >
        <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 8px;
      align-items: center;
      padding: 10px 16px;
      border-bottom: 1px solid var(--app-line);
    }

    img {
      flex: none;
      width: 56px;
      height: 56px;
      border-radius: 50%;
      object-fit: cover;
      background: var(--app-line);
    }

    span {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }

    ion-button {
      --padding-start: 0;
      --padding-end: 0;
      flex: none;
      width: 44px;
      height: 44px;
      margin: 0;
    }
  `,
})
export class PictureField {
  /**
   * The template starts the camera or the gallery through this service, so it can't be private.
   */
  protected readonly pictures = inject(PictureService);

  /**
   * Shown as it is and also placed before the action in the name of each button for screen
   * readers. It is not translated here, so pass the finished text instead of a key.
   */
  readonly label = input.required<string>();
  /** The URL of the stored picture. */
  readonly stored = input.required<string>();
  /**
   * Undefined at first and again after the remove button, which is there only while this is set.
   */
  readonly value = model<string>();

  /** Keeps the current picture if there is no new one. */
  protected async take(picture: Promise<string | undefined>): Promise<void> {
    const image = await picture;
    // An attempt without a result leaves `value` alone, so a new picture chosen earlier stays too,
    // not just the stored one.
    if (image) this.value.set(image);
  }
}
