/*
 * Draws a plain list of texts with an icon in front of each. The parent passes the texts and a
 * single flag, which picks the icon and its colour for the whole list, so a mixed list needs two
 * instances.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NoFalsePipe } from '../../shared/texts/no-false-pipe';

/** Short texts, each with a check mark, or with a cross if `areMissing` is set. */
@Component({
  selector: 'app-check-list',
  imports: [IonIcon, NoFalsePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul>
      @for (text of texts(); track $index) {
        <li>
          <ion-icon
            aria-hidden="true"
            [name]="areMissing() ? 'close-outline' : 'checkmark-outline'"
            [color]="areMissing() ? 'medium' : 'primary'"
          />{{ text | noFalse }}
        </li>
      } @empty {
        <li>--</li>
      }
    </ul>
  `,
  styles: `
    ul {
      display: grid;
      gap: 8px;
      margin: 0;
      padding: 0;
      list-style: none;
    }

    li {
      display: flex;
      gap: 8px;
      line-height: 1.4;
      overflow-wrap: anywhere;
    }

    ion-icon {
      flex: none;
      font-size: 1.3em;
    }
  `,
})
export class CheckList {
  readonly texts = input.required<readonly (string | false)[] | undefined>();
  readonly areMissing = input(false);
}
