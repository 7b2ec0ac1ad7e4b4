import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadingService } from '../../core/dialogs/loading-service';
import { oneAtATime } from '../../core/lists/one-at-a-time';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { CheckoutState, firstOf } from './onepage-data-service';
import { PaymentService } from './payment-service';

/**
 * Returns a function that opens the checkout after `reserve` has filled the cart. `reserve` resolves with false if it
 * could not. The order's note begins with `facts`. Needs an injection context.
 */
export function checkoutOpener(): (reserve: () => Promise<boolean>, facts?: string) => Promise<void> {
  const payments = inject(PaymentService);
  const loading = inject(LoadingService);
  const navController = inject(NavController);
  const nav = inject(NavigationHistoryService);

  return oneAtATime(async (reserve, facts = '') => {
    // A reservation would replace an order in the cart that may already be paid.
    if (!(await payments.mayGoOn())) return;
    const read = async () => {
      await payments.confirmPaidOrder();
      if (!(await reserve())) return undefined;
      const data = await payments.readCart();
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
