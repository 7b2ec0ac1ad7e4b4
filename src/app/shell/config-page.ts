/*
 * Lets the user choose a language and a currency, and tells the server about it. A choice shows
 * locally at once, while its requests join a single queue that starts with loading the currencies.
 * Each choice ends by renewing the pages through `PageRenewal`, after its own requests, so that
 * they are read again with the new setting. A rejected currency falls back to the last one that
 * the server accepted.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { LangUtils } from '../core/language/lang-utils';
import { PageRenewal } from '../core/navigation/page-renewal';
import { OdooService } from '../core/server/odoo-service';
import { AppLanguage, LocalConfigService } from '../core/settings/local-config-service';
import { ThemeService } from '../core/theme/theme-service';
import { MenuBtnComponent } from '../shared/headers/menu-btn-component';

interface PriceList {
  id: number;
  name: string;
}

/** Settings for language, currency and theme. Each choice takes effect at once. */
@Component({
  selector: 'app-config',
  imports: [
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonList,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    MenuBtnComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './config-page.html',
  styleUrl: './config-page.css',
})
export class ConfigPage {
  private readonly odoo = inject(OdooService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly renewal = inject(PageRenewal);
  protected readonly theme = inject(ThemeService);

  protected readonly lang = inject(TranslateService).currentLang;
  protected readonly currencys = signal<PriceList[]>([]);
  protected readonly currency = signal<number | undefined>(undefined);
  /** The last currency that the server has accepted. */
  private serverCurrency?: number;

  /**
   * The end of the queue. `inTurn` replaces it with a promise that never rejects.
   */
  private lastRequest: Promise<unknown> = Promise.resolve();

  constructor() {
    this.inTurn(() => this.loadCurrencys());
  }

  protected setLang(lang: AppLanguage): void {
    this.localConfig.setLang(lang);
    // Read once, before anything is queued, so that the requests below send this choice even if
    // another one follows while they wait.
    const serverLang = this.localConfig.getServerLang();
    LangUtils.keepChoice(this.odoo, this.localConfig, serverLang);
    if (this.localConfig.isLogin()) {
      this.inTurn(() => LangUtils.setBackEndLang(this.odoo, this.localConfig, serverLang));
    } else {
      // The server stores no language for guests.
      this.odoo.setContextLang(serverLang);
    }
    if (environment.switchWebsiteLanguage) this.inTurn(() => LangUtils.setWebsiteLang(this.odoo, serverLang));
    // Queued last, so the pages reload only when the language requests have ended. Because
    // `inTurn` swallows failures, this also happens when one of them has failed.
    this.inTurn(async () => this.renewal.renew());
  }

  protected setCurrency(id: number): void {
    // Shown before the server answers. If 3 is accepted and the user picks 5 and then 7, a failure
    // of 5 leaves 7 in place. If 7 fails too, the selection returns to 3; had 5 succeeded, it
    // would return to 5.
    this.currency.set(id);
    this.inTurn(async () => {
      try {
        await this.odoo.sendRequestGetChangeWebsiteCurrency(`/app/shop/change_pricelist/${id}`);
        this.serverCurrency = id;
        this.renewal.renew();
      } catch {
        // Keep a currency that was chosen meanwhile.
        if (this.currency() === id) this.currency.set(this.serverCurrency);
      }
    });
  }

  private async loadCurrencys(): Promise<void> {
    const { available, current } = await this.odoo.sendRequest<{ available?: PriceList[]; current?: PriceList }>(
      '/app/shop/available_pricelist',
      {},
    );
    // The list stays empty if the answer has no array. It is filled in the same step as the
    // current currency, so this method can't overwrite a choice made from the list.
    if (Array.isArray(available)) this.currencys.set(available);
    this.serverCurrency = current?.id;
    this.currency.set(this.serverCurrency);
  }

  /** Sends requests one after another, so that the last of two quick choices wins. Ignores failures. */
  private inTurn(request: () => Promise<unknown>): void {
    // Takes a function rather than a promise, because a promise would mean that the request had
    // already started. Without the `catch`, one failure would make `then` skip all later requests.
    this.lastRequest = this.lastRequest.then(request).catch(() => undefined);
  }
}
