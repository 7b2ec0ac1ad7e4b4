/*
 * Shows a piece of news and handles votes, new comments and the way to the comment page. The news
 * object is shared and changed in place, which signals do not notice by themselves. Therefore
 * `sendComment` calls `redraw` after its change, and `messages` is computed anew through
 * `trackRedraws`. Separately, an observer measures the content to decide whether it is long enough
 * to be cut off.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { LocalUser } from '../../core/database/local-user';
import { PictureService } from '../../core/device/picture-service';
import { trackRedraws, redraw } from '../../shared/changes/redraw';
import { VoteButtons } from '../../shared/changes/vote-buttons';
import { DateMultiFormatPipe } from '../../shared/dates/date-multi-format-pipe';
import { FallbackPicture } from '../../shared/pictures/fallback-picture';
import { SlideRow } from '../../shared/pictures/slide-row';
import { OutsideHtml } from '../../shared/texts/outside-html';
import { PresenceAvatar } from './presence-avatar';
import { WallCommentBox } from './wall-comment-box';
import { CommentState, WallNewsItem } from './wall-records';
import { WallRichText } from './wall-rich-text';
import { WallService } from './wall-service';

/** In pixels. Longer news are cut off until the user taps "Read more". */
const maxHeight = 420;

/** A piece of news with votes, the first comment and a comment field. Content with the attribute `menu` is top right. */
@Component({
  selector: 'app-wall-news-card',
  imports: [
    PresenceAvatar,
    DateMultiFormatPipe,
    FallbackPicture,
    IonButton,
    IonIcon,
    OutsideHtml,
    SlideRow,
    TranslatePipe,
    VoteButtons,
    WallCommentBox,
    WallRichText,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'article' },
  templateUrl: './wall-news-card.html',
  styleUrl: './wall-news-card.css',
})
export class WallNewsCard {
  private readonly wall = inject(WallService);
  protected readonly pictures = inject(PictureService);
  private readonly navController = inject(NavController);

  readonly news = input.required<WallNewsItem>();
  readonly user = input.required<LocalUser>();

  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  protected readonly isLong = signal(false);
  protected readonly isOpen = signal(false);
  /**
   * Copied because comments are pushed into the same array: with an unchanged reference, whatever
   * depends on this signal would not update.
   */
  protected readonly messages = computed(() => [...(trackRedraws(this.news()).messages ?? [])]);

  constructor() {
    // Passed as a function because a required input has no value yet in the constructor; reading
    // it here would throw.
    this.wall.shareVotes(() => ({ 'wall.news': [this.news()] }));
    // An effect, as the content element exists only once the view has been created.
    effect((onCleanup) => {
      const content = this.content().nativeElement;
      // Reports the first size as well as later ones, for instance when a picture has loaded. A
      // height of 420 is not long yet, 421 is.
      const observer = new ResizeObserver(() => {
        // On a hidden page, all heights are 0.
        if (content.getClientRects().length) this.isLong.set(content.offsetHeight > maxHeight);
      });
      observer.observe(content);
      // Runs before the effect repeats and when the card is destroyed, so no observer outlives its
      // element.
      onCleanup(() => observer.disconnect());
    });
  }

  protected onClick_Like(): void {
    void this.wall.setSocialLike(this.news(), 'wall.news');
  }

  protected onClick_disLike(): void {
    void this.wall.setSocialDisLike(this.news(), 'wall.news');
  }

  protected onClick_comments(): void {
    // The page gets the news object itself, not a copy or an id.
    const state: CommentState = { data: this.news(), user: this.user() };
    void this.navController.navigateForward('/app/wall/comment', { state });
  }

  /**
   * An arrow function keeps `this` when it is handed on as a value. It does not catch errors, so
   * the caller learns of a failure and no comment is added.
   */
  protected readonly sendComment = async (text: string): Promise<void> => {
    // Kept before the request, so that the comment joins the news it was written for, even if the
    // card shows another one by then.
    const news = this.news();
    const comment = await this.wall.sentComment(news.id, text);
    // Added only after the server call has succeeded, with the record it returned.
    (news.messages ??= []).push(comment);
    redraw();
  };
}
