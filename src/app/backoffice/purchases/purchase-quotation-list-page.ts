/*
 * Supplies the shared purchase list with the fields, the view route and the conditions for
 * requests for quotation. A domain in the navigation state replaces the default conditions
 * completely.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DomainState } from '../../core/navigation/navigation-states';
import { Domain } from '../../core/server/records';
import { BackOfficeList } from '../common/list/back-office-list';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { parseDomainText } from '../common/server/parse-domain-text';
import { PurchaseDocumentListPage } from './purchase-document-list-page';

/** Requests for quotation, or all purchases for one sale. */
@Component({
  selector: 'app-quotation-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class PurchaseQuotationListPage extends PurchaseDocumentListPage<DomainState<string | Domain>> {
  readonly title = 'PURCHASES_DASHBOARD_QUOTATIONS_TITLE';
  protected readonly fields = OdooFieldLists.PURCHASE_QUOTATION_LIST_FIELDS;
  protected readonly viewRoute = '/app/purchases/quotation-view';

  protected domain(): Domain {
    const { domain } = this.state ?? {};
    // The state may hold a domain as text or as an array, hence the parsing. An empty array is
    // truthy, so it counts as given and the four default states aren't applied.
    return domain ? parseDomainText(domain) : [['state', 'in', ['draft', 'sent', 'cancel', 'confirmed']]];
  }
}
