/*
 * Lists the news of one partner, or of the current user, and offers the publish box on the user's
 * own list. An effect starts `load` when the partner or the wall changes. `load` first reads the
 * user, as the author may depend on it, then the news. The result goes to `datas`, from which
 * `items` takes the part that is shown. The spinner and the error box appear only while the list
 * is empty, so news already shown stay during a reload or after a failed one.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { LatestLoad } from '../../core/async/latest-load';
import { LocalUser } from '../../core/database/local-user';
import { UserService } from '../../core/session/user-service';
import { readAnew } from '../../shared/changes/read-anew';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { LoadErrorBox } from '../../shared/loading/load-error-box';
import { WallNewsCard } from './wall-news-card';
import { WallPublishBox } from './wall-publish-box';
import { WallNewsItem } from './wall-records';
import { WallService } from './wall-service';

/** The news of one partner. They load only for users who are logged in. */
@Component({
  selector: 'wall-item-list',
  imports: [InfoBoxComponent, IonButton, IonSpinner, LoadErrorBox, TranslatePipe, WallNewsCard, WallPublishBox],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isOwn()) {
      <app-wall-publish-box [user]="user()" />
    }
    @for (item of items(); track item.id) {
      <app-wall-news-card [news]="item" [user]="user()" />
    } @empty {
      @if (loads.isRunning()) {
        <ion-spinner />
      } @else if (loads.hasFailed()) {
        <app-load-error-box (reload)="load()" />
      } @else {
        <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
      }
    }
    @if (accordeon() && datas().length > max2see) {
      <ion-button fill="clear" size="small" (click)="changeAccordeon()">
        {{ (seeMore() ? 'COMUN_SEE_MORE' : 'COMUN_SEE_LESS') | translate }}
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }

    ion-spinner,
    ion-button {
      margin: 16px auto;
    }
  `,
})
export class WallItemListComponent {
  private readonly users = inject(UserService);
  private readonly wall = inject(WallService);
  protected readonly loads = new LatestLoad();

  /** The partner whose news are listed; the id 0 stands for the current user. */
  readonly superdata = input<{ id: number }>({ id: 0 });
  /** Shows only the first news while `seeMore` is on. */
  readonly accordeon = input(false, { transform: booleanAttribute });
  /**
   * True means that the list is still shortened and the button offers more.
   */
  protected readonly seeMore = signal(true);
  protected readonly max2see = 5;

  /**
   * A placeholder until `load` has read the real user, because the template needs one from the
   * start.
   */
  protected readonly user = signal(new LocalUser(0, ''));
  protected readonly datas = signal<readonly WallNewsItem[]>([]);
  /**
   * Of seven news, five are shown until the button is tapped. With exactly five there is no
   * button, as nothing is hidden.
   */
  protected readonly items = computed(() =>
    this.accordeon() && this.seeMore() ? this.datas().slice(0, this.max2see) : this.datas(),
  );
  /**
   * Without a display name the list does not count as the user's own, even for the id 0.
   */
  protected readonly isOwn = computed(() => {
    const { display_name, partner_id } = this.user();
    const { id } = this.superdata();
    return !!display_name && (!id || id === partner_id);
  });

  constructor() {
    effect(() => {
      // Read only to make the effect run again when the wall reports a change.
      this.wall.changes();
      this.superdata();
      if (this.users.isLogin()) this.load();
    });
  }

  protected changeAccordeon(): void {
    this.seeMore.update((seeMore) => !seeMore);
  }

  protected load(): void {
    // Read before any waiting, so that the request stays with the partner it was started for.
    const { id } = this.superdata();
    const read = async () => {
      const user = await this.users.getUser(true);
      this.user.set(user);
      const author = id || user.partner_id;
      // `datas` is read after an `await`, where the effect no longer tracks signals. Otherwise
      // each result would start the next load.
      return readAnew(this.datas(), () => this.wall.getNews(1, [['author_id', '=', author]]));
    };
    // The template shows the failure through `loads`; the empty handler only avoids an unhandled
    // rejection.
    this.loads.run(read, ({ news }) => this.datas.set(news)).catch(() => undefined);
  }
}
