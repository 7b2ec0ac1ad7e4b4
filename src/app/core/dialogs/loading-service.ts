import { inject, Injectable } from '@angular/core';
import type { AlertOptions, LoadingOptions } from '@ionic/angular';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { TranslateService } from '@ngx-translate/core';
import { ServerFault, ServerWarning } from '../server/records';
import { getServerText, isAccessError, isCrash } from '../server/server-error';
import { isDialogOpen, openDialog, untilClosed, waitForClosingDialogs } from './open-dialog';
import { logMistake, UserText } from './user-text';

/** Marks the overlays that `showForPage` opens. */
const forPage = 'for-page';

interface Overlay {
  element: Promise<HTMLIonLoadingElement>;
  isLocked: boolean;
  /** The page whose data are loading. */
  page?: object;
  isClosing?: boolean;
}

/** Shows the loading overlay during a server call, and the message after it. */
@Injectable({ providedIn: 'root' })
export class LoadingService {
  private readonly loadings = inject(LoadingController);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private overlays: Overlay[] = [];
  private closing = Promise.resolve();
  /** The last error of a load. */
  private errorAlert?: Promise<HTMLIonAlertElement>;
  /** The crash that an open alert reports. */
  shownCrash?: unknown;

  /** Whether an overlay is open that the user can't close. */
  get isLocked(): boolean {
    return this.overlays.some(({ isLocked }) => isLocked);
  }

  /** Whether only an overlay of `showForPage` covers the page, perhaps one that is closing. */
  get isForPage(): boolean {
    const top = [...document.querySelectorAll('ion-loading')].at(-1);
    return !!top?.classList.contains(forPage) && !isDialogOpen() && !document.querySelector('.show-menu:not(.closing)');
  }

  /** Like `show`, for `overlayOfPage`. */
  showForPage(page: object, isInUse: boolean): Promise<void> {
    return this.show(isInUse ? {} : { cssClass: `loading-class ${forPage}` }, page);
  }

  /**
   * Blocks the page until `hide`; the overlay appears after half a second. A string is the key of its message. The tab
   * bar stays free if the user can close the overlay.
   */
  async show(options: string | LoadingOptions = {}, page?: object): Promise<void> {
    const { closing } = this;
    const isLocked = locks(options);
    const element = openDialog(async () => {
      await closing;
      const overlay = await this.loadings.create({
        animated: false,
        cssClass: 'loading-class',
        htmlAttributes: { 'aria-label': this.translate.instant('COMUN_LOADING') },
        backdropDismiss: true,
        spinner: null,
        ...(typeof options === 'string' ? { message: this.translate.instant(options) } : options),
      });
      // A dialog covers the tab bar, so its own lower end must be blocked.
      if (!isLocked && !isDialogOpen()) overlay.style.bottom = `${getTabBarHeight()}px`;
      return overlay;
    });
    this.overlays.push({ element, isLocked, page });
    // Opening the overlay closes the phone's keyboard. Closing it must not: a field may have the focus by then.
    (await element).keyboardClose = false;
  }

  /** Closes all loading overlays, also those still opening; those that the user can't close only if `locked`. */
  hide(locked = false): Promise<void> {
    return this.close(({ isLocked }) => locked || !isLocked);
  }

  /** Closes the overlays of `showForPage`, of one page or of all, and leaves those of saves. */
  hideForPage(page?: object): Promise<void> {
    return this.close((overlay) => !!overlay.page && (!page || overlay.page === page));
  }

  private close(isMeant: (overlay: Overlay) => boolean): Promise<void> {
    const overlays = this.overlays.filter((overlay) => !overlay.isClosing && isMeant(overlay));
    for (const overlay of overlays) overlay.isClosing = true;
    // One after another: when several close at the same time, Ionic leaves the page locked.
    this.closing = this.closing.then(async () => {
      for (const { element } of overlays) await (await element).dismiss();
      // Not earlier: between two steps of a save, Back must not leave the page.
      this.overlays = this.overlays.filter((overlay) => !overlays.includes(overlay));
    });
    return this.closing;
  }

  /** Shows the overlay while `work` runs. Shows the error when it fails, and resolves with undefined. */
  async during<T>(work: () => Promise<T>, options?: string | LoadingOptions): Promise<T | undefined> {
    void this.show(options);
    try {
      const answer = await work();
      await this.hide(locks(options));
      return answer;
    } catch (error) {
      await this.hide(locks(options));
      await this.showError(error);
      return undefined;
    }
  }

  /** Like `during`, for work without a result: resolves with whether it has succeeded. */
  async succeeds(work: () => Promise<unknown>, options?: string | LoadingOptions): Promise<boolean> {
    const isDone = !!(await this.during(() => work().then(() => true), options));
    // The user must read why a change has failed.
    if (!isDone) this.errorAlert = undefined;
    return isDone;
  }

  /** Closes the overlay and shows why a call has failed; `error` may also be a text or a translation key. */
  async showError(error?: unknown): Promise<void> {
    logMistake(error);
    const header = this.translate.instant('COMUN_DIALOG_ERROR_TITLE');
    this.shownCrash = isCrash(error) ? error : undefined;
    this.errorAlert = this.alert({ header, subHeader: this.getReason(error) });
    const alert = await this.errorAlert;
    void alert.onDidDismiss().then(() => (this.shownCrash = undefined));
  }

  /** Closes the alert of a failed load if it says the same as `text`. */
  async hideError(text: string): Promise<void> {
    const alert = await this.errorAlert;
    if (alert?.subHeader === text) await alert.dismiss();
  }

  async showText(text: string): Promise<void> {
    await this.alert({ subHeader: text });
  }

  async showWarning({ title, message }: ServerWarning): Promise<void> {
    if (title || message) await this.alert({ header: title || undefined, message: message || undefined });
  }

  /** Like `showText`, but resolves when the user has closed the text. Also closes the overlay of a running save. */
  async tell(text: string): Promise<void> {
    await this.hide(true);
    await untilClosed(() => this.alerts.create({ subHeader: text, buttons: ['OK'] }));
    await waitForClosingDialogs();
  }

  private async alert(texts: AlertOptions): Promise<HTMLIonAlertElement> {
    await this.hide();
    return openDialog(() => this.alerts.create({ ...texts, buttons: ['OK'] }));
  }

  /** Why a call has failed, for the user. Unless the server gives a reason or has crashed, it was unreachable. */
  getReason(error: unknown): string {
    const fault = Object(error) as ServerFault & { title?: string; fullTrace?: ServerFault };
    const { title, fullTrace } = fault;
    // The session could not be renewed because the server was unreachable.
    if (title === 'session_expired') return this.translate.instant('COMUN_LOADING_DATA_ERROR');
    // Only reported while unsaved input keeps the login page from opening.
    if (title === 'wrong_login') return this.translate.instant('COMUN_PASSWORD_REFUSED');
    if (isAccessError(error)) return this.translate.instant('COMUN_LOADING_DATA_ERROR_ACCESS');
    const text = error instanceof UserText ? error.message : typeof error === 'string' && error;
    const usual = isCrash(error) ? 'COMUN_SERVER_FAILED' : 'COMUN_LOADING_DATA_ERROR';
    return getServerText(fullTrace) || getServerText(fault) || this.translate.instant(text || usual);
  }
}

/** 0 on pages without tabs. */
const getTabBarHeight = () => document.querySelector<HTMLElement>('ion-tab-bar')?.offsetHeight ?? 0;

const locks = (options?: string | LoadingOptions) => (Object(options) as LoadingOptions).backdropDismiss === false;
