/*
 * Lays out one part of a reservation as a card: an optional picture at the side, a heading with an
 * optional badge, and rows of details. The component computes nothing itself and depends only on
 * its inputs and the content put between its tags. Projected `p` elements land between the heading
 * and the rows, and the other projected content lands below the rows.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { FallbackPicture } from '../../shared/pictures/fallback-picture';
import { Badge, RecordRow, RecordRows } from '../../shared/records/record-rows';

/** A part of a reservation, such as a room or a registration. */
@Component({
  selector: 'app-reservation-card',
  imports: [FallbackPicture, IonBadge, RecordRows],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (picture(); as src) {
      <img [src]="src" fallbackPicture="imagenerrorpelarin.png" alt="" />
    }
    <div>
      <header>
        <h3>{{ name() || '' }}</h3>
        @if (badge(); as badge) {
          <ion-badge class="pill" [class]="badge.style">{{ badge.text }}</ion-badge>
        }
      </header>
      <ng-content select="p" />
      <app-record-rows [rows]="rows()" />
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      gap: 12px;
      margin: 0 16px 8px;
      padding: 12px 14px;
      border-radius: 14px;
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
      font-size: 0.875rem;
    }

    div {
      flex: 1;
      min-width: 0;
    }

    img {
      flex: none;
      width: 96px;
      height: 96px;
      border-radius: 10px;
      object-fit: cover;
    }

    header {
      display: flex;
      gap: 8px;
      align-items: flex-start;
      justify-content: space-between;
      margin-bottom: 8px;
    }

    ion-badge {
      flex: none;
      max-width: 60%;
    }

    h3 {
      min-width: 0;
      margin: 0;
      font-size: 1rem;
      font-weight: 650;
      line-height: 1.3;
      overflow-wrap: anywhere;
    }
  `,
})
export class ReservationCard {
  /**
   * An empty server field arrives as `false`, which the template turns into an empty heading.
   */
  readonly name = input.required<string | false>();
  readonly rows = input.required<readonly RecordRow[]>();
  readonly badge = input<Badge>();
  /**
   * Undefined or empty text leaves the image out, and the text then takes the full width.
   */
  readonly picture = input<string>();
}
