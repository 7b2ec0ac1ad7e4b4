/*
 * Turns the fields of a CRM record into row descriptions that a concrete view page puts into its
 * own list of rows. The mail and phone helpers take a single value, so they don't depend on the
 * type of the page's record, while the sales rows need a full `CrmRecord`. Taps on an address or
 * number go through the link service.
 */
import { Directive, inject } from '@angular/core';
import { LinkService } from '../../core/device/link-service';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { CrmDataService, LeadTag } from '../common/server/crm-data-service';
import { BackOfficeViewPage, ViewedRecord } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { CrmViewRatingPipe } from '../common/view/status-pipes';

/** The common fields of leads and opportunities, which share the model "crm.lead". */
export interface CrmRecord extends ViewedRecord {
  name: string;
  partner_id: Many2onePair | false;
  email_from: string | false;
  phone: string | false;
  user_id: Many2onePair | false;
  team_id: Many2onePair | false;
  priority: string | false;
  description: string | false;
  tag_ids: number[];
  /**
   * Absent until the tags have loaded, so readers must cope with `undefined`.
   */
  ids?: { tags: LeadTag[] };
}

/** The rows that the views of leads, opportunities and clients share. */
@Directive()
export abstract class CrmViewPage<T extends ViewedRecord> extends BackOfficeViewPage<T> {
  protected readonly crm = inject(CrmDataService);
  protected readonly links = inject(LinkService);
  private readonly rating = new CrmViewRatingPipe();

  protected mailRow(address: string | false): RecordRow {
    return { label: 'CRM_COMUN_EMAIL', value: address, tap: () => this.links.openLink_Mail(address) };
  }

  protected phoneRow(label: string, number: string | false): RecordRow {
    return { label, value: number, tap: () => this.links.openLink_Phone(number) };
  }

  /** Salesperson, team, rating, tags and notes of a lead or an opportunity. */
  protected salesRows({ user_id, team_id, priority, tag_ids, ids, description }: CrmRecord): RecordRow[] {
    // Before the tags load, `tagsRow` gets only their number: `tag_ids` of [4, 7] without `ids`
    // gives `undefined` and 2. Once `ids` is there, it gets the tags and 0.
    return [
      this.userRow(user_id),
      pairRow('CRM_SALETEAM', team_id),
      { label: 'CRM_COMUN_RATING', value: String(this.rating.transform(priority)), missing: '' },
      this.tagsRow(ids?.tags, ids ? 0 : tag_ids?.length),
      { label: 'CRM_COMUN_INTERNAL_NOTES', html: description },
    ];
  }
}
