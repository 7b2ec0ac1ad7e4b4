import { computed, Directive, inject } from '@angular/core';
import { DialogService } from '../../core/dialogs/dialog-service';
import { ListPager } from '../../core/lists/list-pager';
import { VotableRecord } from '../../shared/changes/vote-buttons';
import { openQrView } from '../../shared/dialogs/qr-view-component';
import { openShareMenu } from '../../shared/dialogs/share-social-menu-component';
import { openPicture } from '../../shared/pictures/picture-viewer';
import { RecordRow } from '../../shared/records/record-rows';
import { RecordViewPage } from '../../shared/records/record-view-page';
import { OfferCount } from '../cards/offer-counts';
import { ViewRecord } from '../services/catalogue-records';
import { WallDataService } from '../services/wall-data-service';

/** The detail page of one record. Subclasses describe one kind of record, and `CatalogueView` is the template. */
@Directive()
export abstract class CatalogueViewPage<T extends ViewRecord> extends RecordViewPage<T> {
  private readonly wall = inject(WallDataService);
  private readonly dialogs = inject(DialogService);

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

  /** Set when the page shows parts of another record: the pager then steps through them without a request. */
  readonly parts?: readonly T[];
  readonly votes = computed(() => {
    const record = this.data();
    return record && isVotable(record) ? record : undefined;
  });

  constructor() {
    super();
    this.wall.shareVotes(() => {
      const record = this.votes();
      return { [this.socialModel]: record ? [record] : [] };
    });
  }

  override ngOnInit(): void {
    if (this.parts) this.pages.set(ListPager.getListofPages(this.parts));
    super.ngOnInit();
  }

  /** The texts below the name. */
  abstract subtitles(record: T): (string | false | undefined)[];

  abstract rows(record: T): RecordRow[];

  /** Further rows, right below the description. */
  details?(record: T): RecordRow[];

  /** Numbers above the description, such as the offers at a place. */
  counts?(record: T): OfferCount[];

  protected read(id: number): Promise<T> {
    return this.getData.getItemData!(id);
  }

  override async updateData(id = this.id()): Promise<void> {
    if (!this.parts) return super.updateData(id);
    this.id.set(id);
    this.data.set(this.parts.find((part) => part.id === id));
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
