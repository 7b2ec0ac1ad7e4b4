import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { FallbackPicture, Placeholder } from '../../../shared/pictures/fallback-picture';
import { Badge } from '../../../shared/records/record-rows';

/** The content of a record's card in a list. */
export interface RecordCardData {
  title: string;
  subtitle?: string | false;
  badge?: Badge;
  /** Shown in bold at the right edge, so that the user can compare the amounts of a list. */
  amount?: string | number | false;
  picture?: string;
  /** Shown when the picture fails to load; a person by default. */
  placeholder?: Placeholder;
  /** Facts without a value, or with 0, are hidden. The label is a translation key. */
  facts: { icon: string; label?: string; value?: string | number | false }[];
}

/** A record in a list of the back office. */
@Component({
  selector: 'app-record-card',
  imports: [FallbackPicture, IonBadge, IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'article' },
  templateUrl: './record-card.html',
  styleUrl: './record-card.css',
})
export class RecordCard {
  readonly card = input.required<RecordCardData>();
  readonly canEdit = input(false);
  readonly view = output<void>();
  readonly edit = output<void>();

  /** Part of the buttons' accessible labels. */
  protected readonly name = computed(() => [this.card().title, this.card().subtitle].filter(Boolean).join(', '));
}
