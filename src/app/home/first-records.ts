import { computed, signal } from '@angular/core';
import { AppListQuery, AppPagedResult } from '../catalogue/services/catalogue-query';
import { CatalogueRecord } from '../catalogue/services/catalogue-records';
import { firstPage } from '../catalogue/services/first-destinations';
import { LatestLoad, overtaken } from '../core/async/latest-load';
import { FieldList } from '../core/server/records';

/** The first records of a kind. Only the response to the newest request is used. */
export class FirstRecords<T extends CatalogueRecord> {
  private readonly newest = new LatestLoad();

  readonly items = signal<T[]>([]);
  /** Number of all records of the kind; undefined while loading. */
  readonly total = signal<number | undefined>(undefined);
  readonly isLoading = signal(true);
  /** A kind without records is hidden. */
  readonly isShown = computed(() => this.isLoading() || this.items().length > 0);

  constructor(
    private readonly list: (query: AppListQuery) => Promise<AppPagedResult<T>>,
    private readonly fields: FieldList,
  ) {}

  /** Shows placeholders until the first records arrive. Old records stay visible until the new ones arrive. */
  wait(): void {
    this.isLoading.set(!this.items().length);
  }

  async load(): Promise<void> {
    this.wait();
    try {
      const answer = await this.newest.run(() => this.list(firstPage(this.fields)));
      if (answer === overtaken) return;
      this.total.set(answer.pager.total);
      this.items.set(answer.items);
      this.isLoading.set(false);
    } catch (error) {
      this.isLoading.set(false);
      throw error;
    }
  }

  clear(): void {
    this.items.set([]);
    this.total.set(undefined);
  }
}
