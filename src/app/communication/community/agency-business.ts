/*
 * Loads the agency whose id it is given and derives the rows of its details. An effect passes each
 * new `agency` id to `load`, which empties `data` and starts a read through `reads`. The answer
 * lands in `data`, and `rows` is computed from that.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { agencyRows } from '../../catalogue/cards/agency-rows';
import { RelatedOffers } from '../../catalogue/common/related-offers';
import { AgencyDataService, AgencyRecord } from '../../catalogue/services/agency-data-service';
import { LatestLoad } from '../../core/async/latest-load';
import { VoteButtons } from '../../shared/changes/vote-buttons';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { FallbackPicture } from '../../shared/pictures/fallback-picture';
import { RecordRows } from '../../shared/records/record-rows';
import { SocialLinks } from '../../shared/records/social-links';
import { AgencyTypePipe } from '../../shared/texts/agency-type-pipe';

/** The agency that a community member represents, with its offers. */
@Component({
  selector: 'app-agency-business',
  imports: [
    AgencyTypePipe,
    FallbackPicture,
    IonSpinner,
    LoadErrorBox,
    RecordRows,
    RelatedOffers,
    SocialLinks,
    TranslatePipe,
    VoteButtons,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The styles also apply to the sections inside `RelatedOffers`.
  encapsulation: ViewEncapsulation.None,
  templateUrl: './agency-business.html',
  styleUrl: './agency-business.css',
})
export class AgencyBusiness {
  protected readonly getDataAgency = inject(AgencyDataService);
  private readonly getRows = agencyRows();
  protected readonly reads = new LatestLoad();

  readonly agency = input.required<number>();

  readonly socialModel = 'travel.agency';
  readonly data = signal<AgencyRecord | undefined>(undefined);
  protected readonly rows = computed(() => {
    const agency = this.data();
    return agency ? this.getRows(agency) : [];
  });

  constructor() {
    // Reading `agency()` here makes the effect run again for a new id. `load` writes `data` but
    // doesn't read it, so the write can't restart the effect.
    effect(() => this.load(this.agency()));
  }

  protected load(id: number): void {
    // Empties `rows` as well, so the details of the previous agency don't stay under the new id
    // while the read runs or after it fails.
    this.data.set(undefined);
    const read = () => this.getDataAgency.getItemData(id);
    // Nobody awaits this promise, so without the catch a failed read would surface as an unhandled
    // rejection.
    this.reads.run(read, (agency) => this.data.set(agency)).catch(() => undefined);
  }
}
