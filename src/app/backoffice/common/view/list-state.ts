import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { EntryList } from '../../../shared/loading/entry-list';
import { InfoBoxComponent } from '../../../shared/loading/info-box-component';
import { ListEnd } from '../../../shared/loading/list-end';
import { LoadErrorBox } from '../../../shared/loading/load-error-box';

/**
 * Shows below the entries of a list that the list is loading, has failed to load or is empty. Projected content
 * replaces the spinner.
 */
@Component({
  selector: 'app-list-state',
  imports: [InfoBoxComponent, ListEnd, LoadErrorBox, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (list().failed()) {
      <app-load-error-box (reload)="list().retry()" />
    } @else if (!visibleEntries()) {
      <ng-content><app-list-end busy /></ng-content>
    } @else if (!visibleEntries()?.length && !mayBeEmpty()) {
      <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
    }
  `,
})
export class ListState {
  readonly list = input.required<EntryList<unknown>>();
  /** The visible entries, if they differ from those of `list`. */
  readonly shown = input<readonly unknown[]>();
  /** Leaves an empty list without a notice. */
  readonly mayBeEmpty = input(false, { transform: booleanAttribute });

  protected readonly visibleEntries = computed(() => this.shown() ?? this.list().entries());
}
