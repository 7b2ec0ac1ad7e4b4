import { inject, Injectable, Type } from '@angular/core';
import type { AlertInput, AlertOptions } from '@ionic/angular';
import { AlertController } from '@ionic/angular/alert-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslateService } from '@ngx-translate/core';
import { LoadingService } from './loading-service';
import { untilClosed } from './open-dialog';

export interface DialogOptions {
  /** The dialog's name for screen readers: a translation key, or the name of a record. */
  label: string;
  cssClass?: string;
}

export interface Choice<Value> {
  /** A text or a translation key. */
  label: string;
  value: Value;
}

/** Opens the app's own dialogs, and alerts for confirmations, choices and short inputs. */
@Injectable({ providedIn: 'root' })
export class DialogService {
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly alerts = inject(AlertController);
  private readonly loading = inject(LoadingService);
  private readonly translate = inject(TranslateService);

  /** Opens a dialog, or with the `event` of a tap a popover there. Resolves with undefined when it is dismissed. */
  async ask<Answer>(
    component: Type<unknown>,
    componentProps: object,
    { label, cssClass }: DialogOptions,
    event?: Event,
  ): Promise<Answer | undefined> {
    const htmlAttributes = { role: 'dialog', 'aria-label': label && this.translate.instant(label) };
    const options = { component, componentProps, cssClass, htmlAttributes };
    const { data } = await untilClosed<Answer>(() =>
      event ? this.popovers.create({ ...options, event, showBackdrop: false }) : this.modals.create(options),
    );
    return data;
  }

  /** Asks the user to confirm. Both parameters are texts or translation keys. */
  async confirm(header: string, message: string): Promise<boolean> {
    return !!(await this.alert(header, { message: this.translate.instant(message) }));
  }

  /** Asks the user to confirm an action. `label` is the text of its button, or the translation key. */
  confirmAction(label: string): Promise<boolean> {
    return this.confirm('COMUN_BTN_CONFIRM', `${this.translate.instant(label)}?`);
  }

  /** Lets the user choose one option. Resolves with undefined when dismissed, without `value` when none is chosen. */
  async choose<Value>(
    header: string,
    options: readonly Choice<Value>[],
    current?: Value,
  ): Promise<{ value?: Value } | undefined> {
    const answer = await this.alert<Value>(header, { inputs: this.toInputs('radio', options, [current]) });
    return answer && { value: answer.values };
  }

  /** Lets the user choose any number of options. Resolves with undefined when dismissed. */
  async chooseSeveral<Value>(
    header: string,
    options: readonly Choice<Value>[],
    current: readonly Value[],
  ): Promise<Value[] | undefined> {
    const answer = await this.alert<Value[]>(header, { inputs: this.toInputs('checkbox', options, current) });
    return answer && (answer.values ?? []);
  }

  /**
   * Lets the user edit a text; `ok` is the translation key of the confirm button. Resolves with undefined when
   * dismissed, but `keep` receives every change.
   */
  async write(header: string, value: string, ok: string, keep: (text: string) => void): Promise<string | undefined> {
    const onInput = ({ target }: Event) => keep((target as HTMLTextAreaElement).value);
    const attributes = { rows: 8, onInput, 'aria-label': this.translate.instant(header) };
    const input: AlertInput = { type: 'textarea', name: 'comment', id: 'comment', value, attributes };
    const answer = await this.alert<{ comment: string }>(header, { inputs: [input] }, ok);
    return answer?.values?.comment;
  }

  /**
   * Lets the user fill in fields until `isComplete` accepts them. Resolves with undefined when dismissed, but `typed`,
   * which holds the first values, receives every change.
   */
  async fill<Values extends Record<string, string>>(
    header: string,
    typed: Partial<Record<string, string>>,
    fields: (AlertInput & { name: keyof Values & string })[],
    ok: string,
    isComplete: (values: Values) => boolean,
  ): Promise<Values | undefined> {
    const inputs = fields.map((field) => {
      const onInput = ({ target }: Event) => (typed[field.name] = (target as HTMLInputElement).value);
      return { ...field, value: typed[field.name], attributes: { ...field.attributes, onInput } };
    });
    const answer = await this.alert<Values>(header, { inputs }, ok, isComplete);
    return answer?.values;
  }

  private toInputs<Value>(
    type: 'radio' | 'checkbox',
    options: readonly Choice<Value>[],
    current: readonly (Value | undefined)[],
  ): AlertInput[] {
    return options.map(({ label, value }) => {
      return { type, label: this.translate.instant(label), value, checked: current.includes(value) };
    });
  }

  private async alert<Value>(
    header: string,
    options: AlertOptions,
    ok = 'COMUN_BTN_OK',
    handler?: (values: Value) => boolean,
  ): Promise<{ values?: Value } | undefined> {
    // It would cover the alert.
    await this.loading.hide();
    const { role, data = {} } = await untilClosed<{ values?: Value }>(() =>
      this.alerts.create({
        // In the iOS style, radio options look like plain text until one is selected.
        mode: 'md',
        header: this.translate.instant(header),
        buttons: [
          { text: this.translate.instant('COMUN_BTN_CANCEL'), role: 'cancel' },
          { text: this.translate.instant(ok), role: 'confirm', handler },
        ],
        ...options,
      }),
    );
    return role === 'confirm' ? data : undefined;
  }
}
