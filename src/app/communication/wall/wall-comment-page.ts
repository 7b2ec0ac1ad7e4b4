/*
 * Lists the comments on the news from the opening state, with a box in the footer to write another
 * one. Comments are drawn in portions: the template cuts messages() at the count that the Portions
 * component holds. sendComment() stores the text through WallService, puts the returned comment
 * into the news record and raises that count, so that the comment is visible at once. The record
 * is changed in place, so redraw() has to be called before messages() yields the new list.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { trackRedraws, redraw } from '../../shared/changes/redraw';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../../shared/loading/info-box-component';
import { Portions } from '../../shared/loading/portions';
import { WallCommentBox } from '../common/wall-comment-box';
import { CommentState } from '../common/wall-records';
import { WallService } from '../common/wall-service';
import { WallCommentItem } from './wall-comment-item';

/** The comments on a piece of news. */
@Component({
  selector: 'app-wall-comment',
  imports: [
    BackBtnComponent,
    InfoBoxComponent,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    Portions,
    TranslatePipe,
    WallCommentBox,
    WallCommentItem,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-buttons slot="start"><app-back-btn /></ion-buttons>
        <ion-title>{{ 'WALL_COMMENT' | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>

    <ion-content>
      @if (state(); as state) {
        @for (comment of messages().slice(0, portions.drawn()); track comment.id) {
          <app-wall-comment-item [comment]="comment" [news]="state.data.id" [user]="state.user" />
        }
        <app-portions #portions [total]="messages().length" />
      } @else {
        <app-info-box [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
      }
    </ion-content>

    @if (state(); as state) {
      <ion-footer class="ion-no-border">
        <app-wall-comment-box [about]="'news ' + state.data.id" [user]="state.user" [send]="sendComment" />
      </ion-footer>
    }
  `,
  styles: `
    ion-content {
      --padding-start: 16px;
      --padding-end: 16px;
      --padding-bottom: 16px;
    }

    ion-footer {
      padding: 8px 16px;
      border-top: 1px solid var(--app-line);
      background: var(--ion-toolbar-background);
    }
  `,
})
export class WallCommentPage {
  /**
   * Needed for afterNextRender() in sendComment(), which is called after an await and so outside
   * of an injection context.
   */
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly wall = inject(WallService);
  private readonly content = viewChild.required(IonContent);
  /**
   * Exists only if there is a state, unlike the content, which the template always has.
   */
  private readonly portions = viewChild(Portions);

  /**
   * If undefined, the page shows a box with a message instead of the list, and no footer.
   */
  protected readonly state = signal(injectOpeningState<CommentState>());
  /**
   * A copy, so that a comment inserted in place results in a new value. Empty without a state or
   * without messages.
   */
  protected readonly messages = computed(() => [...(trackRedraws(this.state())?.data.messages ?? [])]);

  protected readonly sendComment = async (text: string): Promise<void> => {
    // The state can't be missing here, since the box that calls this function is drawn only with a
    // state. The same holds for the portions below.
    const { data } = this.state()!;
    const comment = await this.wall.sentComment(data.id, text);
    // Read after the request, because the user may have scrolled further meanwhile and more
    // comments may be drawn.
    const { drawn } = this.portions()!;
    // Goes below the visible comments: to draw all others first may take seconds.
    (data.messages ??= []).splice(drawn(), 0, comment);
    // With 50 comments and 20 drawn, the new one gets index 20 and the count becomes 21, so
    // slice(0, 21) ends with it. The other 30 stay undrawn.
    drawn.update((count) => count + 1);
    redraw();
    // After Back, `afterNextRender` throws, which would look like a failed request: the text would stay in the field.
    if (this.destroyRef.destroyed) return;
    // Waits until the new comment is in the page, as the bottom would otherwise still be that of
    // the old list.
    afterNextRender(() => this.content().scrollToBottom(300), { injector: this.injector });
  };
}
