import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { TranslatePipe } from '@ngx-translate/core';
import { OutsideHtml } from './outside-html';

/** A mark on a record; its style is a class of src/theme/badges.css. */
export interface Badge {
  text: string;
  style: string;
}

/** A fact about a record: a text, or several that stand side by side. */
export interface RecordRow {
  /** The key of its name. */
  label: string;
  value?: string | number | false;
  /** What a tap on the value does. */
  tap?: () => void;
  /** What stands where there is no value, "--" unless said. */
  missing?: string;
  /** What a tap on that does. */
  fill?: () => void;
  chips?: readonly string[] | null;
  /** What a tap on one of them does, told its position. */
  tapChip?: (position: number) => void;
  badges?: readonly Badge[];
  /** A text with markup, in place of the value. */
  html?: string | false;
  /** Left out where others read "--". */
  optional?: boolean;
}

/** What there is to know of a record, line by line; `ruled`, the values stand below each other, with lines between them. */
@Component({
  selector: 'app-record-rows',
  imports: [IonBadge, OutsideHtml, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.ruled]': 'ruled()' },
  templateUrl: './record-rows.html',
  styleUrl: './record-rows.css',
})
export class RecordRows {
  readonly rows = input.required<readonly RecordRow[]>();
  readonly ruled = input(false, { transform: booleanAttribute });

  /** Some names bring one. */
  protected readonly ownColon = /:$/;
  /** As the server stores an empty text with markup. */
  protected readonly noText = /^(false|\s*|<p><br><\/p>)$/;
  protected readonly shown = computed(() =>
    this.rows().filter(({ value, chips, optional }) => !optional || value || chips?.length),
  );
}
