import { Many2onePair } from '../../../core/server/records';
import { RecordRow } from '../../../shared/records/record-rows';

/** A row with the name of another record. A tap calls `open` with its id. */
export const pairRow = (label: string, pair: Many2onePair | false, open?: (id: number) => void): RecordRow => ({
  label,
  value: pair && pair[1],
  tap: pair && open ? () => open(pair[0]) : undefined,
});
