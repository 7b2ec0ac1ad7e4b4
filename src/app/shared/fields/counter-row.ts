/*
 * Shows a number between a minus and a plus button and writes each click back through the two-way
 * `count` model, so the parent's value changes at once. The limits work only by disabling the
 * buttons: minus at or below `min`, plus at or above `max`.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** A count with two buttons that change it by one, between `min` and `max`. */
@Component({
  selector: 'app-counter-row',
  imports: [IonButton, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="label">
      {{ label() }}
      @if (subLabel()) {
        <small>{{ subLabel() }}</small>
      }
    </div>
    <ion-button
      fill="clear"
      [disabled]="count() <= min()"
      [attr.aria-label]="('COMUN_LABEL_LESS' | translate) + ': ' + label()"
      (click)="count.set(count() - 1)"
    >
      <ion-icon slot="icon-only" name="remove-circle" aria-hidden="true" />
    </ion-button>
    <output>{{ count() }}</output>
    <ion-button
      fill="clear"
      [disabled]="count() >= max()"
      [attr.aria-label]="('COMUN_LABEL_MORE' | translate) + ': ' + label()"
      (click)="count.set(count() + 1)"
    >
      <ion-icon slot="icon-only" name="add-circle" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding: 8px 4px 8px 16px;
    }

    .label {
      flex: 1;
      font-weight: 600;
    }

    small {
      display: block;
      color: var(--app-muted);
      font-weight: 400;
    }

    output {
      min-width: 2ch;
      font-size: 1.125rem;
      font-variant-numeric: tabular-nums;
      text-align: center;
    }
  `,
})
export class CounterRow {
  readonly label = input.required<string>();
  readonly subLabel = input<string>();
  /**
   * A bound value is not clamped. With `max` 4 and a count of 6, the row shows 6, plus is disabled
   * and minus leads to 5.
   */
  readonly count = model.required<number>();
  readonly min = input(0);
  /**
   * Infinity keeps `count() >= max()` false for every finite count, so plus has no upper limit
   * unless the parent sets one.
   */
  readonly max = input(Infinity);
}
