/*
 * Edits a quotation or an order, and creates new quotations. The presence of an id decides most of
 * the paths: a new record starts from an opportunity or from default values and is overlaid with
 * firstValues, while an existing one also looks up the client's addresses when the client is read.
 * The form's sections depend on the state of the loaded data. The lines are kept by the child
 * list, whose tracker turns them into commands for saving.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { environment } from '../../../environments/environment';
import { QuotationAutoState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { fields } from '../../core/server/field-list';
import { OdooUtils } from '../../core/server/odoo-utils';
import { X2manyCommand } from '../../core/server/records';
import { unlessRefused } from '../../core/server/server-error';
import { EditForm } from '../../form/edit-form';
import { FormSection } from '../../form/form-field';
import { fillWith, Values } from '../../form/form-values';
import { PartnerList } from '../../form/partner-list';
import { WholeList } from '../../form/whole-list';
import { OrderEditPage } from '../common/orders/order-edit-page';
import { CrmDataService } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { SaleOrderLine } from './sale-order-line';
import { SaleOrderLineList } from './sale-order-line-list';

/** Initial values of every new quotation. They override the server's proposals. */
const firstValues: Values = {
  ...fillWith(
    false,
    fields(`
      cancelated_order_id carrier_id client_order_ref fiscal_position_id incoterm message_follower_ids message_ids note
      origin project_id quote_viewed vendor_sale_id
    `),
  ),
  // The server enters the client's addresses only if it receives none.
  partner_invoice_id: undefined,
  partner_shipping_id: undefined,
  options: [],
  tag_ids: [],
  require_payment: 0,
  website_description: '<p><br></p>',
  pricelist_id: environment.newSale.pricelist_id,
};

@Component({
  selector: 'app-quotation-edit',
  imports: [EditForm, SaleOrderLineList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-edit-form [form]="this">
      @if (data(); as order) {
        <crm-product-list [data]="order" [order_lines]="order_lines()" />
      }
    </app-edit-form>
  `,
})
export class SaleQuotationEditPage extends OrderEditPage<SaleOrderLine> {
  private readonly crm = inject(CrmDataService);
  /** Initial values from the opportunity for which the quotation is created. */
  private readonly dataauto = injectOpeningState<QuotationAutoState>()?.dataauto;

  /**
   * Evaluated once when the page is created, so the title doesn't change if a new quotation is
   * saved later.
   */
  readonly title = this.id ? 'SALES_DASHBOARD_QUOTATION_EDIT' : 'SALES_DASHBOARD_QUOTATION_CREATE';
  protected readonly DATA_MODEL = 'sale.order';
  protected readonly DATA_FIELDS = OdooFieldLists.SALE_ORDER_EDIT_FIELDS;
  protected override readonly decisiveFields = ['state', 'order_line', 'confirmation_date'];
  protected override readonly reportsFailedLists = true;
  protected readonly termField = 'property_payment_term_id';

  private readonly partnerIdsList = new PartnerList([['customer', '=', true]]);
  private readonly pricelistIdsList = new WholeList(() => this.search('product.pricelist', []));

  /**
   * False while nothing is loaded or the state is empty. Otherwise 'draft', 'sent' and 'cancel'
   * give false, and 'sale' or 'done' gives true.
   */
  private readonly isSaleOrder = computed(() => {
    const state = this.data()?.['state'];
    return !!state && !['draft', 'sent', 'cancel'].includes(String(state));
  });
  /**
   * Depends only on the boolean above, so the sections are rebuilt when it flips and not on every
   * change of the data. Moving from 'draft' to 'sent' keeps the same section objects. A sold order
   * locks the client and shows its confirmation day in place of the order date.
   */
  private readonly allSections = computed((): FormSection[] => {
    const isSold = this.isSaleOrder();
    return [
      {
        fields: [
          {
            name: 'partner_id',
            label: 'CRM_COMUN_CLIENT',
            list: this.partnerIdsList,
            textField: 'display_name',
            confirm: true,
            required: true,
            disabled: isSold,
          },
          isSold
            ? {
                name: 'confirmation_date',
                label: 'CRM_CONFIRMATION_DATE',
                type: 'datetime',
                asDay: true,
                disabled: true,
              }
            : { name: 'date_order', label: 'CRM_DATE_ORDER', type: 'datetime', asDay: true },
          { name: 'pricelist_id', label: 'CRM_QUOTATIONS_PRICELIST', list: this.pricelistIdsList, confirm: true },
        ],
      },
    ];
  });

  get sections(): readonly FormSection[] {
    return this.allSections();
  }

  protected async getDefault(): Promise<Values> {
    // Without an opportunity, the defaults come from the data service.
    if (!this.dataauto) return this.crm.getDefaultEditQuotation();
    // The empty list comes after the spread, so a quotation from an opportunity starts without
    // lines even if the passed values contain some.
    return { ...OdooUtils.objectRemoveFalse(this.dataauto), order_line: [] };
  }

  protected getLineCommands(): X2manyCommand[] {
    return this.order_lines().getCommands();
  }

  protected override async readPartner(client: number): Promise<Values> {
    // For a new quotation, the server enters the addresses.
    const addresses = this.id ? this.getAddresses(client) : undefined;
    // Both requests run at the same time. Promise.all accepts the undefined of a new quotation as
    // it is.
    const [values, found] = await Promise.all([super.readPartner(client), addresses]);
    // The addresses win over the partner's values, and spreading undefined adds nothing.
    return { ...values, ...found };
  }

  private async getAddresses(client: number): Promise<Values | undefined> {
    // The inner list holds the ids of the partners, here just one. The second names the kinds of
    // address, which become the keys of the answer.
    const request = this.odoo.call<Values>('res.partner', 'address_get', [[client], ['delivery', 'invoice']]);
    const found = await unlessRefused(request);
    // An empty result is passed on as it is, so the values from readPartner remain unchanged.
    return found && { partner_invoice_id: found['invoice'], partner_shipping_id: found['delivery'] };
  }

  protected override complete(values: Values): Values {
    // With an id the spread receives false and adds nothing. For a new quotation firstValues comes
    // last, and its undefined entries overwrite too: a proposed partner_invoice_id of 12 becomes
    // undefined. The merge must precede super.complete, which then works on the final values.
    return super.complete({ ...values, ...(!this.id && firstValues) });
  }
}
