/*
 * Shows one calendar meeting as labelled rows. A read first lets findMeeting supply the id to use,
 * puts that id into the page's own state, and then reads the record with it. The names behind the
 * id lists come separately through getIds, so rows has to work both without `ids` and with it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { showDate } from '../../core/language/show-date';
import { RecordId } from '../../core/server/record-id';
import { Many2onePair } from '../../core/server/records';
import { RecordRow } from '../../shared/records/record-rows';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { CrmDataService, MeetingAttendee, NamedRecord } from '../common/server/crm-data-service';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import { BackOfficeView } from '../common/view/back-office-view';
import { BackOfficeViewPage, ViewedRecord } from '../common/view/back-office-view-page';
import { pairRow } from '../common/view/pair-row';
import { findMeeting, rejectMeeting } from './find-meeting';
import { EventPrivacyPipe, EventShowasPipe } from './meeting-pipes';

interface MeetingRecord extends ViewedRecord<RecordId> {
  /**
   * Chooses the date rows: true leads to getDays, false to getTimes.
   */
  allday: boolean;
  // The server hides the other times of a colleague's private meeting.
  start: string | false;
  stop: string | false;
  start_datetime: string | false;
  duration: number;
  start_date: string | false;
  stop_date: string | false;
  location: string | false;
  recurrency: boolean;
  privacy: string | false;
  show_as: string | false;
  user_id: Many2onePair | false;
  description: string | false;
  attendee_ids: number[];
  categ_ids: number[];
  alarm_ids: number[];
  /**
   * The names behind the three id lists above. While this is missing, rows reports the length of
   * those lists as awaited.
   */
  ids?: { attendees: MeetingAttendee[]; tags: NamedRecord[]; alarms: NamedRecord[] };
}

/** The server's system user, who has no profile. */
const SYSTEM_USER = 1;

/**
 * Without records the result is undefined, not an empty array, so "not loaded" stays distinct from
 * "none".
 */
const badges = (records?: NamedRecord[]) => records?.map(({ display_name }) => ({ text: display_name, style: '' }));

@Component({
  selector: 'app-meeting-view',
  imports: [BackOfficeView],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-view [page]="this" />',
})
export class MeetingViewPage extends BackOfficeViewPage<MeetingRecord> {
  private readonly crm = inject(CrmDataService);
  private readonly translate = inject(TranslateService);
  /**
   * The three pipes are created by hand because rows calls their transform in code, not in the
   * template.
   */
  private readonly yesNo = new TrueFalsePipe();
  private readonly privacy = new EventPrivacyPipe();
  private readonly showas = new EventShowasPipe();

  readonly title = 'CRM_COMUN_MEETING';
  readonly VIEW_MODEL = 'calendar.event';
  protected readonly VIEW_FIELDS = OdooFieldLists.MEETING_VIEW_FIELDS;
  override readonly editRoute = '/app/sales/meeting-edit';

  /**
   * A failure of findMeeting goes straight to the caller and leaves the page's state as it was. A
   * failure of the read itself goes through rejectMeeting.
   */
  protected override async read(id: RecordId): Promise<MeetingRecord> {
    const newId = await findMeeting(this.odoo, id);
    // Swaps the id in place, so length and order stay: with pages [5, 8, 9], id 8 and newId 12 the
    // result is [5, 12, 9].
    this.pages.update((ids) => ids?.map((other) => (other === id ? newId : other)));
    // The user may have moved on to another meeting while findMeeting was running. Then the shown
    // id differs from the requested one and must stay.
    this.id.update((shown) => (shown === id ? newId : shown));
    return super.read(newId).catch((error) => rejectMeeting(this.odoo, newId, error));
  }

  protected override getIds(meeting: MeetingRecord): Promise<MeetingRecord> {
    return this.crm.getMeetingIds(meeting);
  }

  protected rows(meeting: MeetingRecord): RecordRow[] {
    const { user_id, ids } = meeting;
    // With three attendee ids and no `ids` yet, this gives 3. As soon as `ids` is there it gives
    // 0, even if fewer names arrived.
    const awaited = (related?: number[]) => (ids ? 0 : related?.length);
    // False both for a meeting without an owner and for one of the system user, such as [1,
    // 'System']. Both cases get pairRow instead of userRow.
    const hasProfile = user_id && user_id[0] !== SYSTEM_USER;
    return [
      {
        label: 'CRM_EVENT_REGISTRATION_ASSISTANTS',
        chips: ids?.attendees.flatMap(({ partner_id }) => (partner_id ? partner_id[1] : [])),
        awaited: awaited(meeting.attendee_ids),
      },
      ...(meeting.allday ? this.getDays(meeting) : this.getTimes(meeting)),
      { label: 'CRM_MEETING_ALLDAY', value: this.yesNo.transform(meeting.allday) },
      { label: 'CRM_COMUN_TAGS', badges: badges(ids?.tags), awaited: awaited(meeting.categ_ids) },
      { label: 'CRM_MEETING_REMINDERS', badges: badges(ids?.alarms), awaited: awaited(meeting.alarm_ids) },
      { label: 'CRM_MEETING_LOCATION', value: meeting.location },
      { label: 'CRM_MEETING_RECURRENT', value: this.yesNo.transform(meeting.recurrency) },
      { label: 'CRM_MEETING_PRIVACY', value: String(this.privacy.transform(meeting.privacy)) },
      { label: 'CRM_MEETING_SHOWAS', value: String(this.showas.transform(meeting.show_as)) },
      hasProfile ? this.userRow(user_id, 'CRM_MEETING_OWNER') : pairRow('CRM_MEETING_OWNER', user_id),
      { label: 'CRM_SALE_ORDENLINE_DESC', html: meeting.description },
    ];
  }

  /**
   * Falls back to start and stop when the server sends false for the pure dates, so that the rows
   * still have a day to show.
   */
  private getDays({ start_date, stop_date, start, stop }: MeetingRecord): RecordRow[] {
    return [
      { label: 'CRM_MEETING_DATE_START', value: showDate(start_date || start, 'DD/MM/YYYY') },
      { label: 'CRM_MEETING_DATE_END', value: showDate(stop_date || stop, 'DD/MM/YYYY') },
    ];
  }

  private getTimes({ start_datetime, start, duration }: MeetingRecord): RecordRow[] {
    // A duration of 1.5 becomes "1.5" and the translated word for hours, joined by a non-breaking
    // space so that they stay on one line. A duration of 0 stays 0 and becomes false in the row
    // below.
    const hours = duration && `${duration}\u00a0${this.translate.instant('CRM_HOURS')}`;
    return [
      this.timeRow('CRM_MEETING_DATE_START', start_datetime || start),
      { label: 'CRM_MEETING_DURATION', value: hours || false },
    ];
  }
}
