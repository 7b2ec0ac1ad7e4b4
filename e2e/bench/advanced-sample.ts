import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { AdvancedFilterPage, AdvancedFilterResult } from '../../src/app/catalogue/advanced-filter/advanced-filter-page';
import { DialogService } from '../../src/app/core/dialogs/dialog-service';

/** Opens the advanced filter with the criteria in the URL and with its last result. */
@Component({
  selector: 'app-advanced-sample',
  imports: [IonButton, IonContent, JsonPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <ion-button (click)="open()">Open</ion-button>
      <pre>{{ answers() | json }}</pre>
    </ion-content>
  `,
})
export class AdvancedSample {
  private readonly dialogs = inject(DialogService);
  private readonly listFilters: readonly string[] = inject(ActivatedRoute)
    .snapshot.params['criteria'].split(',')
    .filter(Boolean);
  private last?: AdvancedFilterResult;
  protected readonly answers = signal<readonly unknown[]>([]);

  protected async open(): Promise<void> {
    const { current, currentConfig } = this.last ?? {};
    const inputs = { listFilters: this.listFilters, current, currentConfig };
    const options = { label: 'COMUN_FILTERBY', cssClass: 'customAlertBig' };
    const answer = await this.dialogs.ask<AdvancedFilterResult | false>(AdvancedFilterPage, inputs, options);
    if (answer) this.last = answer;
    this.answers.update((answers) => [...answers, answer ?? 'nothing']);
  }
}
