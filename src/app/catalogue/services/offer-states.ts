import { PagerState } from '../../core/navigation/navigation-states';
import { ProductRecord, StageRecord } from './catalogue-records';
import { ViewKindCodes } from './view-kind-codes';

export type ViewKindCode = (typeof ViewKindCodes)[keyof typeof ViewKindCodes];

/** State of the booking page. A user who has to sign in first returns to the offer with the same `itemsPages`. */
export interface ContactOfferState extends PagerState {
  data: ProductRecord;
  fromView: ViewKindCode;
  /** Partner id of the agency's contact; null if there is none. */
  agenciaAdminUserPartner: number | null;
}

/** State of the view of a stage. */
export interface PackageStageState {
  /** The package or lodging that the stages belong to. */
  packageData: ProductRecord;
  /** The stages themselves, not their ids. */
  itemsPages: StageRecord[];
}
