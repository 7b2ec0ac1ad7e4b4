import { computed, Directive, inject } from '@angular/core';
import { environment } from '../../../environments/environment';
import { fields } from '../../core/server/field-list';
import { unlessRefused } from '../../core/server/server-error';
import { BackOfficeEditPage } from '../../form/back-office-edit-page';
import { FormField, FormSection } from '../../form/form-field';
import { toIds, Values } from '../../form/form-values';
import { PagedList } from '../../form/paged-list';
import { PartnerList } from '../../form/partner-list';
import { WholeList } from '../../form/whole-list';
import { CrmDataService } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';

/** The journal entry of a posted payment keeps these values, so they can't be changed any more. */
const entryFields = fields(`
  partner_id journal_id amount payment_date communication advance_ok advance_account_id
`);

/** Payment transactions to choose from. Their name is the reference. */
class TransactionList extends PagedList {
  protected override readonly searchFields = ['reference'];

  constructor() {
    super('payment.transaction', [], ['id', 'display_name']);
  }
}

/** Base of the payment forms for customers and vendors. */
@Directive()
export abstract class PaymentEditPage extends BackOfficeEditPage {
  protected readonly crm = inject(CrmDataService);

  readonly title = this.id ? 'SALES_DASHBOARD_PAYMENT_EDIT' : 'SALES_DASHBOARD_PAYMENT_CREATE';
  protected readonly DATA_MODEL = 'account.payment';
  protected readonly DATA_FIELDS = [...OdooFieldLists.PAYMENT_EDIT_FIELDS, 'state', 'invoice_ids'];
  protected override readonly decisiveFields = ['state'];
  protected override readonly reportsFailedLists = true;

  protected abstract readonly shownFields: FormField[];
  private readonly hasEntry = computed(() => !!this.id && this.data()?.['state'] !== 'draft');
  private readonly allSections = computed((): FormSection[] => {
    const lock = (field: FormField) =>
      entryFields.includes(field.name) ? { ...field, disabled: true, required: false } : field;
    return [{ fields: this.hasEntry() ? this.shownFields.map(lock) : this.shownFields }];
  });

  get sections(): readonly FormSection[] {
    return this.allSections();
  }

  /** The field for the customer or vendor. `kind` is the name of the server's flag for these partners. */
  protected getPartnerField(label: string, kind: 'customer' | 'supplier'): FormField {
    const list = new PartnerList([[kind, '=', true]]);
    return { name: 'partner_id', label, list, textField: 'display_name', confirm: true, required: true };
  }

  /** The fields that all payments share. `isProposed` selects the initial journal. */
  protected getCommonFields(isProposed?: () => boolean): FormField[] {
    const journals = [
      ['at_least_one_outbound', '=', true],
      ['type', 'in', ['bank', 'cash']],
    ];
    return [
      {
        name: 'journal_id',
        label: 'CRM_JOURNAL_PAYMENT',
        list: new WholeList(() => this.search('account.journal', journals), isProposed),
        confirm: true,
        required: true,
      },
      { name: 'amount', label: 'CRM_AMOUNT_TO_PAY', type: 'number', money: true, required: true },
      { name: 'payment_date', label: 'CRM_DATE_PAYMENT', type: 'date', required: true },
      { name: 'communication', label: 'CRM_PAYMENT_CONCEPT' },
      { name: 'advance_ok', label: 'CRM_REGISTER_ADVANCES', type: 'toggle' },
      {
        name: 'advance_account_id',
        label: 'CRM_SALE_ORDENLINE_ACCOUNT',
        list: new WholeList(() => this.search('account.account', [['reconcile', '=', true]])),
        confirm: true,
        required: true,
        isHidden: () => !this.data()?.['advance_ok'],
      },
      {
        name: 'payment_transaction_id',
        label: 'CRM_PAYMENT_TRANSACTION',
        list: new TransactionList(),
        textField: 'display_name',
        confirm: true,
      },
      { name: 'observation', label: 'CRM_SALE_ORDENLINE_DESC', type: 'area' },
    ];
  }

  protected override complete(values: Values): Values {
    // The method of an existing payment, such as a cheque, stays as it is unless the journal changes.
    if (this.id && !('journal_id' in values)) return values;
    return {
      ...values,
      journal_type: environment.paymentJournals[values['journal_id'] as number] ?? false,
      payment_method_code: 'manual',
      payment_method_id: environment.paymentMethod,
    };
  }

  protected override async create(values: Values): Promise<unknown> {
    return super.create(await this.addCurrency(values));
  }

  protected override async update(values: Values): Promise<unknown> {
    return super.update(await this.addCurrency(values));
  }

  /** Whether the amount is in the currency of an invoice. */
  protected isForInvoice(): boolean {
    return ((this.data()!['invoice_ids'] || []) as unknown[]).length > 0;
  }

  /** Adds the currency of a new journal, which the server doesn't enter by itself. */
  private async addCurrency(values: Values): Promise<Values> {
    const journal = this.shownFields.find(({ name }) => name === 'journal_id')!;
    if (!(journal.name in values) || this.isForInvoice()) return values;
    const proposed = await unlessRefused(this.ask(journal, [journal.name, 'currency_id']));
    const currency_id = toIds(proposed?.['currency_id']);
    return currency_id ? { ...values, currency_id } : values;
  }
}
