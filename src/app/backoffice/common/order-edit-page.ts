import { Directive, signal } from '@angular/core';
import { X2manyCommand } from '../../core/server/records';
import { BackOfficeEditPage } from '../../form/back-office-edit-page';
import { Values } from '../../form/form-values';
import { LineChanges, OrderLine } from './line-changes';

/** The form of an order and its lines, which are saved together. */
@Directive()
export abstract class OrderEditPage<Line extends OrderLine> extends BackOfficeEditPage {
  /** The unsaved changes of the lines, passed to the list of lines. */
  readonly order_lines = signal(new LineChanges<Line>());

  override init(): void {
    this.order_lines.set(new LineChanges());
    super.init();
  }

  override hasChanges(): boolean {
    const isStored = this.isBusy() || this.isSaved();
    return super.hasChanges() || (!isStored && this.order_lines().getCommands().length > 0);
  }

  protected override isAdding(): boolean {
    const commands = this.order_lines().getCommands();
    return super.isAdding() || commands.some(([code]) => code === 0);
  }

  /** The value for the field "order_line"; empty while no line has changed. */
  protected abstract getLineCommands(): X2manyCommand[];

  protected override complete(values: Values): Values {
    const order_line = this.getLineCommands();
    return { ...values, order_line: order_line.length ? order_line : undefined };
  }
}
