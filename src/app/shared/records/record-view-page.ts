import { Directive, inject, OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { loadOfPage, overtaken } from '../../core/async/latest-load';
import { LoadingService } from '../../core/dialogs/loading-service';
import { overlayOfPage } from '../../core/dialogs/overlay-of-page';
import { ItemViewState } from '../../core/navigation/navigation-states';
import { injectOpeningState } from '../../core/navigation/opening-state';
import { injectOutdatedCheck } from '../../core/navigation/page-renewal';
import { RecordId, toRecordId } from '../../core/server/record-id';

/** The page of one record, with a pager through the list that it was opened from. */
@Directive()
export abstract class RecordViewPage<T extends { id: RecordId }> implements OnInit {
  protected readonly loading = inject(LoadingService);
  private readonly overlay = overlayOfPage();
  private readonly reads = loadOfPage();
  private readonly hasOldData = injectOutdatedCheck();
  private readonly opening = injectOpeningState<ItemViewState<T & { firstTime?: boolean }, T['id']>>();

  /** The id of the visible record, or of the record that is loading. */
  readonly id = signal<T['id']>(toRecordId(inject(ActivatedRoute).snapshot.params['id']));
  readonly data = signal<T | undefined>(this.opening?.preData);
  /** The ids of the list that the page was opened from. */
  readonly pages = signal(this.opening?.itemsPages);
  /** Why the record could not be loaded. */
  readonly error = signal<unknown>(undefined);

  protected abstract read(id: T['id']): Promise<T>;

  /** Loads the record, unless the page was opened with all of its data. */
  ngOnInit(): void {
    if (!this.opening?.preData?.firstTime) void this.updateData();
  }

  ionViewWillEnter(): void {
    if (this.hasOldData()) void this.updateData();
  }

  async updateData(id = this.id()): Promise<void> {
    this.id.set(id);
    this.error.set(undefined);
    this.overlay.show();
    try {
      const record = await this.reads.run(() => this.read(id));
      // The newer read hides the overlay.
      if (record === overtaken) return;
      this.data.set(record);
      this.overlay.hide();
    } catch (error) {
      this.id.set(this.data()?.id ?? id);
      await this.fail(error);
    }
  }

  protected fail(error: unknown): Promise<void> {
    this.error.set(error);
    return this.loading.showError(error);
  }
}
