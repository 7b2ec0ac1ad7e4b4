/*
 * Keeps a single position in the phone's storage and later leads the user back to it.
 * `setPosition` is called before the login and `doRecoveryPosition` after it, which hands over to
 * the flight service, the router or the product service, depending on the shape of the position.
 */
import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PositionRecord } from '../../core/server/records';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { FlightDataService } from './flight-data-service';
import { ProductDataService } from './product-data-service';

/**
 * One key without a user id, so a new position replaces the one before.
 */
const storageKey = 'objectpositionrecovery';

/** Stores the page to reopen after a login. It survives a restart of the app. */
@Injectable({ providedIn: 'root' })
export class RecoveryPositionService {
  private readonly localConfig = inject(LocalConfigService);
  private readonly navController = inject(NavController);
  private readonly products = inject(ProductDataService);
  private readonly flights = inject(FlightDataService);

  setPosition(position: PositionRecord): void {
    this.localConfig.setObject(storageKey, position);
  }

  getPosition(): PositionRecord | null {
    return this.localConfig.getObject<PositionRecord>(storageKey);
  }

  removePosition(): void {
    this.localConfig.removeObject(storageKey);
  }

  /** Reopens the page, once. */
  doRecoveryPosition(): void {
    const position = this.getPosition();
    if (!position) return;
    // Removed before anything opens, so that a page that fails to open isn't tried again after the
    // next login.
    this.removePosition();
    // Flights `[12, 15]` open as a round trip; with 0 or nothing in second place, flight 12 opens
    // as one way.
    if ('flights' in position) void this.flights.openItemView(position.flights[0], position.flights[1]);
    else if (position.isDirectPage) void this.navController.navigateForward(position.pageName);
    else void this.products.onProductTemplateSelected(position.id, position.itemsPages, position.hab_selected);
  }
}
