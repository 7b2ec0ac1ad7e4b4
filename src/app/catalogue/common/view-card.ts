import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FallbackPicture } from '../../shared/pictures/fallback-picture';

/** A card for a part of an offer, such as a room. A tap anywhere opens the part, unless the card is static. */
@Component({
  selector: 'app-view-card',
  imports: [FallbackPicture, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': "isStatic() ? '' : 'pressable ion-activatable'", '(click)': 'opened.emit()' },
  template: `
    <img alt="" loading="lazy" [fallbackPicture]="fallback()" [src]="picture()" />
    <div>
      @if (isStatic()) {
        <h3>{{ name() }}</h3>
      } @else {
        <button type="button">{{ name() }}</button>
      }
      <ng-content />
      @if (!isStatic()) {
        <span aria-hidden="true">{{ 'COMUN_MORE' | translate }}</span>
      }
    </div>
  `,
  styleUrl: './view-card.css',
})
export class ViewCard {
  readonly name = input.required<string>();
  readonly picture = input.required<string>();
  /** Shown when `picture` fails to load. */
  readonly fallback = input<'item_image_error.png' | 'imagenerrorpelarin.png'>('imagenerrorpelarin.png');
  readonly isStatic = input(false, { transform: booleanAttribute });
  readonly opened = output<void>();
}
