/*
 * Lists calendar meetings for the opportunity or client named in the navigation state. That state
 * drives three things: the domain of the search, the step back when it names neither, and what the
 * form for a new meeting receives. Each row becomes a card that shows either whole days or a start
 * time with a duration.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { showDate } from '../../core/language/show-date';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { ClientFilterState, RecordState } from '../../core/navigation/navigation-states';
import { RecordId } from '../../core/server/record-id';
import { Domain, Many2onePair } from '../../core/server/records';
import { TrueFalsePipe } from '../../shared/texts/true-false-pipe';
import { BackOfficeList } from '../common/list/back-office-list';
import { BackOfficeListPage } from '../common/list/back-office-list-page';
import { RecordCardData } from '../common/list/record-card';
import { OdooFieldLists } from '../common/server/odoo-field-lists';
import type { MeetingAddState } from './meeting-edit-page';

interface MeetingRow {
  /**
   * For one day of a recurrent meeting, this can be a string of the meeting's id, a hyphen and the
   * day's time, so don't treat it as a number.
   */
  id: RecordId;
  name: string;
  user_id: Many2onePair | false;
  allday: boolean;
  start: string | false;
  stop: string | false;
  start_datetime: string | false;
  start_date: string | false;
  stop_date: string | false;
  duration: number;
}

/** The meetings about an opportunity, or those of a client. */
@Component({
  selector: 'app-meeting-list',
  imports: [BackOfficeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-back-office-list [page]="this" />',
})
export class MeetingListPage extends BackOfficeListPage<MeetingRow, Partial<RecordState<number>> & ClientFilterState> {
  private readonly nav = inject(NavigationHistoryService);
  private readonly yesNo = new TrueFalsePipe();

  readonly title = 'CRM_COMUN_MEETINGS';
  protected readonly model = 'calendar.event';
  protected readonly fields = OdooFieldLists.MEETING_LIST_FIELDS;
  protected override readonly shortestSearch = 1;
  protected readonly viewRoute = '/app/sales/meeting-view';
  override readonly editRoute = '/app/sales/meeting-edit';
  override readonly addRoute = '/app/sales/meeting-add';

  /**
   * Goes back if the page was opened without an opportunity or a client. Before the page has opened, the step back
   * would start from the previous page.
   */
  ionViewDidEnter(): void {
    if (this.state && !this.state.data && !this.state.client) void this.nav.onClick_BeforePage();
  }

  protected domain(): Domain {
    // The opportunity wins: with `data` 5 and `client` 8, only the meetings of opportunity 5 are
    // requested. Without either, the domain is empty and restricts nothing.
    const { data, client } = this.state ?? {};
    if (data) return [['opportunity_id', '=', data]];
    return client ? [['partner_ids', 'in', [client]]] : [];
  }

  protected override searchContext() {
    // With `bin_size`, Odoo sends the size of binary fields instead of their content.
    return { show_sale: true, bin_size: true };
  }

  card({ name, user_id, allday, duration, ...dates }: MeetingRow): RecordCardData {
    const day = (date: string | false) => date && showDate(date, 'DD/MM/YY');
    // The server hides `start_datetime` of a colleague's private meeting.
    const begin = dates.start_datetime || dates.start;
    // A missing start stays `false`, which `say` passes on without putting a label before it.
    const time = begin && showDate(begin, 'DD/MM/YY HH:mm:ss');
    // These labels already end with a colon.
    const say = (label: string, value: string | false) => value && `${this.translate.instant(label)} ${value}`;
    // The non-breaking space keeps number and unit on one line. A missing duration counts as 0.
    const hours = `${duration || 0}\u00a0${this.translate.instant('CRM_HOURS')}`;
    // A timed meeting of 1.5 hours gets its start with the time and its duration, while the end is
    // `false`. A whole-day meeting gets first and last day without times, and its duration is
    // `false`. The fallbacks to `start` and `stop` apply when the date fields are empty.
    return {
      title: name,
      subtitle: user_id && user_id[1],
      facts: [
        {
          icon: 'calendar-outline',
          value: say('CRM_MEETING_DATE_START', allday ? day(dates.start_date || dates.start) : time),
        },
        { icon: 'flag-outline', value: say('CRM_MEETING_DATE_END', allday && day(dates.stop_date || dates.stop)) },
        { icon: 'time-outline', value: say('CRM_MEETING_DURATION', !allday && hours) },
        { icon: 'sunny-outline', label: 'CRM_MEETING_ALLDAY', value: this.yesNo.transform(allday) },
      ],
    };
  }

  override onClick_Add(): void {
    // Hands on what the list is about, so that the form can link the meeting to the opportunity or
    // invite the client. The form turns a null `active_id` into `undefined`.
    const state: MeetingAddState = { active_id: this.state?.data ?? null, client: this.state?.client };
    void this.navController.navigateForward(this.addRoute, { state });
  }
}
