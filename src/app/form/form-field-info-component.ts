import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Moves the focus to the notice that has stopped a save, because screen readers announce only a new one. The focus of the
 * field itself would open the keyboard.
 */
export function focusNotice(host: HTMLElement): void {
  if (document.activeElement?.matches('input, textarea')) return;
  host.querySelector<HTMLElement>('app-form-field-info [tabindex]')?.focus({ preventScroll: true });
}

/** A notice below a form field, by default that the field is required. */
@Component({
  selector: 'app-form-field-info',
  imports: [IonIcon, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The host is always in the page, so that screen readers announce a notice that appears.
  host: { 'aria-live': 'polite' },
  template: `
    @if (showWhen()) {
      <div [attr.tabindex]="msgColor() === 'danger' ? -1 : null" [style.color]="'var(--ion-color-' + msgColor() + ')'">
        <ion-icon [name]="msgIcon()" aria-hidden="true" />
        <span [innerHTML]="msgVar() || ('FORM_ERROR_NO_FIELD' | translate: { field: '' })"></span>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    div {
      display: flex;
      gap: 8px;
      margin: 4px 0 8px;
      padding: 8px 12px;
      border-radius: 12px;
      background: color-mix(in srgb, currentcolor 10%, transparent);
      font-size: 0.875rem;
      line-height: 1.25rem;
    }

    ion-icon {
      flex: none;
      font-size: 20px;
    }

    span {
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class FormFieldInfoComponent {
  readonly showWhen = input.required<boolean>();
  /** May contain HTML, which Angular sanitizes. */
  readonly msgVar = input<string>();
  readonly msgIcon = input('information-circle-outline');
  /** A colour name of the theme. */
  readonly msgColor = input('danger');
}
