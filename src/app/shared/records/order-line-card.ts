/*
 * Displays an order line as a name above a grid of labelled values. The card holds no state and
 * changes no data: the parent supplies ready texts as inputs and reacts to the `edit` and `delete`
 * events. `saleLineFacts` builds such values for a sale and leaves out empty ones, since the card
 * itself draws a row for every fact it gets.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** A value on the card, with a translation key as its label. */
export interface OrderLineFact {
  /**
   * Also identifies the fact in the template's loop, so it should occur once per card.
   */
  label: string;
  /**
   * Shown as it is, so numbers, money and percentages must be formatted beforehand.
   */
  value: string;
  /**
   * The name of an `ion-icon` to put before the label; without it, the label stands alone.
   */
  icon?: string;
  /** Whether the value takes a whole row. */
  isWide?: boolean;
}

/** The card of an order line, with buttons to edit and delete it if `canEdit` is set. */
@Component({
  selector: 'app-order-line-card',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'article' },
  template: `
    @if (canEdit()) {
      <div class="tools">
        <button type="button" [attr.aria-label]="('COMUN_LABEL_EDIT' | translate) + ' ' + name()" (click)="edit.emit()">
          <ion-icon name="create" aria-hidden="true" />
        </button>
        <button
          type="button"
          [attr.aria-label]="('COMUN_BTN_REMOVE' | translate) + ' ' + name()"
          (click)="delete.emit()"
        >
          <ion-icon name="trash" aria-hidden="true" />
        </button>
      </div>
    }
    <button type="button" class="name" [disabled]="!canEdit()" (click)="edit.emit()">{{ name() }}</button>
    <dl>
      @for (fact of facts(); track fact.label) {
        <div [class.wide]="fact.isWide">
          <dt>
            @if (fact.icon) {
              <ion-icon [name]="fact.icon" aria-hidden="true" />
            }
            {{ fact.label | translate }}
          </dt>
          <dd>{{ fact.value }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: block;
      margin: 0 16px 8px;
      padding: 10px 14px;
      border-radius: 14px;
      background: var(--ion-card-background);
      box-shadow: var(--app-shadow);
      overflow-wrap: anywhere;
    }

    button {
      padding: 0;
      border: 0;
      background: none;
      color: var(--ion-color-primary);
      font: inherit;
    }

    .name {
      color: inherit;
      font-weight: 650;
      line-height: 1.3;
      text-align: start;
      white-space: pre-line;
    }

    /* A wider name would begin below the tools. */
    .tools + .name {
      max-width: calc(100% - 78px);
    }

    dl {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(5.5rem, 1fr));
      column-gap: 12px;
      clear: both;
      margin: 0;

      /* Labels and values are in separate rows, so that a label that wraps doesn't misalign the values. */
      div {
        display: grid;
        grid-row: span 2;
        grid-template-rows: subgrid;
        align-items: start;
      }
    }

    .wide {
      grid-column: 1 / -1;
    }

    dt {
      align-self: end;
      padding-top: 6px;
      color: var(--app-muted);
      font-size: 0.75rem;
      line-height: 1.3;
    }

    dt ion-icon {
      vertical-align: -2px;
    }

    dd {
      margin: 0;
      font-size: 0.875rem;
      font-variant-numeric: tabular-nums;
      /* On phones, Ionic forbids it for the whole app. */
      user-select: text;
    }

    .tools {
      float: inline-end;
      margin: -8px -10px 0 0;

      button {
        width: 44px;
        height: 44px;
        font-size: 20px;
      }
    }
  `,
})
export class OrderLineCard {
  readonly name = input.required<string>();
  readonly facts = input.required<readonly OrderLineFact[]>();
  /**
   * False removes both tool buttons and disables the name's button, so the card then emits neither
   * event. The name stays readable, as its colour is inherited.
   */
  readonly canEdit = input(false);
  /**
   * Emitted by the pencil and also by a tap on the name.
   */
  readonly edit = output<void>();
  /**
   * Emitted at once on a tap, without a question to the user, so a confirmation is up to the
   * parent.
   */
  readonly delete = output<void>();
}
