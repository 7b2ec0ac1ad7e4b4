import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ProductRecord } from '../services/catalogue-records';
import { CheckList } from './check-list';

/** What the price of an offer includes, and what it does not. */
@Component({
  selector: 'app-included-services',
  imports: [CheckList, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (half of halves(); track half.label) {
      <div>
        <strong>{{ half.label | translate }}:</strong>
        <app-check-list [texts]="half.texts" [areMissing]="half.areMissing" />
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(150px, 1fr));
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
  readonly record = input.required<Pick<ProductRecord, 'tour_included' | 'tour_excluded'>>();

  protected readonly halves = computed(() => {
    const { tour_included, tour_excluded } = this.record();
    return [
      { label: 'PELARIN_PRODUCT_LABEL_INCLUDED', services: tour_included, areMissing: false },
      { label: 'PELARIN_PRODUCT_LABEL_NOINCLUDED', services: tour_excluded, areMissing: true },
    ].map(({ services, ...half }) => ({ ...half, texts: services?.map(({ display_name }) => display_name) ?? [] }));
  });
}
