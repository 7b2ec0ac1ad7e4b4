import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { dayjs } from '../../core/language/dates';
import { ArrayUtils } from '../../core/lists/array-utils';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { BackOfficeEditPage } from '../../form/back-office-edit-page';
import { EditForm } from '../../form/edit-form';
import { FormField, FormSection } from '../../form/form-field';
import { toIds, Values } from '../../form/form-values';
import { PagedList } from '../../form/paged-list';
import { PartnerList } from '../../form/partner-list';
import { WholeList } from '../../form/whole-list';
import { CrmDataService } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { findMeeting, rejectMeeting } from './find-meeting';
import { EventPrivacyPipe, EventShowasPipe } from './meeting-pipes';

/** Navigation state of the form for a new meeting. */
export interface MeetingAddState {
  /** Id of the opportunity that the meeting is about. */
  active_id: number | null;
  /** Id of a client to invite. */
  client?: number;
}

/** The form of a meeting, which lasts some hours or whole days. */
@Component({
  selector: 'app-meeting-edit',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-edit-form [form]="this" />',
})
export class MeetingEditPage extends BackOfficeEditPage {
  private readonly crm = inject(CrmDataService);
  private readonly state = injectOpeningState<MeetingAddState>();
  private readonly active_id = this.state?.active_id ?? undefined;

  readonly title = this.id ? 'CRM_MEETING_EDIT' : 'CRM_MEETING_ADD';
  protected readonly DATA_MODEL = 'calendar.event';
  protected readonly DATA_FIELDS = OdooFieldLists.MEETING_VIEW_FIELDS;

  private readonly first: FormSection = {
    fields: [
      { name: 'name', label: 'CRM_COMUN_NAME', required: true },
      {
        name: 'partner_ids',
        label: 'CRM_EVENT_REGISTRATION_ASSISTANTS',
        list: new PartnerList([]),
        textField: 'display_name',
        multiple: true,
        confirm: true,
      },
      { name: 'allday', label: 'CRM_MEETING_ALLDAY', type: 'checkbox' },
    ],
  };
  private readonly times: FormSection = {
    fields: [
      { name: 'start_datetime', label: 'CRM_MEETING_DATE_START', type: 'datetime', required: true },
      {
        name: 'duration',
        label: 'CRM_MEETING_DURATION',
        unit: 'CRM_HOURS',
        type: 'number',
        min: 0,
        max: 23,
        required: true,
      },
    ],
  };
  private readonly days: FormSection = {
    fields: [
      { name: 'start_date', label: 'CRM_MEETING_DATE_START', type: 'date', required: true },
      { name: 'stop_date', label: 'CRM_MEETING_DATE_END', type: 'date', required: true, from: 'start_date' },
    ],
  };
  private readonly last: FormSection = {
    fields: [
      this.several('categ_ids', 'CRM_COMUN_TAGS', 'calendar.event.type'),
      this.several('alarm_ids', 'CRM_MEETING_REMINDERS', 'calendar.alarm'),
      { name: 'location', label: 'CRM_MEETING_LOCATION' },
      { name: 'recurrency', label: 'CRM_MEETING_RECURRENT', type: 'checkbox', disabled: true },
      this.choice('privacy', 'CRM_MEETING_PRIVACY', new EventPrivacyPipe()),
      this.choice('show_as', 'CRM_MEETING_SHOWAS', new EventShowasPipe()),
      {
        name: 'user_id',
        label: 'CRM_MEETING_OWNER',
        list: new PagedList('res.users', []),
        canClear: true,
        confirm: true,
      },
      { name: 'description', label: 'CRM_SALE_ORDENLINE_DESC', type: 'area' },
    ],
  };

  get sections(): readonly FormSection[] {
    return [this.first, this.data()?.['allday'] ? this.days : this.times, this.last];
  }

