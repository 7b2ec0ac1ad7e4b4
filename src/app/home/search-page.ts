import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonItemGroup } from '@ionic/angular/ion-item-group';
import { IonLabel } from '@ionic/angular/ion-label';
import type { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../../environments/environment';
import { AgencyFilterService } from '../catalogue/services/agency-filter-service';
import { ClickToolService } from '../catalogue/services/click-tool-service';
import { LatestLoad } from '../core/async/latest-load';
import { PictureService } from '../core/device/picture-service';
import { LoadingService } from '../core/dialogs/loading-service';
import { NavigationHistoryService } from '../core/navigation/navigation-history-service';
import { injectOpeningState } from '../core/navigation/opening-state';
import { OdooService } from '../core/server/odoo-service';
import { toList } from '../core/server/read-answer';
import { unlessRefused } from '../core/server/server-error';
import { SearchBar } from '../shared/fields/search-bar';
import { BackBtnComponent } from '../shared/headers/back-btn-component';
import { InfoBoxComponent } from '../shared/loading/info-box-component';
import { LoadErrorBox } from '../shared/loading/load-error-box';
import { FallbackPicture } from '../shared/pictures/fallback-picture';

/** State of the search page when another page's search bar opens it. */
export interface SearchState {
  search: string;
}

interface SearchBoxItem {
  id: number;
  display_name: string;
  website_url: string | false;
}

interface SearchBoxGroup {
  name: string;
  image_path: string;
  /** Identifies the kind of the records. */
  url?: string | number | false | null;
  items: SearchBoxItem[] | false;
}

/** Groups that don't depend on an agency. */
const groupsWithoutAgency: SearchBoxGroup['url'][] = ['/destinies', '/place'];
/** Groups that the agencies of a brand don't sell. */
const unsoldGroups: SearchBoxGroup['url'][] = ['/experiences', '/event', false, 0, '0', ''];

/** Searches the records of the catalogue by text. */
@Component({
  selector: 'app-search',
  imports: [
    BackBtnComponent,
    FallbackPicture,
    InfoBoxComponent,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonItemDivider,
    IonItemGroup,
    IonLabel,
    IonSkeletonText,
    IonToolbar,
    LoadErrorBox,
    SearchBar,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './search-page.html',
  styleUrl: './search-page.css',
})
export class SearchPage {
  private readonly odoo = inject(OdooService);
  private readonly pictures = inject(PictureService);
  private readonly loading = inject(LoadingService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly clicks = inject(ClickToolService);
  private readonly getUtilsTool = inject(AgencyFilterService);

  private readonly searchBar = viewChild.required<IonSearchbar>('box');
  protected readonly searches = new LatestLoad();

  protected readonly finding = this.searches.isRunning;
  /** The results; undefined before the first search ends. */
  protected readonly datas = signal<SearchBoxGroup[] | undefined>(undefined);

  constructor() {
    const search = injectOpeningState<SearchState>()?.search;
    if (search) void this.getListDatas(search);
  }

  async ionViewWillEnter(): Promise<void> {
    const input = await this.searchBar().getInputElement();
    if (!this.datas()) input.focus();
  }

  /** Clears the page, which stays open and may be visited again. */
  ionViewWillLeave(): void {
    this.searches.drop();
    this.searchBar().value = '';
    this.datas.set(undefined);
  }

  protected doSearch(): void {
    // The search bar emits with a delay, so its current value may be newer.
    const search = this.searchBar().value;
    if (search) void this.getListDatas(search);
  }

  protected onClick_Custom({ website_url, id }: SearchBoxItem): void {
    if (website_url && id) this.clicks.resolveModel(website_url, id);
  }

  protected onClick_Back(): void {
    void this.nav.onClick_BeforePage();
  }

  protected getImg({ image_path }: SearchBoxGroup): string {
    return this.pictures.getPathURL(image_path);
  }

  private async getListDatas(search: string): Promise<void> {
    const find = () => this.find(search);
    try {
      await this.searches.run(find, (groups) => this.datas.set(groups));
    } catch (error) {
      this.datas.set(undefined);
      void this.loading.showError(error);
    }
  }

  private async find(search: string): Promise<SearchBoxGroup[]> {
    const isVostrel = environment.editionName === 'Vostrel';
    const agencies = isVostrel ? await unlessRefused(this.getUtilsTool.findAgency(), []) : [];
    const agency_id = agencies.length ? JSON.stringify(agencies) : undefined;
    const groups = await this.odoo.sendRequest('/website_search/search_box', {
      app: true,
      // Phone keyboards add a space after a word. Blanks alone are a search too.
      search: search.trim() || search,
      agency_id,
    });
    // Offers are shown only if the server has filtered them by the agencies of the brand.
    return toList<SearchBoxGroup>(groups).filter(({ url }) =>
      agency_id ? !unsoldGroups.includes(url) : groupsWithoutAgency.includes(url),
    );
  }
}
