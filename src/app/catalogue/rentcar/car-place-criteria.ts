import { computed, linkedSignal } from '@angular/core';
import { OriginCriterion } from '../filter/origin-criterion';
import { OriginOption } from '../filter/origin-option';
import { AppListQuery } from '../services/catalogue-query';

/** The same places are offered for pickup and return. Up to two search terms, which are no places, may precede them. */
const places = ['/search/rental_car/pickup?name=', 2] as const;

export class PickupCriterion extends OriginCriterion {
  constructor() {
    super('RENTALCAR_PICKUP', 'pickup_place', ...places);
  }
}

/** Once the user has chosen a place of pickup, the list also offers "the same place". */
export class DeliverCriterion extends OriginCriterion {
  private readonly hasSame = linkedSignal<boolean, boolean>({
    source: () => this.pickup.chosen().length > 0,
    computation: (isChosen, previous) => isChosen || !!previous?.value,
  });
  private readonly same = computed((): OriginOption => {
    const group = { id: 'same', text: this.translate.instant('RENTALCAR_DELIVER') };
    return { id: 1, model: 'same', vid: '1same', text: this.translate.instant('RENTALCAR_DELIVER_PICKUP'), group };
  });
  override readonly entries = computed(() => {
    const entries = this.list.entries();
    return entries && this.hasSame() ? [this.same(), ...entries] : entries;
  });

  constructor(private readonly pickup: PickupCriterion) {
    super('RENTALCAR_DELIVER', 'deliver_place', ...places);
  }

  override query(): AppListQuery {
    const [place] = this.chosen();
    if (place?.model === 'same') return { deliver_place: this.pickup.query()['pickup_place'] };
    return place ? { ...super.query(), use_different_pickup_location: 'on' } : {};
  }
}
