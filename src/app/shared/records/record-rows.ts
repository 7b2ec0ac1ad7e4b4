import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe } from '@ngx-translate/core';
import { hasText } from '../../core/html/has-text';
import { OutsideHtml } from '../texts/outside-html';

/** A coloured badge. Its style is a class of src/theme/badges.css. */
export interface Badge {
  text: string;
  style: string;
}

/** A labelled value of a record, or several values side by side. */
export interface RecordRow {
  /** A translation key. */
  label: string;
  value?: string | number | false;
  /** Called when the user taps the value. */
  tap?: () => void;
  /** The text for an empty value, by default "--". */
  missing?: string;
  /** Called when the user taps the text for an empty value. */
  fill?: () => void;
  chips?: readonly string[] | null;
  /** Called with the index of a chip that the user taps. */
  tapChip?: (position: number) => void;
  badges?: readonly Badge[];
  /** How many chips, badges or names are still loading. Grey shapes reserve their space. */
  awaited?: number;
  /** Shown instead of the value. */
  html?: string | false;
  /** Hidden when empty; other rows show "--". */
  optional?: boolean;
}

/** Shows values of a record, one per row. With `ruled`, the values form a column and lines separate the rows. */
@Component({
  selector: 'app-record-rows',
  imports: [IonBadge, IonSkeletonText, OutsideHtml, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.ruled]': 'ruled()' },
  templateUrl: './record-rows.html',
  styleUrl: './record-rows.css',
})
export class RecordRows {
  readonly rows = input.required<readonly RecordRow[]>();
  readonly ruled = input(false, { transform: booleanAttribute });

  /** Some labels already end with a colon. */
  protected readonly ownColon = /:$/;
  protected readonly hasText = hasText;
  protected readonly shapes = (count = 0) => Array.from({ length: count });
  protected readonly shown = computed(() =>
    this.rows().filter(({ value, chips, optional }) => !optional || value || chips?.length),
  );
}
