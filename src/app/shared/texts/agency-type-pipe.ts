/*
 * Gives the codes `agent` and `agency` their translation keys; lookup and fallback come from the
 * base class.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from './code-label-pipe';

@Pipe({ name: 'agencyType' })
export class AgencyTypePipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['agent', 'PELARIN_AGENCIES_TYPE_agent'],
    ['agency', 'PELARIN_AGENCIES_TYPE_agency'],
  ]);
}
