import { RecordGone } from '../../core/dialogs/user-text';
import { OdooService } from '../../core/server/odoo-service';
import { RecordId } from '../../core/server/record-id';
import { isAnswered, isRefusal, unlessRefused } from '../../core/server/server-error';

interface FoundMeeting {
  id: RecordId;
  /** The original time of a day of a recurrent meeting that was changed. */
  recurrent_id_date: string | false;
}

/**
 * Returns the current id of a meeting. A changed day of a recurrent meeting becomes a meeting of its own with a new id,
 * but the old id still returns the unchanged day, even after the day was deleted. Rejects if it was deleted. Returns the
 * old id if the server refuses the search.
 */
export async function findMeeting(odoo: OdooService, id: RecordId): Promise<RecordId> {
  const [meeting, time] = String(id).split('-');
  if (!time) return id;
  const find = (field: string) => {
    const search = { domain: [[field, '=', Number(meeting)]], fields: ['recurrent_id_date'] };
    return odoo.callList<FoundMeeting>('calendar.event', 'search_read', [], search);
  };
  // The id of a recurrent meeting finds its days that were neither changed nor deleted.
  const found = await unlessRefused(Promise.all([find('id'), find('recurrent_id')]));
  if (!found) return id;
  const [days, changedDays] = found;
  if (days.some((day) => day.id === id)) return id;
  const start = time.replace(/(....)(..)(..)(..)(..)(..)/, '$1-$2-$3 $4:$5:$6');
  const changed = changedDays.find(({ recurrent_id_date }) => recurrent_id_date === start);
  return changed?.id ?? Promise.reject(new RecordGone());
}

/**
 * Rejects with the reason why a meeting could not be read: `error`, unless the meeting was deleted. Some versions of the
 * server crash when a deleted meeting is read.
 */
export async function rejectMeeting(odoo: OdooService, id: RecordId, error: unknown): Promise<never> {
  const isCrash = isAnswered(error) && !isRefusal(error);
  const isGone = isCrash && (await isDeleted(odoo, id).catch(() => false));
  throw isGone ? new RecordGone() : error;
}

async function isDeleted(odoo: OdooService, id: RecordId): Promise<boolean> {
  const isAny = ['active', 'in', [true, false]];
  const search = { domain: [['id', '=', parseInt(String(id), 10)], isAny], fields: ['name'] };
  return !(await odoo.callList('calendar.event', 'search_read', [], search)).length;
}
