import { computed, Directive, inject, viewChild } from '@angular/core';
import { Domain, X2manyCommand } from '../../core/server/records';
import { unlessRefused } from '../../core/server/server-error';
import { FormSection } from '../../form/form-field';
import { Values } from '../../form/form-values';
import { PartnerList } from '../../form/partner-list';
import { WholeList } from '../../form/whole-list';
import { LineChanges } from '../common/orders/line-changes';
import { OrderEditPage } from '../common/orders/order-edit-page';
import { CrmDataService } from '../common/server/crm-data-service';
import { PurchaseLine } from './purchase-line';
import { PurchaseOrderLineList } from './purchase-order-line-list';

const openStates = ['draft', 'sent', 'bid', 'confirmed'];

/** The server expects deletions (2) first, then new lines (0), then changes (1). */
const commandOrder = [2, 0, 1];

/** Base of the forms of requests for quotation and purchase orders. */
@Directive()
export abstract class PurchaseEditPage extends OrderEditPage<PurchaseLine> {
  protected readonly crm = inject(CrmDataService);
  private readonly lines = viewChild(PurchaseOrderLineList);
  /** The ids of the lines with an earlier date than the order. Read before each save with changed lines. */
  private earlyLines: number[] = [];

  protected readonly DATA_MODEL = 'purchase.order';
  protected override readonly decisiveFields = ['state', 'order_line', 'date_planned'];
  protected override readonly reportsFailedLists = true;
  protected readonly termField = 'property_supplier_payment_term_id';
  /** The partners that can be chosen as vendor. */
  protected abstract readonly providers: Domain;

  private readonly partnerIdsList = new PartnerList(() => this.providers);
  private readonly companyIdsList = new WholeList(() => this.search('res.company', [], { tz: false }));

  /** Whether the order is already placed. Most fields can't be changed any more, but the lines can. */
  private readonly isPurchaseOrder = computed(() => !!this.id && this.isLocked(this.data() ?? {}));
  /** Undefined if the order is locked. */
  protected readonly editableLines = computed(() =>
    this.data()?.['state'] === 'done' ? undefined : this.order_lines(),
  );
  private readonly allSections = computed((): FormSection[] => {
    const disabled = this.isPurchaseOrder();
    return [
      {
        fields: [
          {
            name: 'partner_id',
            label: 'PROJECT_GROUP_PARTNER',
            list: this.partnerIdsList,
            textField: 'display_name',
            confirm: true,
            required: true,
            disabled,
          },
          { name: 'partner_ref', label: 'CRM_PURCHASE_PROVIDER_REFERENCE' },
          { name: 'date_order', label: 'CRM_DATE_ORDER', type: 'datetime', asDay: true, disabled },
          {
            name: 'company_id',
            label: 'CRM_COMUN_COMPANY',
            list: this.companyIdsList,
            confirm: true,
            noMatch: 'CRM_PURCHASE_AGREEMENT',
            disabled,
          },
          {
            name: 'date_planned',
            label: 'CRM_DATE_PLANNED',
            type: 'datetime',
            asDay: true,
            note: 'CRM_PURCHASE_DATE_PLANNED_MSG',
            required: true,
            disabled,
          },
        ],
      },
    ];
  });

  get sections(): readonly FormSection[] {
    return this.allSections();
  }

  protected isLocked({ state }: Values): boolean {
    return !openStates.includes(String(state));
  }

  override hasChanges(): boolean {
    return super.hasChanges() || !!this.lines()?.hasChanges();
  }

  protected override async finish(): Promise<boolean> {
    if (this.lines()?.hasChanges() && !(await this.whileSaving(() => this.lines()!.finish()))) return false;
    return super.finish();
  }

  protected override async refresh(): Promise<string[]> {
    const messages = await super.refresh();
    if (!this.editableLines() && this.order_lines().getCommands().length) {
      this.order_lines.set(new LineChanges());
      messages.push(this.translate.instant('CRM_ORDER_LINES_LOCKED'));
    }
    // An error would hide the messages.
    if (!messages.length) this.earlyLines = await this.getEarlyLines();
    return messages;
  }

  /**
   * Gives the order's date to each new line, to earlier lines and, if the user has changed it, to all lines: with any
   * change of a line, the server sets the order's date to the earliest one of its lines.
   */
  protected getLineCommands(values: Values): X2manyCommand[] {
    const { date_planned, order_line } = this.data()!;
    const isMoved = !!this.id && 'date_planned' in values;
    const dated = isMoved ? (order_line as number[]) : this.earlyLines;
    const changes = this.order_lines().getCommands();
    const changed = new Set(changes.map(([, id]) => id));
    const deleted = new Set(changes.filter(([code]) => code === 2).map(([, id]) => id));
    const others = dated.filter((id) => !changed.has(id));
    return [...changes, ...others.map((id): X2manyCommand => [1, id, {}])]
      .filter(([code, id]) => code !== 1 || !deleted.has(id))
      .sort(([a], [b]) => commandOrder.indexOf(a) - commandOrder.indexOf(b))
      .map(([code, id, line]) => {
        const isDated = code === 0 || (code === 1 && dated.includes(id as number));
        return [code, id, isDated ? { ...(line as Values), date_planned } : line];
      });
  }

  private async getEarlyLines(): Promise<number[]> {
    const { date_planned, order_line } = this.data()!;
    if (!this.order_lines().getCommands().length) return [];
    const lines = await unlessRefused(this.crm.getPurchaseProductData<PurchaseLine>(order_line as number[]), []);
    return lines.filter((line) => line.date_planned! < (date_planned as string)).map(({ id }) => id);
  }
}
