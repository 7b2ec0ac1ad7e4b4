import { Domain, PositionRecord } from '../server/records';

/** A conversation, from the view of one of its members. */
export interface ChannelInfo {
  id: number;
  uuid: string;
  name: string;
  channel_type: 'chat' | 'channel';
  /** The other person of a direct chat; empty for channels. */
  direct_partner: { id: number; name: string; im_status?: string }[] | false;
  message_unread_counter: number;
}

/** State of the conversation page. */
export interface DirectChatState {
  data: ChannelInfo;
  /** The page where the user started the conversation. */
  backUrl?: string;
  /** A first message to post, in HTML. */
  firstMsg?: string | null;
}

/** State of the login page when a page that needs a login opens it. */
export interface RecoveryState {
  recoveryPosition?: PositionRecord;
}

/** State of the login page. */
export interface LoginState extends RecoveryState {
  /** The login name to propose instead of the stored one. */
  login?: string;
}

/** State of the page for a new password, from the link of a reset mail. */
export interface ResetTokenState {
  token: string;
}

/** State of a record's view that is opened from a list. */
export interface PagerState<Id = number> {
  /** The ids of the records on the list, for the view's pager. */
  itemsPages?: readonly Id[];
}

/** `PagerState` with the data of the record that is already loaded. */
export interface ItemViewState<T, Id = number> extends PagerState<Id> {
  preData?: T;
}

/** State of a page about a record. */
export interface RecordState<T> {
  data: T;
}

/** Makes a list page show the back arrow instead of the menu button. */
export interface BackBtnState {
  backbtn: boolean;
}

/** Filters a list by client: the partner's id, or a domain. */
export interface ClientFilterState<Filter = number> {
  client?: Filter;
}

/** Filters the list of quotations by opportunity. */
export interface OpportunityState {
  opportunity: number;
}

/** Filters a list by a domain. The server sends some domains as texts. */
export interface DomainState<Condition = Domain> {
  domain: Condition;
}

/** Filters a list of invoices by order. */
export interface DocumentState {
  dataid: number;
  datamodel: string;
}

/** Filters the list of quotations by client, opportunity or a domain. */
export interface SaleFilterState extends ClientFilterState, Partial<OpportunityState> {
  product?: Domain;
}

/** Filters a list of payments by a domain. The server sends some domains as texts. */
export interface PaymentFilterState {
  product?: Domain | string;
}

/** Default values of the form for a new quotation. */
export interface QuotationAutoState {
  dataauto: Record<string, unknown>;
}

/** The tab that the account page opens with. */
export interface AccountTabState {
  tabs: 'trips';
}

/** Filters the list of reservations by customer: the partner's id. */
export interface MyReservationsState {
  myReservations: number | null;
}
