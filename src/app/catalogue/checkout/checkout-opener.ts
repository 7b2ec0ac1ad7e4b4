import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { oneAtATime } from '../../core/async/one-at-a-time';
import { LoadingService } from '../../core/dialogs/loading-service';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { CheckoutState, firstOf } from './onepage-data-service';
import { PaymentService } from './payment-service';

export interface Reservation {
  /** Resolves with false if the selection can't be reserved. The cart is left alone then. */
  check?: () => Promise<boolean>;
  /** Fills the cart. */
  reserve: () => Promise<unknown>;
  /** The beginning of the order's note. */
  facts?: string;
}

/** Returns a function that makes a reservation and opens the checkout. Needs an injection context. */
export function checkoutOpener(): (reservation: Reservation) => Promise<void> {
  const payments = inject(PaymentService);
  const loading = inject(LoadingService);
  const navController = inject(NavController);
  const nav = inject(NavigationHistoryService);

  return oneAtATime(async ({ check, reserve, facts = '' }) => {
    // A reservation would replace an order in the cart that may already be paid.
    if ((await payments.mayGoOn()) !== 'yes') return;
    const read = async () => {
      if (check && !(await check())) return undefined;
      await payments.emptyCart();
      await reserve();
      const data = await payments.getCart();
      if (!firstOf(data.website_sale_order)) throw new Error('The cart is empty.');
      return data;
    };
    // The user must not change the selection meanwhile, so a tap doesn't close the overlay.
    const data = await nav.whileHere(() => loading.during(read, { backdropDismiss: false }));
    if (!data) return;
    const state: CheckoutState = { data, facts };
    await navController.navigateForward('/app/onepage', { state });
  });
}
