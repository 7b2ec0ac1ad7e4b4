/*
 * Lets the user write a text, add photos and publish both. Publishing goes through three requests
 * that depend on each other: uploadImage() gives the ids of the photos, these ids give the
 * attachments, and the attachments go out with the text. The text and images signals hold the
 * draft. They also decide through hasChanges() whether there is something to lose, so publish()
 * clears them once the news are stored.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import type { ViewDidEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { LocalUser } from '../../core/database/local-user';
import { PictureService } from '../../core/device/picture-service';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { StoreAttempts } from '../../core/dialogs/store-attempts';
import { UserText } from '../../core/dialogs/user-text';
import { askBeforeLeaving, FormPage } from '../../core/navigation/ask-before-leaving';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { UserService } from '../../core/session/user-service';
import { BackBtnComponent } from '../../shared/headers/back-btn-component';
import { SlideRow } from '../../shared/pictures/slide-row';
import { PresenceAvatar } from '../common/presence-avatar';
import { PublishState } from '../common/wall-records';
import { WallService } from '../common/wall-service';

/** The page to publish news with photos. */
@Component({
  selector: 'app-wall-publish',
  imports: [
    PresenceAvatar,
    BackBtnComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTextarea,
    IonTitle,
    IonToolbar,
    SlideRow,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './wall-publish-page.html',
  styleUrl: './wall-publish-page.css',
})
export class WallPublishPage implements FormPage, ViewDidEnter {
  private readonly wall = inject(WallService);
  private readonly loading = inject(LoadingService);
  private readonly pictures = inject(PictureService);
  private readonly nav = inject(NavigationHistoryService);

  /**
   * Asked before publishing starts, and wrapped around the request that stores the news, but not
   * around the uploads.
   */
  private readonly attempts = new StoreAttempts(inject(DialogService));
  private readonly field = viewChild.required(IonTextarea);
  protected readonly user = signal(new LocalUser(0, ''));
  protected readonly text = signal('');
  /** Data URLs. */
  protected readonly images = signal<readonly string[]>([]);

  /**
   * Takes the user from the opening state if there is one, which spares a request. Otherwise the
   * placeholder stays until the user is loaded, and a failure is only logged.
   */
  constructor() {
    const users = inject(UserService);
    const user = injectOpeningState<PublishState>()?.user;
    if (user) this.user.set(user);
    else users.getUser().then((user) => this.user.set(user), console.error);
    askBeforeLeaving(this);
  }

  /**
   * Sets the focus after the page transition has ended.
   */
  ionViewDidEnter(): void {
    void this.field().setFocus();
  }

  /**
   * A text or a single photo is enough. After clear() this is false.
   */
  hasChanges(): boolean {
    return !!(this.text() || this.images().length);
  }

  protected onClick_takePinture(): void {
    void this.add(this.pictures.takeCameraPicture(100, true));
  }

  protected onClick_pickPinture(): void {
    void this.add(this.pictures.pickGalleryPicture(100));
  }

  /**
   * publish() runs inside succeeds(), whose result tells leaveAfter() how it went. The draft has
   * already been cleared by then, unless it was changed meanwhile.
   */
  protected readonly onclick_publish = oneAtATime(async () => {
    if (!(await this.attempts.mayStart())) return;
    await this.nav.leaveAfter(() => this.loading.succeeds(() => this.publish()));
  });

  private async publish(): Promise<void> {
    // Keeps what is being published. uploadImage() reads the images in the same step, before
    // anything is awaited, so it works on the same array. A photo added during the upload is not
    // part of these news.
    const [text, images] = [this.text(), this.images()];
    const ids = await this.uploadImage();
    // Without photos, no attachments are requested.
    const attachments = ids.length ? await this.wall.getImagendata(ids) : [];
    await this.attempts.run(() => this.wall.publish(text, attachments));
    // The user may have changed the text or the photos meanwhile.
    if (this.text() === text && this.images() === images) this.clear();
  }

  private clear(): void {
    this.text.set('');
    this.images.set([]);
  }

  /** Uploads one photo after the other, because the server may show them in the order of their ids. */
  private async uploadImage(): Promise<number[]> {
    // Has the same order as the images, since each upload is awaited before the next one starts.
    const ids: number[] = [];
    try {
      for (const [index, image] of this.images().entries()) {
        // The names count from zero: mobileapp0, mobileapp1 and so on.
        ids.push(await this.wall.sentImage(this.pictures.subStringBase64(image), `mobileapp${index}`));
      }
    } catch {
      // One failed upload ends the loop and also publish(), so no news go out with some of the
      // photos missing. The draft stays for another try.
      throw new UserText('WALL_PUBLISH_UPLOAD_IMAGE_ERR_MSG');
    }
    return ids;
  }

  /**
   * Without a picture, the list stays as it is. Otherwise a new array replaces the old one: this
   * updates the view, and lets publish() detect a change by comparing the arrays with ===.
   */
  private async add(picture: Promise<string | undefined>): Promise<void> {
    const image = await picture;
    if (image) this.images.update((images) => [...images, image]);
  }
}
