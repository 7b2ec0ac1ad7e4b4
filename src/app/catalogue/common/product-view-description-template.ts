import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';

/** The description of a record. A long one shows in part until somebody wants to read on, and the next one too then. */
@Component({
  selector: 'app-product-view-description',
  imports: [IonButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <p [class.short]="isLong() && !viewMoreDescription()">{{ text() || ('COMUN_NO_DESCRIPTION' | translate) }}</p>
    @if (isLong()) {
      <ion-button
        fill="clear"
        size="small"
        [attr.aria-expanded]="viewMoreDescription()"
        (click)="viewMoreDescription.set(!viewMoreDescription())"
      >
        {{ (viewMoreDescription() ? 'COMUN_READ_LESS' : 'COMUN_READ_MORE') | translate }}
      </ion-button>
    }
  `,
  styles: `
    p {
      max-height: max-content;
      margin: 0;
      overflow: hidden;
      line-height: 1.5;
      text-align: justify;
      hyphens: auto;
      overflow-wrap: anywhere;
      white-space: pre-line;
      interpolate-size: allow-keywords;
      transition: max-height 0.8s;
    }

    .short {
      max-height: 60px;
      mask: linear-gradient(black 50%, transparent);
    }

    ion-button {
      display: block;
      width: fit-content;
      height: 44px;
      margin: 0 0 0 auto;
    }
  `,
})
export class ProductViewDescriptionTemplate {
  readonly text = input.required<string | false>();
  readonly shortens = input.required<boolean>();

  protected readonly isLong = computed(() => this.shortens() && (this.text() || '').length > 50);
  protected readonly viewMoreDescription = signal(false);
}
