import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NoFalsePipe } from './no-false-pipe';

/** A fact about a record: a text, or several that stand side by side. */
export interface RecordRow {
  /** The key of its name. */
  label: string;
  value?: string | false;
  chips?: readonly string[] | null;
  /** Left out where others read "--". */
  optional?: boolean;
}

/** What there is to know of a record, line by line. */
@Component({
  selector: 'app-record-rows',
  imports: [NoFalsePipe, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (row of shown(); track row.label) {
        <div>
          <dt>{{ row.label | translate }}:</dt>
          @for (chip of row.chips; track $index) {
            <dd>
              <span>{{ chip }}</span>
            </dd>
          } @empty {
            <dd>{{ row.value | noFalse }}</dd>
          }
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      gap: 10px;
      margin: 0;
    }

    div {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 4px 6px;
    }

    dt {
      font-weight: 650;
    }

    dd {
      min-width: 0;
      margin: 0;
      overflow-wrap: anywhere;
    }

    span {
      display: inline-block;
      padding: 2px 10px;
      border-radius: 14px;
      background: var(--ion-background-color-step-100);
      font-size: 14px;
    }

    dd:not(:last-child)::after {
      content: ' /';
      color: var(--app-muted);
    }
  `,
})
export class RecordRows {
  readonly rows = input.required<readonly RecordRow[]>();

  protected readonly shown = computed(() =>
    this.rows().filter(({ value, chips, optional }) => !optional || value || chips?.length),
  );
}