  /** A visit keeps its length when its first day changes, as a meeting with a duration does. */
  override set(name: string, value: unknown): void {
    const { start_date, stop_date } = this.data() ?? {};
    super.set(name, value);
    if (name !== 'start_date' || !start_date || !stop_date) return;
    const [before, stop, start] = [start_date, stop_date, value].map((day) => dayjs.utc(day as string));
    super.set('stop_date', start.add(stop.diff(before, 'day'), 'day').format('YYYY-MM-DD'));
  }

  protected async getDefault(): Promise<Values> {
    const defaults = await this.crm.getDefaultEditMeeting(this.active_id);
    const client = this.state?.client;
    if (!client) return defaults;
    // The server proposes only the user.
    const attendees = [toIds(defaults['partner_ids']) || []].flat();
    return { ...defaults, partner_ids: [...new Set([...attendees, client])] };
  }

  protected override context() {
    return this.crm.getMeetingContext(this.active_id);
  }

  protected override async getItem(): Promise<Values> {
    this.id = await findMeeting(this.odoo, this.id);
    return super.getItem().catch((error) => rejectMeeting(this.odoo, this.id, error));
  }

  protected override async save(): Promise<unknown> {
    // A colleague may have changed this day meanwhile, or an earlier save whose response was lost. Saving it under its
    // old id would store it twice.
    const id = (this.id = await findMeeting(this.odoo, this.id));
    this.data.update((data) => ({ ...data, id }));
    return super.save();
  }

  /**
   * Start, end and duration are sent together, because a colleague may have changed them too. The server then tells all
   * attendees about a new date, so they are only sent if the user has changed one of them.
   */
  protected override complete(values: Values): Values {
    const isMoved = ['allday', 'start_datetime', 'duration', 'start_date', 'stop_date'].some((name) => name in values);
    const hasChanges = Object.keys(values).some((name) => name !== 'id');
    const data = isMoved && this.repairToSave(this.data()!);
    const span = data && (data['allday'] ? getDays(data) : getTimes(data));
    const isDay = typeof this.id === 'string';
    return { ...(isDay && hasChanges && this.getDayValues()), ...values, ...span };
  }

  /**
   * What a change of one day of a recurrent meeting must contain: without `start` and `stop` the server would change all
   * days, and without the reminders the day would lose them.
   */
  private getDayValues(): Values {
    const { allday, start, stop, alarm_ids } = this.data()!;
    return {
      start,
      stop,
      // With the times of a whole day, the server would make the meeting longer.
      ...(!!allday && { start_datetime: false, stop_datetime: false }),
      alarm_ids: ArrayUtils.prepareArrayIds4Remplace(toIds(alarm_ids) as number[]),
    };
  }

  private several(name: string, label: string, model: string): FormField {
    return { name, label, list: new PagedList(model, []), multiple: true, confirm: true };
  }

  private choice(name: string, label: string, { labels }: EventPrivacyPipe | EventShowasPipe): FormField {
    const list = new WholeList(async () =>
      [...labels].map(([code, text]) => [code, this.translate.instant(text)] as const),
    );
    return { name, label, list, canClear: true, confirm: true, searchable: false };
  }
}

// The server stores start and end of a meeting in several fields. It expects the hours of the start without a leading
// zero.
const START = 'YYYY-MM-DD H:mm:ss';
const STOP = 'YYYY-MM-DD HH:mm:ss';

function getTimes({ allday, start_datetime, duration }: Values): Values {
  const begin = dayjs.utc(start_datetime as string);
  const start = begin.format(START);
  // The server rounds the hours, so that a third of an hour would end before its 20 minutes are over.
  const stop = begin.add(Math.round(Number(duration) * 60), 'minute').format(STOP);
  return {
    allday,
    start,
    start_datetime: start,
    start_date: false,
    stop,
    stop_datetime: stop,
    stop_date: stop,
    duration,
  };
}

function getDays({ allday, start_date, stop_date }: Values): Values {
  const midnight = (day: unknown) => dayjs(day as string).utc();
  return {
    allday,
    start: midnight(start_date).format(START),
    start_date,
    start_datetime: false,
    stop: midnight(stop_date).format(STOP),
    stop_date,
    stop_datetime: false,
  };
}
