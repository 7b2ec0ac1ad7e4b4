import { OdooService } from '../../core/server/odoo-service';
import { RecordId } from '../../core/server/record-id';

/** A day of a recurrent meeting that was changed, with its original time. */
interface ChangedDay {
  id: RecordId;
  recurrent_id_date: string;
}

/**
 * Returns the current id of a meeting. A changed day of a recurrent meeting becomes a meeting of its own with a new id,
 * but the old id still returns the unchanged day.
 */
export async function findMeeting(odoo: OdooService, id: RecordId): Promise<RecordId> {
  const [meeting, time] = String(id).split('-');
  if (!time) return id;
  const start = time.replace(/(....)(..)(..)(..)(..)(..)/, '$1-$2-$3 $4:$5:$6');
  const changedDays = { domain: [['recurrent_id', '=', Number(meeting)]], fields: ['recurrent_id_date'] };
  const days = await odoo.callList<ChangedDay>('calendar.event', 'search_read', [], changedDays);
  return days.find(({ recurrent_id_date }) => recurrent_id_date === start)?.id ?? id;
}
