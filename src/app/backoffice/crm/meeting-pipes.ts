import { Pipe, PipeTransform } from '@angular/core';
import { CodeLabelPipe } from '../../shared/texts/code-label-pipe';

/** Who may see the details of a meeting. */
@Pipe({ name: 'eventPrivacy' })
export class EventPrivacyPipe extends CodeLabelPipe implements PipeTransform {
  readonly labels = new Map([
    ['public', 'CRM_MEETING_PRIVACY_PUBLIC'],
    ['private', 'CRM_MEETING_PRIVACY_PRIVATE'],
    ['confidential', 'CRM_MEETING_PRIVACY_CONFIDENTIAL'],
  ]);
}

/** Whether the participants count as busy during a meeting. */
@Pipe({ name: 'eventShowas' })
export class EventShowasPipe extends CodeLabelPipe implements PipeTransform {
  readonly labels = new Map([
    ['free', 'CRM_MEETING_SHOWAS_FREE'],
    ['busy', 'CRM_MEETING_SHOWAS_BUSY'],
  ]);
}
