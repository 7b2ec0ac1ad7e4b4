import { inject, Injectable, Type } from '@angular/core';
import type { AlertInput, AlertOptions } from '@ionic/angular';
import { AlertController } from '@ionic/angular/alert-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { TranslateService } from '@ngx-translate/core';
import { untilClosed } from './open-dialog';

export interface DialogOptions {
  /** What screen readers call the dialog: a translation key, or the name of a record. */
  label: string;
  cssClass?: string;
}

/** Its label is a text or the key of one. */
export interface Choice<Value> {
  label: string;
  value: Value;
}

/** Opens the app's own dialogs, and asks before something happens. */
@Injectable({ providedIn: 'root' })
export class DialogService {
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly alerts = inject(AlertController);
  private readonly translate = inject(TranslateService);

  /** Answers what the dialog is closed with; nothing when it is left. With the event of a tap it opens below that. */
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

  /** Whether the user agrees; both are texts or the keys of texts. */
  async confirm(header: string, message: string): Promise<boolean> {
    return !!(await this.alert(header, { message: this.translate.instant(message) }));
  }

  /** Lets the user take one of a list. Answers nothing when that is left, and no `value` when none was taken. */
  async choose<Value>(
    header: string,
    options: readonly Choice<Value>[],
    current?: Value,
  ): Promise<{ value?: Value } | undefined> {
    const answer = await this.alert<Value>(header, { inputs: this.toInputs('radio', options, [current]) });
    return answer && { value: answer.values };
  }

  /** Lets the user take any of a list. Answers nothing when that is left. */
  async chooseSeveral<Value>(
    header: string,
    options: readonly Choice<Value>[],
    current: readonly Value[],
  ): Promise<Value[] | undefined> {
    const answer = await this.alert<Value[]>(header, { inputs: this.toInputs('checkbox', options, current) });
    return answer && (answer.values ?? []);
  }

  /**
   * Lets the user change a text; `ok` is the key of what ends it. Answers nothing when that is left: `keep` hears of
   * each change.
   */
  async write(header: string, value: string, ok: string, keep: (text: string) => void): Promise<string | undefined> {
    const onInput = ({ target }: Event) => keep((target as HTMLTextAreaElement).value);
    const attributes = { rows: 8, onInput };
    const input: AlertInput = { type: 'textarea', name: 'comment', id: 'comment', value, attributes };
    const answer = await this.alert<{ comment: string }>(header, { inputs: [input] }, ok);
    return answer?.values?.comment;
  }

  /** Lets the user fill in some fields, at least those that `isComplete` asks for. Answers nothing when that is left. */
  async fill<Values extends Record<string, string>>(
    header: string,
    inputs: AlertInput[],
    ok: string,
    isComplete: (values: Values) => boolean,
  ): Promise<Values | undefined> {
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
    const { role, data = {} } = await untilClosed<{ values?: Value }>(() =>
      this.alerts.create({
        // The iPhone's look marks nothing as a choice before it is taken.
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
