import { Domain, PositionRecord } from '../server/records';

/** A conversation, as the server describes it to one of its members. */
export interface ChannelInfo {
  id: number;
  uuid: string;
  name: string;
  channel_type: 'chat' | 'channel';
  /** The other person of a direct chat; empty for channels. */
  direct_partner: { id: number; name: string; im_status?: string }[] | false;
  message_unread_counter: number;
}

/** What the conversation page is opened with. */
export interface DirectChatState {
  data: ChannelInfo;
  /** Where the conversation was started from. */
  backUrl?: string;
  /** A first message to post, in HTML. */
  firstMsg?: string | null;
}

/** What the login page is opened with by a page that needs somebody signed in. */
export interface RecoveryState {
  recoveryPosition?: PositionRecord;
}

/** What the page for a new password is opened with by the link of a reset mail. */
export interface ResetTokenState {
  token: string;
}

/** What the view of a record is opened with from a list. */
export interface PagerState {
  /** The ids of the records on the list, for the view's pager. */
  itemsPages?: readonly number[];
}

/** The same, with what the list has read of the record already. */
export interface ItemViewState<T> extends PagerState {
  preData?: T;
}

/** What a page about a record is opened with. */
export interface RecordState<T> {
  data: T;
}

/** Asks a list page for the back arrow in place of the menu button. */
export interface BackBtnState {
  backbtn: boolean;
}

/** Asks a list for what belongs to one client: by the partner's id, or as a domain. */
export interface ClientFilterState<Filter = number> {
  client?: Filter;
}

/** Asks the list of quotations for those of one opportunity. */
export interface OpportunityState {
  opportunity: number;
}

/** Asks a list for what a domain selects; the server names some as texts. */
export interface DomainState<Condition = Domain> {
  domain: Condition;
}

/** Asks a list of invoices for those of one order. */
export interface DocumentState {
  dataid: number;
  datamodel: string;
}

/** Asks the list of quotations for the orders that a domain selects. */
export interface SaleFilterState extends ClientFilterState, Partial<OpportunityState> {
  product?: Domain;
}

/** Asks a list of payments for those that a domain selects; the server names some as texts. */
export interface PaymentFilterState {
  product?: Domain | string;
}

/** What the form for a new quotation is filled with. */
export interface QuotationAutoState {
  dataauto: Record<string, unknown>;
}

/** The tab in which my account opens. */
export interface AccountTabState {
  tabs: 'trips';
}

/** Asks the list of reservations for those of one customer, by the partner's id. */
export interface MyReservationsState {
  myReservations: number | null;
}
