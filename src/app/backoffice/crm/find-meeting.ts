import { OdooService } from '../../core/server/odoo-service';
import { RecordId } from '../../core/server/record-id';

interface FoundMeeting {
  id: RecordId;
  /** The original time of a day of a recurrent meeting that was changed. */
  recurrent_id_date: string | false;
}

/**
 * Returns the current id of a meeting. A changed day of a recurrent meeting becomes a meeting of its own with a new id,
 * but the old id still returns the unchanged day, even after the day was deleted. Rejects if it was deleted.
 */
export async function findMeeting(odoo: OdooService, id: RecordId): Promise<RecordId> {
  const [meeting, time] = String(id).split('-');
  if (!time) return id;
  const find = (field: string) => {
    const search = { domain: [[field, '=', Number(meeting)]], fields: ['recurrent_id_date'] };
    return odoo.callList<FoundMeeting>('calendar.event', 'search_read', [], search);
  };
  // The id of a recurrent meeting finds its days that were neither changed nor deleted.
  const [days, changedDays] = await Promise.all([find('id'), find('recurrent_id')]);
  if (days.some((day) => day.id === id)) return id;
  const start = time.replace(/(....)(..)(..)(..)(..)(..)/, '$1-$2-$3 $4:$5:$6');
  const changed = changedDays.find(({ recurrent_id_date }) => recurrent_id_date === start);
  return changed?.id ?? Promise.reject('COMUN_LOADING_DATA_CLEAR');
}
