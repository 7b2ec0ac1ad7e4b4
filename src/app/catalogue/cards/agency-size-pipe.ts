/*
 * Maps the size codes to label keys for `CodeLabelPipe`: `2_5` belongs to
 * `PELARIN_AGENCIES_SIZE_2_5`.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../../shared/texts/code-label-pipe';

@Pipe({ name: 'agencySize' })
export class AgencySizePipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map(
    ['1', '2_5', '6_20', '21_plus'].map((size) => [size, `PELARIN_AGENCIES_SIZE_${size}`]),
  );
}
