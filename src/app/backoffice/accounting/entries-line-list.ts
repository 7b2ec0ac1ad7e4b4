import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { showMoney } from '../../core/language/show-money';
import { Many2onePair } from '../../core/server/records';
import { DateMultiFormatPipe } from '../../shared/date-multi-format-pipe';
import { InfoBoxComponent } from '../../shared/info-box-component';
import { ListEnd } from '../../shared/list-end';
import { LoadErrorBox } from '../../shared/load-error-box';
import { OrderLineCard, OrderLineFact } from '../../shared/order-line-card';

export interface EntryLine {
  id: number;
  name: string | false;
  partner_id: Many2onePair | false;
  account_id: Many2onePair | false;
  debit: number;
  credit: number;
  date_maturity: string | false;
}

/** What an entry moves between the accounts. */
@Component({
  selector: 'accounting-entries-line-list',
  imports: [InfoBoxComponent, ListEnd, LoadErrorBox, OrderLineCard, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let lines = data().lines;
    @if (lines) {
      @for (line of lines; track line.id) {
        <app-order-line-card [name]="line.name || '--'" [facts]="factsOf(line)" />
      } @empty {
        <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
      }
    } @else if (lines === false) {
      <app-load-error-box (reload)="reload.emit()" />
    } @else {
      <app-list-end [busy]="true" />
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 8px 0 16px;
    }
  `,
})
export class EntriesLineList {
  private readonly dates = new DateMultiFormatPipe();

  /** Its lines are undefined until they have come, and false when they cannot be read. */
  readonly data = input.required<{ lines?: EntryLine[] | false }>();
  readonly reload = output<void>();

  protected factsOf(line: EntryLine): OrderLineFact[] {
    const { partner_id, account_id, debit, credit, date_maturity } = line;
    const name = (icon: string, label: string, pair: Many2onePair | false) => ({
      icon,
      label,
      value: pair && (pair[1] || '--'),
      isWide: true,
    });
    return [
      name('business-outline', 'CRM_COMMERCIAL_PARTNER', partner_id),
      name('document-outline', 'CRM_SALE_ORDENLINE_ACCOUNT', account_id),
      { icon: 'arrow-down-outline', label: 'CRM_JOURNALENTRIES_DEBIT', value: showMoney(debit) },
      { icon: 'arrow-up-outline', label: 'CRM_JOURNALENTRIES_CREDIT', value: showMoney(credit) },
      {
        icon: 'calendar-outline',
        label: 'CRM_JOURNALENTRIES_DUEDATE',
        value: date_maturity && this.dates.transform(date_maturity, 'DD/MM/YYYY', true),
      },
    ].filter((fact): fact is typeof fact & OrderLineFact => !!fact.value);
  }
}
