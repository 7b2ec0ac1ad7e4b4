import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { GroupSeparatorTitlePipe } from '../../src/app/backoffice/common/list/group-separator-title-pipe';
import { MailMessageAddButton } from '../../src/app/backoffice/common/messages/mail-message-add-button';
import { MailMessageListComponent } from '../../src/app/backoffice/common/messages/mail-message-list-component';
import {
  ListFilterOption,
  ListGroupOption,
  ListOrderOption,
  ListToolbarComponent,
} from '../../src/app/shared/toolbars/list-toolbar-component';
import { ToolbarOption } from '../../src/app/shared/toolbars/toolbar-choice';
import { ViewToolbarButton, ViewToolbarComponent } from '../../src/app/shared/toolbars/view-toolbar-component';

/** The toolbar of a list, the messages of a record, and the toolbar of a view. */
@Component({
  selector: 'app-office-sample',
  imports: [
    GroupSeparatorTitlePipe,
    IonBadge,
    IonContent,
    IonFooter,
    IonHeader,
    ListToolbarComponent,
    MailMessageAddButton,
    MailMessageListComponent,
    ViewToolbarComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <list-toolbar
        [datasTotal]="15"
        [pagerTotal]="42"
        [groupbyList]="groups"
        [groupbyValue]="group()"
        (ChangeListGroup)="group.set($event); log($event)"
        [filterbyList]="filters"
        [filterbyValue]="filters[0]"
        (ChangeListFilter)="log($event)"
        [orderbyList]="orders"
        [orderbyValue]="orders[1]"
        (ChangeListOrder)="log($event)"
      />
    </ion-header>

    <ion-content>
      <output>{{ events().join(', ') }}</output>
      <p class="ion-padding-horizontal">
        @for (value of values; track $index) {
          {{ value | groupSeparatorTitle }}
        }
        @for (badge of badges; track badge) {
          <ion-badge [class]="badge">{{ badge }}</ion-badge>
        }
      </p>
      <base-mail-message-list [data]="record()" />
      <base-mail-message-add model="crm.lead" [data]="record()" (onDidDismissUpdateMethod)="reload()" />
    </ion-content>

    <ion-footer>
      <app-view-toolbar [buttons]="buttons" />
    </ion-footer>
  `,
})
export class OfficeSample {
  protected readonly events = signal<string[]>([]);

  protected readonly groups: ListGroupOption[] = [
    { name: 'COMUN_GROUPSBY_NONE', parameter: '-', fields: [] },
    { name: 'Sales Team', parameter: 'team_id', fields: ['team_id'] },
  ];
  protected readonly group = signal(this.groups[0]);
  protected readonly filters: ListFilterOption[] = [
    { name: 'COMUN_ALL', domain: [] },
    { name: 'Created in the last three months by somebody else', domain: [['type', '=', 'lead']] },
  ];
  protected readonly orders: ListOrderOption[] = [
    { name: 'Name A-Z', orderby: 'name' },
    { name: 'More recent', orderby: 'create_date DESC' },
  ];

  protected readonly values = [[7, 'Main team'], 'March 2024', false];
  protected readonly badges = ['state_draft', 'state_sale', 'state_cancel', 'badgeColor2', 'badgeColor5', 'other'];

  protected readonly record = signal({ id: 31, message_ids: [2, 1] });

  protected readonly buttons: ViewToolbarButton[] = ['Mark Won', 'Mark Lost', 'Change Stage', 'New Quotation'].map(
    (label, index) => ({
      label,
      ask: !index,
      handler: () => this.act(label),
    }),
  );

  protected reload(): void {
    this.log({ name: 'reload' });
    this.record.update((record) => ({ ...record, message_ids: [3, ...record.message_ids] }));
  }

  protected log({ name }: ToolbarOption): void {
    this.events.update((events) => [...events, name]);
  }

  /** Fails after a moment. */
  private async act(name: string): Promise<void> {
    this.log({ name });
    await new Promise((_, fail) => setTimeout(fail, 300));
  }
}
