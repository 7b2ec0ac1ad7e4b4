/*
 * Opens a picture in a modal and lets the user enlarge it by touch. `openPicture` passes the
 * source and title to the component as inputs. Double taps and pinches both end in `zoomTo`, which
 * limits the zoom, hands it to the stylesheet as `--zoom`, and scrolls the stage to make up for
 * the shift. The current zoom and the start of the pinch are plain fields, because the style
 * property is set directly on the image.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { SessionPictures } from '../../core/session/session-pictures';
import { InfoBoxComponent } from '../loading/info-box-component';

/** Shows a picture on the whole screen. */
export async function openPicture(dialogs: DialogService, src: string, title: string): Promise<void> {
  await dialogs.ask(PictureViewer, { src, title }, { label: title, cssClass: 'picture-viewer' });
}

/** A picture to zoom with two fingers or a double tap, and then to scroll. */
@Component({
  selector: 'app-picture-viewer',
  imports: [
    InfoBoxComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonToolbar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './picture-viewer.html',
  styleUrl: './picture-viewer.css',
})
export class PictureViewer {
  private readonly modals = inject(ModalController);
  private readonly pictures = inject(SessionPictures);
  private readonly maxZoom = 4;

  readonly src = input.required<string>();
  readonly title = input.required<string>();

  private readonly stage = viewChild.required<ElementRef<HTMLElement>>('stage');
  private readonly img = viewChild.required<ElementRef<HTMLImageElement>>('img');
  /**
   * `getURL` gives back something to call in turn, as `profile-frame.ts` does with `coverURL()()`,
   * so reading the address takes two calls.
   */
  protected readonly url = computed(() => this.pictures.getURL(this.src()));
  /** Width divided by height; 0 while the picture loads. */
  protected readonly ratio = signal(0);
  protected readonly failed = signal(false);
  private zoom = 1;
  private pinch = { distance: 1, zoom: 1 };

  protected onLoad({ naturalWidth, naturalHeight }: HTMLImageElement): void {
    this.ratio.set(naturalWidth / naturalHeight);
  }

  protected onDoubleTap({ clientX, clientY }: MouseEvent): void {
    // Any zoom above 1 goes back to 1, even a slight one: after a pinch to 1.2, a double tap
    // shrinks the picture instead of enlarging it.
    this.zoomTo(this.zoom > 1 ? 1 : 2.5, clientX, clientY);
  }

  protected onTouchStart({ touches }: TouchEvent): void {
    // Remembers the state at the start, against which every later move is measured.
    if (touches.length === 2) this.pinch = { distance: distanceOf(touches), zoom: this.zoom };
  }

  protected onTouchMove(event: TouchEvent): void {
    const [one, other] = event.touches;
    if (!other) return;
    event.preventDefault();
    // Computed from the start of the pinch, so rounding doesn't add up over many moves: fingers
    // that were 100 apart at zoom 1.5 and are now 200 apart give 3.
    const zoom = (this.pinch.zoom * distanceOf(event.touches)) / this.pinch.distance;
    this.zoomTo(zoom, (one.clientX + other.clientX) / 2, (one.clientY + other.clientY) / 2);
  }

  protected close(): void {
    void this.modals.dismiss();
  }

  /** Keeps the given point of the screen in place. */
  private zoomTo(zoom: number, x: number, y: number): void {
    const img = this.img().nativeElement;
    const before = img.getBoundingClientRect();
    // Keeps the zoom between 1 and `maxZoom`: 0.5 becomes 1, and 6 becomes 4.
    this.zoom = Math.min(Math.max(zoom, 1), this.maxZoom);
    img.style.setProperty('--zoom', String(this.zoom));
    // Must be measured after `--zoom` is set; the call makes the browser lay out the image with
    // the new value first.
    const after = img.getBoundingClientRect();
    const growth = after.width / before.width;
    // Scrolls by the distance that the point has moved. If the left edge stays at 0 and the width
    // grows from 400 to 1000, a point at x = 100 moves to 250, so the stage scrolls by 150.
    this.stage().nativeElement.scrollBy(
      after.left + (x - before.left) * growth - x,
      after.top + (y - before.top) * growth - y,
    );
  }
}

function distanceOf([one, other]: TouchList): number {
  return Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY);
}
