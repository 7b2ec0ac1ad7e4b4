/*
 * Turns the two service arrays of a record into two labelled check lists, side by side where the
 * width allows and stacked otherwise. The template hands each half to CheckList together with the
 * flag that picks its icon. With the optional input set, one filled array is enough to show both
 * halves.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ServicesRecord } from '../services/catalogue-records';
import { CheckList } from './check-list';

/** The section with the services that the price includes and excludes. Projected content follows below. */
@Component({
  selector: 'app-included-services',
  imports: [CheckList, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section>
      <h2>{{ 'PELARIN_PRODUCT_LABEL_SERVICES' | translate }}</h2>
      @if (!optional() || record().tour_included.length || record().tour_excluded.length) {
        <div class="halves">
          @for (half of halves(); track half.label) {
            <div>
              <strong>{{ half.label | translate }}:</strong>
              <app-check-list [texts]="half.texts" [areMissing]="half.areMissing" />
            </div>
          }
        </div>
      }
      <ng-content />
    </section>
  `,
  styles: `
    .halves {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 9.5rem), 1fr));
      gap: 16px;
      margin-bottom: 16px;
    }

    strong {
      display: block;
      margin-bottom: 8px;
      font-weight: 650;
    }
  `,
})
export class IncludedServices {
  readonly record = input.required<ServicesRecord>();
  /** Hides both lists when they are empty, instead of showing "--". */
  readonly optional = input(false, { transform: booleanAttribute });

  /**
   * With the services "Guide" and "Lunch" included and none excluded, the first half gets the
   * texts ["Guide", "Lunch"] and the second an empty array, which CheckList shows as "--".
   */
  protected readonly halves = computed(() => {
    const { tour_included, tour_excluded } = this.record();
    // The template tracks the halves by label, so the labels must differ. The map below drops the
    // service records and keeps only their names.
    return [
      { label: 'PELARIN_PRODUCT_LABEL_INCLUDED', services: tour_included, areMissing: false },
      { label: 'PELARIN_PRODUCT_LABEL_NOINCLUDED', services: tour_excluded, areMissing: true },
    ].map(({ services, ...half }) => ({ ...half, texts: services.map(({ display_name }) => display_name) }));
  });
}
