import { Directive, signal } from '@angular/core';
import { ServerError, X2manyCommand } from '../../core/server/records';
import { BackOfficeEditPage } from '../../form/back-office-edit-page';
import { Values } from '../../form/form-values';
import { LineChanges, OrderLine } from './line-changes';

/** The form of an order and its lines, which are saved together. */
@Directive()
export abstract class OrderEditPage<Line extends OrderLine> extends BackOfficeEditPage {
  /** The unsaved changes of the lines, passed to the list of lines. */
  readonly order_lines = signal(new LineChanges<Line>());
  protected override readonly decisiveFields: readonly string[] = ['state', 'order_line'];
  /** Whether a save that the server hasn't refused has contained new lines. */
  private hasSentNewLines = false;

  override init(): void {
    this.order_lines.set(new LineChanges());
    this.hasSentNewLines = false;
    super.init();
  }

  override hasChanges(): boolean {
    const isStored = this.isBusy() || this.isSaved();
    return super.hasChanges() || (!isStored && this.order_lines().getCommands().length > 0);
  }

  /** A new line that was sent earlier may be in the order, even if the user has removed it from the form since. */
  protected override isAdding(): boolean {
    return super.isAdding() || this.hasSentNewLines;
  }

  /** The value for the field "order_line"; empty while no line has changed. `values` are the other changed fields. */
  protected abstract getLineCommands(values: Values): X2manyCommand[];

  protected override complete(values: Values): Values {
    const order_line = this.getLineCommands(values);
    this.hasSentNewLines ||= order_line.some(([code]) => code === 0);
    return { ...values, order_line: order_line.length ? order_line : undefined };
  }

  /** The server would refuse the whole order because of a single line that no longer exists. */
  protected override async refresh(): Promise<string[]> {
    const messages = await super.refresh();
    const lost = this.order_lines().keepOnly(this.data()!['order_line'] as number[]);
    if (!lost.length) return messages;
    const lines = lost.map(({ name }) => name).join(', ');
    return [...messages, this.translate.instant('CRM_ORDER_LINES_LOST', { lines })];
  }

  protected override async save(): Promise<unknown> {
    const { hasSentNewLines } = this;
    try {
      return await super.save();
    } catch (error) {
      if (!(Object(error) as ServerError).fullTrace) throw error;
      this.hasSentNewLines = hasSentNewLines;
      // The reason may be a deleted line, for example because the order is already placed.
      if (!this.order_lines().restoreDeleted()) throw error;
      throw `${this.loading.getReason(error)} ${this.translate.instant('CRM_ORDER_LINES_RESTORED')}`;
    }
  }
}
