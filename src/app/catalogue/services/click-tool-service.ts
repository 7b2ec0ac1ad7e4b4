import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '../../../environments/environment';
import { timeLimit } from '../../core/async/with-timeout';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { OdooService } from '../../core/server/odoo-service';
import { Domain } from '../../core/server/records';
import { UserService } from '../../core/session/user-service';
import { ProductDataService } from './product-data-service';

/** The staff's view of an order. The server refuses its data to customers, who have a view of their own. */
const staffOrderView = '/app/sales/quotation-view';
const customerOrderView = '/app/myaccount/myprocedures-view';

/** Parts of website links, with the view that shows the same record in the app. The first match is used. */
const views: readonly [part: string, view: string][] = [
  ['/activity/', '/app/activity/activity-view'],
  ['/assist/', '/app/assist/assist-view'],
  ['/destiny/', '/app/destiny/destiny-view'],
  ['/place/', '/app/place/place-view'],
  ['/product/', ''],
  ['/renthouse/', '/app/renthouse/renthouse-view'],
  ['/rentcar/', '/app/transport/rentcar-view'],
  ['web#model=sale.order', staffOrderView],
];

/** The link without query and fragment, which may contain other ids and paths, such as those of a campaign. */
const pathOf = (link: string): string => link.split(/[?#]/, 1)[0];

/** Opens the app's view for a link to the business's website. */
@Injectable({ providedIn: 'root' })
export class ClickToolService {
  private readonly navController = inject(NavController);
  private readonly products = inject(ProductDataService);
  private readonly nav = inject(NavigationHistoryService);
  private readonly users = inject(UserService);
  private readonly odoo = inject(OdooService);

  /** The part of the link that should contain the record's id: the end of the path, or else the "id" parameter. */
  resolveId(link: string): string {
    const path = pathOf(link);
    const mark = path.includes('-') ? path.lastIndexOf('-') : path.lastIndexOf('/');
    return mark > 0 ? path.slice(mark + 1) : (/id=([^&]*)/.exec(link)?.[1] ?? '');
  }

  /** Does nothing if the app has no view for the link, or if the id is missing. */
  resolveModel(link: string, id: string | number): void {
    const record = parseInt(String(id), 10);
    const { length } = pathOf(link);
    // Only the part of an order's link extends beyond the path.
    const [part, view] = views.find(([part]) => link.includes(part) && link.indexOf(part) < length) ?? [];
    if (!record || !part) return;
    if (view === staffOrderView) void this.openOrder(record);
    else if (view) void this.navController.navigateForward(`${view}/${record}`);
    else void this.products.onProductTemplateSelected(record);
  }

  private async openOrder(id: number): Promise<void> {
    const view = await this.nav.prepare(async () =>
      (await this.handlesOrder(id)) ? staffOrderView : customerOrderView,
    );
    if (view) await this.navController.navigateForward(`${view}/${id}`);
  }

  /**
   * Whether the user opens an order as staff. Managers do, unless they have bought it themselves and it doesn't belong to
   * their agency. Other employees do if it belongs to their agency, unless they have bought it themselves.
   */
  private async handlesOrder(id: number): Promise<boolean> {
    const user = await this.users.getUser().catch(() => undefined);
    if (!user) return false;
    const isManager = this.users.belongsGroup(user, environment.managementGroup);
    const domain: Domain = [
      ['id', '=', id],
      isManager ? '|' : '&',
      ['agency_id.agency_user_ids', 'in', user.uid],
      ['partner_id', '!=', user.partner_id || false],
    ];
    const isFound = this.odoo.callList('sale.order', 'search', [domain]).then((ids) => ids.length > 0);
    // The order must also open if the server refuses the search or doesn't respond.
    return Promise.race([isFound, timeLimit().then(() => isManager)]).catch(() => isManager);
  }
}
