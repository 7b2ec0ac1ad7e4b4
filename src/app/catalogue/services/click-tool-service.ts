import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ProductDataService } from './product-data-service';

/** What a link of the website holds, and the view that shows the same in the app; the first match counts. */
const views: readonly [part: string, view: string][] = [
  ['/activity/', '/app/activity/activity-view'],
  ['/assist/', '/app/assist/assist-view'],
  ['/destiny/', '/app/destiny/destiny-view'],
  ['/place/', '/app/place/place-view'],
  ['/product/', ''],
  ['/renthouse/', '/app/renthouse/renthouse-view'],
  ['/rentcar/', '/app/transport/rentcar-view'],
  ['web#model=sale.order', '/app/sales/quotation-view'],
];

/** Opens in the app what a link of the business's website shows. */
@Injectable({ providedIn: 'root' })
export class ClickToolService {
  private readonly navController = inject(NavController);
  private readonly products = inject(ProductDataService);

  /** The text that should hold the record's id: the end of the link, else its "id=". */
  resolveId(link: string): string {
    const mark = link.includes('-') ? link.lastIndexOf('-') : link.lastIndexOf('/');
    return mark > 0 ? link.slice(mark + 1) : (/id=([^&]*)/.exec(link)?.[1] ?? '');
  }

  /** Opens nothing for a link that the app has no view for, or without an id. */
  resolveModel(link: string, id: string | number): void {
    const record = parseInt(String(id), 10);
    const [part, view] = views.find(([part]) => link.includes(part)) ?? [];
    if (!record || !part) return;
    if (view) void this.navController.navigateForward(`${view}/${record}`);
    else void this.products.onProductTemplateSelected(record);
  }
}
