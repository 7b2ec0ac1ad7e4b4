import { Routes } from '@angular/router';
import { productRoutes } from './product.routes';
import { toCome } from './to-come';

/** Where the agencies' staff buys: the pages of several areas. */
export const purchasesRoutes: Routes = [...productRoutes, ...toCome('PURCHASES_TITLE')];
