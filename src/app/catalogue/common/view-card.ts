import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FallbackPicture } from '../../shared/fallback-picture';

/** A part of an offer, such as a room. It opens wherever it is tapped, unless the card tells all there is. */
@Component({
  selector: 'app-view-card',
  imports: [FallbackPicture, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': "tellsAll() ? '' : 'pressable ion-activatable'", '(click)': 'opened.emit()' },
  template: `
    <img alt="" loading="lazy" [fallbackPicture]="fallback()" [src]="picture()" />
    <div>
      @if (tellsAll()) {
        <h3>{{ name() }}</h3>
      } @else {
        <button type="button">{{ name() }}</button>
      }
      <ng-content />
      @if (!tellsAll()) {
        <span aria-hidden="true">{{ 'COMUN_MORE' | translate }}</span>
      }
    </div>
  `,
  styleUrl: './view-card.css',
})
export class ViewCard {
  readonly name = input.required<string>();
  readonly picture = input.required<string>();
  /** Where that fails to load. */
  readonly fallback = input<'item_image_error.png' | 'imagenerrorpelarin.png'>('imagenerrorpelarin.png');
  readonly tellsAll = input(false, { transform: booleanAttribute });
  readonly opened = output<void>();
}
