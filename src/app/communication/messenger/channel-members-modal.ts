/*
 * Loads two lists when the dialog opens: the people found by the server and the members of the
 * channel in `data`. Subtracting the second from the first gives the people who can still be
 * invited. A successful invitation closes the dialog with `refresh` set, while a removal keeps it
 * open and reloads the members, after which the removed person is offered again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { LoadingService } from '../../core/dialogs/loading-service';
import { ChannelInfo } from '../../core/navigation/navigation-states';
import { OdooService } from '../../core/server/odoo-service';
import { DialogFooter } from '../../shared/dialogs/dialog-footer';
import { SearchSelect } from '../../shared/fields/search-select';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { Portions } from '../../shared/loading/portions';
import { PresenceAvatar } from '../common/presence-avatar';
import { CloseOnTap } from './close-on-tap';

interface Person {
  id: number;
  name: string;
}

/**
 * Apart from `id`, which Odoo's `read` adds by itself, these are the fields that `loadListUser`
 * requests. Odoo sends `false` for an empty text field.
 */
interface Member extends Person {
  email: string | false;
  im_status: string | false;
}

/**
 * Goes along with the people search and the invitation; reading and removing members do without
 * it.
 */
const context = { perm_action: 'app_partner_chat' };

/** A dialog that lists the members of a channel, invites others and removes members. */
@Component({
  selector: 'app-channel-add-members',
  imports: [
    CloseOnTap,
    DialogFooter,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonSpinner,
    IonTitle,
    IonToolbar,
    LoadErrorBox,
    Portions,
    PresenceAvatar,
    SearchSelect,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './channel-members-modal.html',
  styles: `
    h3 {
      margin: 24px 16px 4px;
      color: var(--app-muted);
      font-size: 0.875rem;
      font-weight: 650;
    }

    ion-spinner {
      display: block;
      margin: 24px auto;
    }

    app-presence-avatar {
      margin: 6px 12px 6px 0;
      font-size: 36px;
    }
  `,
})
export class ChannelMembersModal implements OnInit {
  private readonly odoo = inject(OdooService);
  private readonly loading = inject(LoadingService);
  private readonly modals = inject(ModalController);

  readonly data = input.required<ChannelInfo>();

  protected readonly listUsers = signal<readonly Person[]>([]);
  protected readonly selectUsers = signal<readonly Person[]>([]);
  protected readonly listUsersInGroup = signal<readonly Member[]>([]);
  /**
   * People who are not members yet, compared by id: with people 1, 2 and 3 and member 2, it holds
   * 1 and 3. While the members reload, their list is empty, so members appear in here too.
   */
  protected readonly others = computed(() => {
    const members = new Set(this.listUsersInGroup().map(({ id }) => id));
    return this.listUsers().filter(({ id }) => !members.has(id));
  });
  /**
   * True while the members are loading, and false once their list or an error has been set.
   */
  protected readonly showListUsersInGroup = signal(false);
  protected readonly hasFailed = signal(false);

  /**
   * Neither load waits for the other, so a slow people search does not hold back the members.
   */
  ngOnInit(): void {
    void this.loadUsersIds();
    void this.loadListUser();
  }

  protected onClick_Back(): void {
    void this.modals.dismiss();
  }

  /**
   * Closes the dialog only after the invitation has succeeded. Otherwise it stays open with the
   * selection kept, so the user can try again.
   */
  protected readonly onClick_Create = oneAtATime(async () => {
    const partner_ids = this.selectUsers().map(({ id }) => id);
    const invite = () => this.odoo.call('mail.channel', 'channel_invite', [this.data().id], { partner_ids, context });
    if (await this.loading.succeeds(invite)) await this.modals.dismiss({ refresh: true });
  });

  /**
   * Command 3 of an Odoo many2many field cuts the link to one record and leaves that record and
   * the other links alone: `[[3, 7, false]]` takes partner 7 out of the channel.
   */
  protected readonly onClick_delete = oneAtATime(async ({ id }: Member) => {
    // With a list of those who stay, the server would forget what each of them has read.
    const values = { channel_partner_ids: [[3, id, false]] };
    const remove = () => this.odoo.objectupdate('mail.channel', this.data().id, values);
    if (await this.loading.succeeds(remove)) await this.loadListUser();
  });

  private async loadUsersIds(): Promise<void> {
    const people = this.odoo.callList<Person>('res.partner', 'im_search', ['', 10000], { context });
    // A failed search just leaves nobody to invite. `hasFailed` concerns the members alone, who
    // can still be listed and removed.
    this.listUsers.set(await people.catch(() => []));
  }

  protected async loadListUser(): Promise<void> {
    this.showListUsersInGroup.set(true);
    this.hasFailed.set(false);
    // Emptied before the request, so that rows from an earlier load do not remain if this one
    // fails.
    this.listUsersInGroup.set([]);
    const members = await this.loading.during(async () => {
      const ids = await this.readMemberIds();
      // A channel without members needs no second request.
      if (!ids.length) return [];
      const fields = ['name', 'email', 'im_status'];
      // A failure becomes undefined, unlike the empty array of a channel without members. The
      // `!members` below relies on that difference.
      return this.odoo.read<Member>('res.partner', ids, fields).catch(() => undefined);
    });
    this.listUsersInGroup.set(members ?? []);
    this.hasFailed.set(!members);
    this.showListUsersInGroup.set(false);
  }

  private async readMemberIds(): Promise<number[]> {
    const fields = ['channel_partner_ids'];
    const [channel] = await this.odoo.read<{ channel_partner_ids?: number[] | false }>(
      'mail.channel',
      [this.data().id],
      fields,
    );
    // Covers both an answer without the record and a field that is `false`.
    return channel?.channel_partner_ids || [];
  }
}
