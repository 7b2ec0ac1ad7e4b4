import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadingService } from '../../core/dialogs/loading-service';
import { oneAtATime } from '../../core/lists/one-at-a-time';
import { NavigationHistoryService } from '../../core/navigation/navigation-history-service';
import { RecordState } from '../../core/navigation/navigation-states';
import { firstOf, OnepageCheckoutData } from './onepage-data-service';
import { PaymentService } from './payment-service';

/**
 * Answers what opens the checkout once `reserve` has put something into the cart; that answers false when it has not.
 * To be taken where a page takes its services.
 */
export function checkoutOpener(): (reserve: () => Promise<boolean>) => Promise<void> {
  const payments = inject(PaymentService);
  const loading = inject(LoadingService);
  const navController = inject(NavController);
  const nav = inject(NavigationHistoryService);

  return oneAtATime(async (reserve) => {
    // What may be paid would go with the cart.
    if (!(await payments.mayGoOn())) return;
    const read = async () => {
      if (!(await reserve())) return undefined;
      const data = await payments.readCart();
      if (!firstOf(data.website_sale_order)) throw new Error('The cart is empty.');
      return data;
    };
    // What is being reserved must not change meanwhile: no tap closes the overlay.
    const data = await nav.whileHere(() => loading.during(read, { backdropDismiss: false }));
    if (!data) return;
    const state: RecordState<OnepageCheckoutData> = { data };
    await navController.navigateForward('/app/onepage', { state });
  });
}
