import { PipeTransform } from '@angular/core';
import { Badge } from '../../shared/record-rows';

/** The state of a record, in words and in the colour of its code. */
export const stateBadge = (state: string | false, words: PipeTransform): Badge | undefined =>
  state ? { text: words.transform(state), style: `state_${state}`.replace(' ', '') } : undefined;
