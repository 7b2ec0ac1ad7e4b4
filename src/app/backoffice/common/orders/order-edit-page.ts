import { Directive, signal } from '@angular/core';
import { UserText } from '../../../core/dialogs/user-text';
import { X2manyCommand } from '../../../core/server/records';
import { isRolledBack, unlessRefused } from '../../../core/server/server-error';
import { BackOfficeEditPage } from '../../../form/back-office-edit-page';
import { toIds, Values } from '../../../form/form-values';
import { LineChanges, OrderLine } from './line-changes';

/** The form of an order and its lines, which are saved together. */
@Directive()
export abstract class OrderEditPage<Line extends OrderLine> extends BackOfficeEditPage {
  /** The unsaved changes of the lines, passed to the list of lines. */
  readonly order_lines = signal(new LineChanges<Line>());
  protected override readonly decisiveFields: readonly string[] = ['state', 'order_line'];
  /** The field with a partner's payment term for orders of this kind. */
  protected abstract readonly termField: string;
  /** What belongs to a newly chosen client or vendor. The server doesn't enter it by itself. */
  private partnerValues: Values = {};
  /** The saved lines stay visible while the page closes. */
  private areLinesSaved = false;

  override hasChanges(): boolean {
    return super.hasChanges() || (!this.areLinesSaved && this.order_lines().getCommands().length > 0);
  }

  /** The value for the field "order_line"; empty while no line has changed. `values` are the other changed fields. */
  protected abstract getLineCommands(values: Values): X2manyCommand[];

  protected override complete(values: Values): Values {
    const order_line = this.getLineCommands(values);
    return { ...values, ...this.partnerValues, order_line: order_line.length ? order_line : undefined };
  }

  protected override async finish(): Promise<boolean> {
    const partner = toIds(this.data()!['partner_id']) as number;
    const isStored = !!this.id && partner === toIds(this.data_old['partner_id']);
    const values = !partner || isStored ? {} : await this.whileSaving(() => this.readPartner(partner));
    this.partnerValues = values ?? {};
    return !!values;
  }

  /** Reads the values of the order that belong to a partner, as far as the server allows it. */
  protected async readPartner(partner: number): Promise<Values> {
    const read = this.odoo.read<Values>('res.partner', [partner], [this.termField]);
    const found = await unlessRefused(read);
    return found ? { payment_term_id: toIds(found[0]?.[this.termField]) } : {};
  }

  /** The server would refuse the whole order because of a single line that no longer exists. */
  protected override async refresh(): Promise<string[]> {
    const messages = await super.refresh();
    const lost = this.order_lines().keepOnly(this.data()!['order_line'] as number[]);
    if (!lost.length) return messages;
    const lines = lost.map(({ name }) => name).join(', ');
    return [...messages, this.translate.instant('CRM_ORDER_LINES_LOST', { lines })];
  }

  /** New lines, like new orders, must not be added twice. */
  protected override update(values: Values): Promise<unknown> {
    const order_line = (values['order_line'] ?? []) as X2manyCommand[];
    const isAdding = order_line.some(([code]) => code === 0);
    return isAdding ? this.attempts.run(() => super.update(values)) : super.update(values);
  }

  protected override async save(): Promise<unknown> {
    try {
      const isAccepted = await super.save();
      this.areLinesSaved = !!isAccepted;
      return isAccepted;
    } catch (error) {
      // The reason may be a deleted line, for example because the order is already placed.
      if (!isRolledBack(error) || !this.order_lines().restoreDeleted()) throw error;
      throw new UserText(`${this.loading.getReason(error)} ${this.translate.instant('CRM_ORDER_LINES_RESTORED')}`);
    }
  }
}
