import { PipeTransform } from '@angular/core';
import { Badge } from '../../../shared/records/record-rows';

/** A badge with the translated state of a record, in the colour of that state. */
export const stateBadge = (state: string | false, words: PipeTransform): Badge | undefined =>
  state ? { text: words.transform(state), style: `state_${state}`.replace(' ', '') } : undefined;
