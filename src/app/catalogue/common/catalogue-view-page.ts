import { computed, Directive, inject, OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { ListPager } from '../../core/lists/list-pager';
import { ItemViewState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { injectOutdatedCheck } from '../../core/navigation/page-renewal';
import { openPicture } from '../../shared/picture-viewer';
import { openQrView } from '../../shared/qr-view-component';
import { RecordRow } from '../../shared/record-rows';
import { openShareMenu } from '../../shared/share-social-menu-component';
import { VotableRecord } from '../../shared/vote-buttons';
import { OfferCount } from '../cards/offer-counts';
import { ViewRecord } from '../services/catalogue-records';
import { WallDataService } from '../services/wall-data-service';

/** The detail page of one record. Subclasses describe one kind of record, and `CatalogueView` is the template. */
@Directive()
export abstract class CatalogueViewPage<T extends ViewRecord> implements OnInit {
  private readonly loading = inject(LoadingService);
  private readonly wall = inject(WallDataService);
  private readonly dialogs = inject(DialogService);
  private readonly routeId = parseInt(inject(ActivatedRoute).snapshot.params['id'], 10);
  private readonly state = injectOpeningState<object>();
  private readonly reads = new LatestLoad();
  private readonly isOutdated = injectOutdatedCheck();

  /** Loads records and builds the addresses of their pictures. Parts of another record need no `getItemData`. */
  protected abstract readonly getData: { getItemData?(id: number): Promise<T>; getImg(id: number): string };
  abstract readonly icon: string;
  /** Shown before each subtitle. */
  readonly subtitleIcon?: string;
  /** The model for votes and sharing; empty for parts of another record, which have neither. */
  readonly socialModel: string = 'product.template';
  readonly hasQr: boolean = true;
  /** Shows a notice in place of a missing description. */
  readonly showsMissingDescription: boolean = true;
  /** Cuts a long description until the user taps "Read more". */
  readonly shortensDescription: boolean = true;

  /** The id of the visible record, or of the record that is loading. */
  readonly id = signal(this.routeId);
  readonly data = signal<T | undefined>(undefined);
  /** The ids of the list that the view was opened from. */
  readonly pages = signal<readonly number[] | undefined>(undefined);
  /** Why the record could not be loaded. */
  readonly error = signal<unknown>(undefined);
  /** Set when the page shows parts of another record: the pager then steps through them without a request. */
  readonly parts = signal<readonly T[] | undefined>(undefined);
  readonly votes = computed(() => {
    const record = this.data();
    return record && isVotable(record) ? record : undefined;
  });

  constructor() {
    this.wall.shareVotes(() => {
      const record = this.votes();
      return { [this.socialModel]: record ? [record] : [] };
    });
  }

  ngOnInit(): void {
    this.open(this.state);
  }

  ionViewWillEnter(): void {
    if (this.isOutdated()) void this.updateData();
  }

  /** The texts below the name. */
  abstract subtitles(record: T): (string | false | undefined)[];

  abstract rows(record: T): RecordRow[];

  /** Further rows, right below the description. */
  details?(record: T): RecordRow[];

  /** Numbers above the description, such as the offers at a place. */
  counts?(record: T): OfferCount[];

  /** Shows the record that the navigation brings along, and loads the rest unless that record is complete. */
  protected open(state: object = {}): void {
    const { preData, itemsPages }: ItemViewState<T & { firstTime?: boolean }> = state;
    this.data.set(preData);
    this.pages.set(itemsPages);
    if (!preData?.firstTime) void this.updateData();
  }

  /** Shows one of the parts of another record, such as the rooms of a lodging. */
  protected openPart(parts: readonly T[] = []): void {
    this.parts.set(parts);
    this.pages.set(ListPager.getListofPages(parts));
    void this.updateData();
  }

  async updateData(id = this.id()): Promise<void> {
    this.id.set(id);
    const parts = this.parts();
    if (parts) return this.data.set(parts.find((part) => part.id === id));
    this.error.set(undefined);
    const read = this.reads.run(() => this.getData.getItemData!(id));
    void this.loading.during(() => read);
    try {
      const record = await read;
      if (record !== overtaken) this.data.set(record);
    } catch (error) {
      this.id.set(this.data()?.id ?? id);
      this.error.set(error);
    }
  }

  getImagenTop({ id }: T): string {
    return this.getData.getImg(id);
  }

  onClick_OpenImage(record: T): void {
    void openPicture(this.dialogs, this.getImagenTop(record), record.name);
  }

  onClick_QR({ id }: T): void {
    void openQrView(this.dialogs, `/web/image/${this.socialModel}/${id}`);
  }

  onClick_Share(event: Event, record: T): void {
    void openShareMenu(this.dialogs, event, record);
  }

  onClick_Social_Like(record: VotableRecord): void {
    void this.wall.setSocialLike(record, this.socialModel);
  }

  onClick_Social_disLike(record: VotableRecord): void {
    void this.wall.setSocialDisLike(record, this.socialModel);
  }
}

const isVotable = <T extends ViewRecord>(record: T): record is T & VotableRecord => record.likes !== undefined;
