/*
 * Supplies the label keys and the fallback with which the inherited pipe names a trip filter.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../shared/texts/code-label-pipe';

/** The labels of the trip filters. */
@Pipe({ name: 'procedureStatus' })
export class ProcedureStatusPipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['all', 'PROCEDURES_STATE_ALL'],
    ['sent', 'PROCEDURES_STATE_SENT'],
    ['sale', 'PROCEDURES_STATE_SALE'],
    ['cancel', 'PROCEDURES_STATE_CANCEL'],
  ]);

  /**
   * Hands the value back unchanged: 'draft' stays 'draft'.
   */
  protected override getOther(value: unknown): unknown {
    return value;
  }
}
