import { computed, Directive, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { DialogService } from '../../core/dialogs/dialog-service';
import { LoadingService } from '../../core/dialogs/loading-service';
import { LatestLoad, overtaken } from '../../core/lists/latest-load';
import { ListPager } from '../../core/lists/list-pager';
import { ItemViewState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { openPicture } from '../../shared/picture-viewer';
import { openQrView } from '../../shared/qr-view-component';
import { RecordRow } from '../../shared/record-rows';
import { openShareMenu } from '../../shared/share-social-menu-component';
import { VotableRecord } from '../../shared/vote-buttons';
import { OfferCount } from '../cards/offer-counts';
import { ViewRecord } from '../services/catalogue-records';
import { WallDataService } from '../services/wall-data-service';

/** The view of one record: each kind tells what is special about its own, `CatalogueView` draws it. */
@Directive()
export abstract class CatalogueViewPage<T extends ViewRecord> {
  private readonly loading = inject(LoadingService);
  private readonly wall = inject(WallDataService);
  private readonly dialogs = inject(DialogService);
  private readonly routeId = parseInt(inject(ActivatedRoute).snapshot.params['id'], 10);
  private readonly reads = new LatestLoad();

  /** Where the records and their pictures come from; parts of another record have come with that. */
  protected abstract readonly getData: { getItemData?(id: number): Promise<T>; getImg(id: number): string };
  abstract readonly icon: string;
  /** Of what stands below the name. */
  readonly subtitleIcon?: string;
  /** The model to vote on and to share; empty for what is a part of another record. */
  readonly socialModel: string = 'product.template';
  readonly hasQr: boolean = true;
  /** Says so where there is no description. */
  readonly tellsNoDescription: boolean = true;
  /** Shows a long description in part until somebody wants to read on. */
  readonly shortensDescription: boolean = true;

  /** Of the record on show, or of the one that is being read. */
  readonly id = signal(this.routeId);
  readonly data = signal<T | undefined>(undefined);
  /** The ids of the list that the view was opened from. */
  readonly pages = signal<readonly number[] | undefined>(undefined);
  readonly failed = signal(false);
  /** What a view steps through that reads nothing. */
  readonly parts = signal<readonly T[] | undefined>(undefined);
  readonly votes = computed(() => {
    const record = this.data();
    return record && isVotable(record) ? record : undefined;
  });

  constructor() {
    const state = injectOpeningState<object>();
    // Subclass fields are set after this constructor.
    queueMicrotask(() => this.open(state));
  }

  /** What stands below the name. */
  abstract subtitles(record: T): (string | false | undefined)[];

  abstract rows(record: T): RecordRow[];

  /** What comes before that, right below the description. */
  details?(record: T): RecordRow[];

  /** What there is in numbers, each with the key of its label. */
  counts?(record: T): OfferCount[];

  /** Takes over what the list has read already, and reads what is missing. */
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
    this.failed.set(false);
    const read = this.reads.run(() => this.getData.getItemData!(id));
    void this.loading.during(() => read);
    try {
      const record = await read;
      if (record !== overtaken) this.data.set(record);
    } catch {
      this.id.set(this.data()?.id ?? id);
      this.failed.set(true);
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
