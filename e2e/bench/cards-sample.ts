import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal, Type } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AgencyItemList } from '../../src/app/catalogue/agency/agency-item-list';
import { ActivityItemList } from '../../src/app/catalogue/cards/activity-item-list';
import { AssistItemList } from '../../src/app/catalogue/cards/assist-item-list';
import { DestinyItemList } from '../../src/app/catalogue/cards/destiny-item-list';
import { ExcursionItemList } from '../../src/app/catalogue/cards/excursion-item-list';
import { LodgingItemList } from '../../src/app/catalogue/cards/lodging-item-list';
import { PackageItemList } from '../../src/app/catalogue/cards/package-item-list';
import { PlaceItemList } from '../../src/app/catalogue/cards/place-item-list';
import { ProductItemList } from '../../src/app/catalogue/cards/product-item-list';
import { TransportItemList } from '../../src/app/catalogue/cards/transport-item-list';
import { encodeQuery } from '../../src/app/catalogue/services/catalogue-query';
import {
  AgencyListFields,
  DestinyListFields,
  PlaceListFields,
  ProductListFields,
} from '../../src/app/catalogue/services/field-tables';
import { OdooService } from '../../src/app/core/server/odoo-service';

/** Every card list, with records from the server. */
@Component({
  selector: 'app-cards-sample',
  imports: [IonContent, NgComponentOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content class="ion-padding">
      @for (kind of kinds; track kind.route) {
        <h2>{{ kind.route }}</h2>
        <ng-container [ngComponentOutlet]="kind.list" [ngComponentOutletInputs]="kind.inputs()" />
      }
    </ion-content>
  `,
})
export class CardsSample {
  private readonly odoo = inject(OdooService);

  protected readonly kinds = [
    { route: '/app/lodging', list: LodgingItemList },
    { route: '/app/transport', list: TransportItemList },
    { route: '/app/assistance', list: AssistItemList },
    { route: '/app/package', list: PackageItemList },
    { route: '/app/tour', list: ExcursionItemList },
    { route: '/app/activities', list: ActivityItemList },
    { route: '/app/place', list: PlaceItemList, fields: PlaceListFields },
    { route: '/app/destinies', list: DestinyItemList, fields: DestinyListFields },
    { route: '/app/agencies', list: AgencyItemList, fields: AgencyListFields },
    { route: '/app/transfers', list: ProductItemList },
  ].map(({ route, list, fields = ProductListFields }) => {
    const inputs = signal<Record<string, unknown>>({ accordeon: true, isLoading: true });
    const form = encodeQuery({ fields: { items: fields, pager: [] }, step: 7, page: 1 });
    void this.odoo
      .sendRequestNormal<{ items: unknown[] }>(route, form)
      .then(({ items }) => inputs.set({ accordeon: true, isLoading: false, hasLoadList: true, itemsList: items }));
    return { route, list: list as Type<unknown>, inputs };
  });
}
