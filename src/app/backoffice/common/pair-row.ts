import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/record-rows';

/** Names another record, which a tap may open. */
export const pairRow = (label: string, pair: Many2onePair | false, open?: (id: number) => void): RecordRow => ({
  label,
  value: pair && pair[1],
  tap: pair && open ? () => open(pair[0]) : undefined,
});
