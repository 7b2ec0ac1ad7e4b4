import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { EntryList } from '../../shared/entry-list';
import { InfoBoxComponent } from '../../shared/info-box-component';
import { ListEnd } from '../../shared/list-end';
import { LoadErrorBox } from '../../shared/load-error-box';

/** Shows its content once the list in it has come; till then how it is with the list. */
@Component({
  selector: 'app-related-list',
  imports: [InfoBoxComponent, ListEnd, LoadErrorBox, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (list().failed()) {
      <app-load-error-box (reload)="list().retry()" />
    } @else if (!list().entries()) {
      <app-list-end busy />
    } @else if (list().entries()?.length || showsEmpty()) {
      <ng-content />
    } @else {
      <app-info-box iconName="information-circle-outline" [msgText]="'COMUN_LABEL_NODATALIST' | translate" />
    }
  `,
})
export class RelatedList {
  readonly list = input.required<EntryList<unknown>>();
  /** Whether the content itself tells that there is nothing. */
  readonly showsEmpty = input(false, { transform: booleanAttribute });
}
