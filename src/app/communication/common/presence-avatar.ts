/*
 * Draws a person's picture and, if the status is known, a coloured dot on it. Both are computed
 * from the inputs, so a new picture, partner or status shows up without further calls. The sizes
 * are relative to the font size, which lets a parent scale the whole avatar with one style.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PictureService } from '../../core/device/picture-service';
import { FallbackPicture } from '../../shared/pictures/fallback-picture';

/**
 * These words are also the CSS classes of the dot. `offline` has no rule of its own and keeps the
 * grey of `i`.
 */
const dots = ['online', 'away', 'offline'];

/** The round picture of a person, with a dot for the online status. `font-size` sets its size. */
@Component({
  selector: 'app-presence-avatar',
  imports: [FallbackPicture],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <img [src]="address()" fallbackPicture="user-avatar.png" alt="" />
    @if (dot(); as dot) {
      <i [class]="dot"></i>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      flex: none;
      width: 1em;
      height: 1em;
      font-size: 48px;
    }

    img {
      display: block;
      width: 100%;
      height: 100%;
      border-radius: 50%;
      background: var(--ion-color-light);
      object-fit: cover;
    }

    i {
      position: absolute;
      right: 0;
      bottom: 0;
      box-sizing: border-box;
      width: max(12px, 0.28em);
      height: max(12px, 0.28em);
      border: 2px solid var(--ion-background-color);
      border-radius: 50%;
      background: #8a9694;
    }

    .online {
      background: #2fa84f;
    }

    .away {
      background: #e5ac1b;
    }
  `,
})
export class PresenceAvatar {
  private readonly pictures = inject(PictureService);

  /** The partner whose picture is loaded if `image` is empty. */
  readonly partner = input<number>();
  /** The picture in base64, if it has been loaded already. */
  readonly image = input<string | false>();
  readonly status = input<string | false>();

  /**
   * The order matters: a picture at hand saves the request to the server, and without a picture or
   * a partner the placeholder is shown. A partner id of 0 counts as none.
   */
  protected readonly address = computed(() => {
    const [partner, image] = [this.partner(), this.image()];
    if (image) return `data:image/png;base64,${image}`;
    if (partner) return this.pictures.getImageURL(partner, 'res.partner', 'image_small', 64, 64);
    return 'assets/imgs/user-avatar.png';
  });
  /**
   * False, an empty string or an unknown word finds nothing, so no dot is drawn and no other text
   * becomes a class.
   */
  protected readonly dot = computed(() => dots.find((dot) => dot === this.status()));
}
