import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, mergeMap } from 'rxjs';
import { CommunicationService } from '../core/session/communication-service';
import { Tabs } from './tabs';

/** The frame with the tab bar around all pages below "/app". */
@Component({
  selector: 'app-tabs',
  imports: [IonBadge, IonIcon, IonLabel, IonTabBar, IonTabButton, Tabs, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-tabs>
      <nav [attr.aria-label]="'PELARIN_TABS' | translate">
        <ion-tab-bar id="tab-bar" slot="bottom" (ionTabBarLoaded)="addToTabOrder($event)">
          @for (entry of appTabs; track entry.tab) {
            <ion-tab-button [tab]="entry.tab">
              <ion-icon [name]="entry.icon" aria-hidden="true" />
              <ion-label>{{ entry.title | translate }}</ion-label>
              @if (entry.tab === 'chat' && chatCount() > 0) {
                <ion-badge class="blinking-badge" color="danger">{{ chatCount() }}</ion-badge>
              }
            </ion-tab-button>
          }
        </ion-tab-bar>
      </nav>
    </ion-tabs>
  `,
  styles: `
    /* Lets five tabs fit on a small phone. */
    ion-tab-button {
      --padding-start: 0;
      --padding-end: 0;
      --background-focused: var(--ion-background-color-step-100);
      flex: 1 1 auto;
      min-width: 0;
      font-size: min(0.75rem, 3.7vw);
    }

    ion-label {
      max-width: 100%;
      overflow: hidden;
      text-overflow: ellipsis;
    }

    ion-badge {
      min-width: 18px;
      padding: 3px 4px;
      font-size: 0.6875rem;
    }
  `,
})
export class TabsPage {
  private readonly communication = inject(CommunicationService);

  /** `tab` is the route below "/app" that the tab opens. */
  protected readonly appTabs = [
    { tab: 'home', title: 'PELARIN_TABS_1', icon: 'home-custom' },
    { tab: 'package', title: 'PELARIN_TABS_2', icon: 'package-custom' },
    { tab: 'excursion', title: 'PELARIN_TABS_3', icon: 'excursion-custom' },
    { tab: 'lodging', title: 'PELARIN_HOME_HOTELS_LABEL', icon: 'hotel-custom' },
    { tab: 'chat', title: 'PELARIN_TABS_7', icon: 'chat-custom' },
  ];

  /** Number of unread messages in direct chats. */
  protected readonly chatCount = toSignal(
    this.communication.getChatEvents().pipe(
      filter((news) => news.event !== 'notification:update'),
      // Not `switchMap`: an older count would end a newer one that is still running.
      mergeMap((news) => {
        if (news.event === 'notification:update:menu') return [news.chats];
        const nothingNew = news.channels?.length === 0 && news.seen?.length === 0;
        return this.communication.getChatsCommunicationCount(nothingNew);
      }),
    ),
    // After a sign-in, the messages are counted before this page opens.
    { initialValue: this.communication.lastChatsCount },
  );

  /** Ionic draws the tabs as links without an address, which the Tab key skips. */
  protected addToTabOrder({ target }: Event): void {
    for (const button of (target as Element).querySelectorAll('ion-tab-button')) {
      button.shadowRoot?.querySelector('a')?.setAttribute('tabindex', '0');
    }
  }
}
