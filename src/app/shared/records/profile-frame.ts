import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureService } from '../../core/device/picture-service';
import { DialogService } from '../../core/dialogs/dialog-service';
import { SessionPictures } from '../../core/session/session-pictures';
import { VotableRecord, VoteButtons } from '../changes/vote-buttons';
import { openQrView } from '../dialogs/qr-view-component';
import { AccountExpandableHeaderDirective } from '../headers/account-expandable-header-directive';
import { FallbackPicture } from '../pictures/fallback-picture';
import { openPicture } from '../pictures/picture-viewer';

/** The data in the header of a profile. */
export interface ProfileRecord extends VotableRecord {
  display_name: string | false;
  /** Set if the partner has a cover picture. */
  cover_image?: unknown;
}

export interface ProfileTab<Name extends string = string> {
  value: Name;
  /** A translation key. */
  label: string;
}

/**
 * The page of a partner, with a header and tabs. Projected elements with the attributes `start`, `edit` and `share`
 * appear in the title bar, `follow` beside the votes, and `footer` below the content. All others are the content.
 */
@Component({
  selector: 'app-profile-frame',
  imports: [
    AccountExpandableHeaderDirective,
    FallbackPicture,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonSkeletonText,
    IonTitle,
    IonToolbar,
    TranslatePipe,
    VoteButtons,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Ionic animates the element with this class when a page opens.
  host: { class: 'ion-page' },
  templateUrl: './profile-frame.html',
  styleUrl: './profile-frame.css',
})
export class ProfileFrame<Name extends string> {
  private readonly dialogs = inject(DialogService);
  private readonly pictures = inject(PictureService);
  private readonly sessionPictures = inject(SessionPictures);

  /** Undefined while the profile loads. */
  readonly profile = input.required<ProfileRecord | undefined>();
  readonly failed = input(false);
  readonly tabs = input.required<readonly ProfileTab<Name>[]>();
  readonly tab = model.required<Name>();
  /** Whether this is the user's own profile, on which votes are disabled. */
  readonly isOwn = input(false, { transform: booleanAttribute });
  readonly like = output<void>();
  readonly dislike = output<void>();

  protected readonly toolbar = viewChild.required(IonToolbar, { read: ElementRef });
  private readonly coverURL = computed(() => {
    const profile = this.profile();
    const picture = profile?.cover_image
      ? this.pictures.getImageURL(profile.id, 'res.partner', 'cover_image', 390, 0)
      : 'assets/imgs/fondo-agencia.jpg';
    return this.sessionPictures.getURL(picture);
  });
  protected readonly cover = computed(() => {
    const url = this.coverURL()();
    return url && `url("${url}")`;
  });

  protected onTab(value: unknown): void {
    const tab = this.tabs().find((tab) => tab.value === value);
    if (tab) this.tab.set(tab.value);
  }

  protected getProfileImg({ id }: ProfileRecord): string {
    return this.pictures.getImageURL(id, 'res.partner', 'image', 84, 84);
  }

  protected onClick_OpenImage({ id, display_name }: ProfileRecord): void {
    void openPicture(this.dialogs, this.pictures.getImageURL(id, 'res.partner'), display_name || '');
  }

  protected onClick_QR({ id }: ProfileRecord): void {
    void openQrView(this.dialogs, `/web/image/res.partner/${id}`);
  }
}
