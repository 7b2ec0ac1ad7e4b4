import { DestroyRef, inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { TranslateService } from '@ngx-translate/core';
import { openDialog } from '../../core/dialogs/open-dialog';
import { RecoveryState } from '../../core/navigation/navigation-states';
import { OdooService } from '../../core/server/odoo-service';
import { PositionRecord } from '../../core/server/records';
import { UserService } from '../../core/session/user-service';
import { VotableRecord } from '../../shared/changes/vote-buttons';
import { toggleVote, VoteType } from './toggle-vote';

/** The views of the records that aren't products. */
const views: Record<string, string | undefined> = {
  'travel.agency': '/app/agency/agency-view',
  'travel.destiny': '/app/destiny/destiny-view',
  'travel.place': '/app/place/place-view',
};

/** Returns the records that a list or a view shows, by model. */
type ShownRecords = () => Partial<Record<string, readonly VotableRecord[]>>;

/** Votes on the records of the catalogue and shares them on the wall. */
@Injectable({ providedIn: 'root' })
export class WallDataService {
  protected readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly shown = new Set<ShownRecords>();

  /**
   * Shows votes from other pages on the caller's records too, because each page has loaded its own copies. Needs an
   * injection context.
   */
  shareVotes(getRecords: ShownRecords): void {
    this.shown.add(getRecords);
    inject(DestroyRef).onDestroy(() => this.shown.delete(getRecords));
  }

  setSocialLike(record: VotableRecord, model: string): Promise<void> {
    return this.vote(record, 'like', model);
  }

  setSocialDisLike(record: VotableRecord, model: string): Promise<void> {
    return this.vote(record, 'dislike', model);
  }

  /** Resolves with the counts after the vote. */
  setVotes(id: number, type: VoteType, model: string): Promise<Pick<VotableRecord, 'likes' | 'dislikes'>> {
    return this.odoo.sendRequest('/votes/set_vote/', { object_id: id, object_model: model, type });
  }

  shares(res_id: number, res_model: string, comment = ''): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/share/wall', { comment, res_id, res_model });
  }

  private async vote(record: VotableRecord, type: VoteType, model: string): Promise<void> {
    if (!this.users.isLogin()) return this.askForLogin(record, model);
    const others = [...this.shown]
      .flatMap((getRecords) => getRecords()[model] ?? [])
      .filter(({ id }) => id === record.id);
    await toggleVote(record, type, () => this.setVotes(record.id, type, model), others);
  }

  /** Opens the record after the login. */
  private async askForLogin({ id }: VotableRecord, model: string): Promise<void> {
    const view = views[model];
    const recoveryPosition: PositionRecord = view
      ? { isDirectPage: true, pageName: `${view}/${id}` }
      : { isDirectPage: false, id };
    const state: RecoveryState = { recoveryPosition };
    await openDialog(() =>
      this.alerts.create({
        subHeader: this.translate.instant('COMUN_USER_GUEST_LOGIN_2_VOTE'),
        buttons: [
          {
            text: this.translate.instant('PELARIN_INICIAL_BUTTON1_LABEL'),
            handler: () => void this.users.goToLogin({ logout: true, state }),
          },
          { text: this.translate.instant('COMUN_BTN_CANCEL'), role: 'cancel' },
        ],
      }),
    );
  }
}
