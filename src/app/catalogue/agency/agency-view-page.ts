/*
 * Shows the page of a single agency. `CatalogueView` receives the page itself and reads the icon,
 * the subtitles and the rows from it, while the social links appear once `data()` holds the
 * agency. The related offers get the same page as their input.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SocialLinks } from '../../shared/records/social-links';
import { AgencyTypePipe } from '../../shared/texts/agency-type-pipe';
import { agencyRows } from '../cards/agency-rows';
import { CatalogueView } from '../common/catalogue-view';
import { CatalogueViewPage } from '../common/catalogue-view-page';
import { RelatedOffers } from '../common/related-offers';
import { AgencyDataService, AgencyRecord } from '../services/agency-data-service';

/** An agency and its offers. */
@Component({
  selector: 'app-agency-view',
  imports: [CatalogueView, RelatedOffers, SocialLinks],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-catalogue-view [view]="this">
      @if (data(); as agency) {
        <app-social-links [record]="agency" />
      }
      <app-related-offers [view]="this" />
    </app-catalogue-view>
  `,
})
export class AgencyViewPage extends CatalogueViewPage<AgencyRecord> {
  private readonly agencyType = new AgencyTypePipe();
  protected readonly getData = inject(AgencyDataService);
  readonly icon = 'agencia-custom';
  override readonly socialModel = 'travel.agency';
  /**
   * Has to be called in a field initializer, because `agencyRows` injects services. The function
   * it returns can run at any later time.
   */
  readonly rows = agencyRows();

  subtitles({ agency_type, state_id, country_id }: AgencyRecord): (string | false)[] {
    // A relation is a pair of id and name, or a falsy value if it is unset. The empty array makes
    // `flatMap` drop unset ones: `[5, 'Algarve']` and `false` give "Algarve" without a stray
    // comma, and two unset relations give an empty string.
    const region = [state_id, country_id].flatMap((pair) => (pair ? pair[1] : []));
    return [agency_type && (this.agencyType.transform(agency_type) as string), region.join(', ')];
  }

  /** Uses the cover, since the agency's own picture is small. */
  override getImagenTop({ id }: AgencyRecord): string {
    return this.getData.getImgCover(id);
  }
}
