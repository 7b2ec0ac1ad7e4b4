/*
 * Turns the state and rating codes of records into translated words. A pipe here supplies only
 * `labels`, a map from code to translation key, while `CodeLabelPipe` provides the `transform`
 * that uses it. `getOther` decides what appears for a value without a label: the state pipes
 * return it unchanged, the rating pipe returns an empty text. The same code can have a different
 * key in each map, so the pipe must fit the kind of record.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../../../shared/texts/code-label-pipe';

/** Translates the state of a record. Other values stay unchanged: `false` is the group of records without a state. */
export abstract class StatusPipe extends CodeLabelPipe {
  /**
   * The return type is `unknown` because the value keeps its type: `false` stays a boolean, and an
   * unlisted code such as 'to_approve' appears as it is.
   */
  protected override getOther(value: unknown): unknown {
    return value;
  }
}

@Pipe({ name: 'salesStatus' })
export class SalesStatusPipe extends StatusPipe implements PipeTransform {
  /**
   * 'done' has its own key here and reads "Block" in English, whereas the purchase pipe shows
   * "Done" for the same code.
   */
  protected readonly labels = new Map([
    ['draft', 'CRM_SALE_STATUS_QUOTE'],
    ['sent', 'CRM_SALE_STATUS_QUOTE_SENT'],
    ['sale', 'CRM_SALE_STATUS_SALE_ORDER'],
    ['done', 'CRM_SALE_STATUS_DONE'],
    ['cancel', 'CRM_SALE_STATUS_CANCELED'],
    ['offer', 'CRM_SALE_STATUS_OFFER'],
    ['offer_confirm', 'CRM_SALE_STATUS_OFFER_CONFIRM'],
  ]);
}

@Pipe({ name: 'purchasesStatus' })
export class PurchasesStatusPipe extends StatusPipe implements PipeTransform {
  /**
   * The code 'to approve' is written with a space and has to match exactly; with an underscore it
   * would appear untranslated.
   */
  protected readonly labels = new Map([
    ['draft', 'CRM_PURCHASE_QUOTATIONS_STATUS_DRAFT'],
    ['sent', 'CRM_PURCHASE_QUOTATIONS_STATUS_SENT'],
    ['to approve', 'CRM_PURCHASE_QUOTATIONS_STATUS_TOAPPROVE'],
    ['purchase', 'CRM_PURCHASE_QUOTATIONS_STATUS_PURCHASE'],
    ['done', 'CRM_PURCHASE_QUOTATIONS_STATUS_DONE'],
    ['cancel', 'CRM_PURCHASE_QUOTATIONS_STATUS_CANCEL'],
  ]);
}

@Pipe({ name: 'paymentStatus' })
export class PaymentStatusPipe extends StatusPipe implements PipeTransform {
  /**
   * 'draft' and 'posted' also occur in `EntriesStatusPipe`, with other keys.
   */
  protected readonly labels = new Map([
    ['draft', 'CRM_PAYMENT_STATUS_DRAFT'],
    ['posted', 'CRM_PAYMENT_STATUS_POSTED'],
    ['sent', 'CRM_PAYMENT_STATUS_SENT'],
    ['reconciled', 'CRM_PAYMENT_STATUS_RECONCILED'],
  ]);
}

@Pipe({ name: 'paymentTransactionStatus' })
export class PaymentTransactionStatusPipe extends StatusPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['draft', 'CRM_PAYMENT_TRANSACTION_STATUS_DRAFT'],
    ['pending', 'CRM_PAYMENT_TRANSACTION_STATUS_PENDING'],
    ['authorized', 'CRM_PAYMENT_TRANSACTION_STATUS_AUTHORIZED'],
    ['done', 'CRM_PAYMENT_TRANSACTION_STATUS_DONE'],
    ['error', 'CRM_PAYMENT_TRANSACTION_STATUS_ERROR'],
    ['cancel', 'CRM_PAYMENT_TRANSACTION_STATUS_CANCEL'],
  ]);
}

@Pipe({ name: 'entriesStatus' })
export class EntriesStatusPipe extends StatusPipe implements PipeTransform {
  /**
   * A code besides these two, for example 'cancel', would appear unchanged.
   */
  protected readonly labels = new Map([
    ['draft', 'CRM_JOURNALENTRIES_STATUS_NOT_ACCOUNTED'],
    ['posted', 'CRM_JOURNALENTRIES_STATUS_ACCOUNTED'],
  ]);
}

@Pipe({ name: 'salesReservationStatus' })
export class SalesReservationStatusPipe extends StatusPipe implements PipeTransform {
  /**
   * 'pre-reserved' keeps its hyphen, although the translation key has none.
   */
  protected readonly labels = new Map([
    ['draft', 'CRM_RESERVATION_STATUS_DRAFT'],
    ['pre-reserved', 'CRM_RESERVATION_STATUS_PRERESERVED'],
    ['coordinated', 'CRM_RESERVATION_STATUS_COORDINATED'],
    ['confirmed', 'CRM_RESERVATION_STATUS_CONFIRMED'],
    ['cancel', 'CRM_RESERVATION_STATUS_CANCEL'],
  ]);
}

/** The priority of a lead or an opportunity. */
@Pipe({ name: 'crmViewRating' })
export class CrmViewRatingPipe extends CodeLabelPipe implements PipeTransform {
  /**
   * Builds the four entries from the digit itself: '2' gives 'CRM_COMUN_RATING_2'.
   */
  protected readonly labels = new Map(['0', '1', '2', '3'].map((rating) => [rating, `CRM_COMUN_RATING_${rating}`]));

  /**
   * A record without a rating has `false`, which would otherwise appear as a word on the screen.
   */
  protected override getOther(): string {
    return '';
  }
}
