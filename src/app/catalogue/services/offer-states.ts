import { PagerState } from '../../core/navigation/navigation-states';
import { ProductRecord, StageRecord } from './catalogue-records';
import { ViewKindCodes } from './view-kind-codes';

export type ViewKindCode = (typeof ViewKindCodes)[keyof typeof ViewKindCodes];

/** What the page where one books an offer is opened with. Whoever signs in first finds back to the same list. */
export interface ContactOfferState extends PagerState {
  data: ProductRecord;
  fromView: ViewKindCode;
  /** Who answers for the agency; null when nobody does. */
  agenciaAdminUserPartner: number | null;
}

/** What the view of a stage is opened with. */
export interface PackageStageState {
  /** The package or lodging whose stages they are. */
  packageData: ProductRecord;
  /** The stages themselves, not their ids. */
  itemsPages: StageRecord[];
}
