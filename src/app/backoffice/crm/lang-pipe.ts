import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../../shared/texts/code-label-pipe';

/** The language for messages to a client. */
@Pipe({ name: 'lang' })
export class LangPipe extends CodeLabelPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['es_ES', 'CONFIG_LABEL_ES'],
    ['en_US', 'CONFIG_LABEL_EN'],
  ]);
}
