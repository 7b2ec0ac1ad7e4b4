import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PictureService } from '../../core/device/picture-service';
import { FallbackPicture } from '../../shared/fallback-picture';

/** Somebody's face in a circle, as large as the letters around it ask for. */
@Component({
  selector: 'app-avatar',
  imports: [FallbackPicture],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<img alt="" decoding="async" fallbackPicture="user-avatar.png" [src]="src()" />',
  styles: `
    :host {
      flex: none;
      width: 2.5em;
      height: 2.5em;
    }

    img {
      width: 100%;
      height: 100%;
      border-radius: 50%;
      object-fit: cover;
      background: var(--app-line);
    }
  `,
})
export class Avatar {
  private readonly pictures = inject(PictureService);

  readonly partner = input<number>();
  /** In base64, as the phone keeps the user's own: in place of the partner's. */
  readonly image = input<string | false>();

  protected readonly src = computed(() => {
    const [image, partner] = [this.image(), this.partner()];
    if (image) return `data:image/png;base64,${image}`;
    return partner ? this.pictures.getImageURL(partner, 'res.partner', 'image', 48, 48) : '';
  });
}
