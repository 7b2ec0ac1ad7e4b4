import { Signal } from '@angular/core';
import { Choice } from '../core/dialogs/dialog-service';
import { Values } from './form-values';
import { SelectList } from './select-list';

interface Field {
  /** The name of the field on the server. */
  readonly name: string;
  /** A translation key. */
  readonly label: string;
  readonly required?: boolean;
  /** Shows that the field is required before the first attempt to save. */
  readonly hintsAtOnce?: boolean;
  /** Translation key of a notice below the field. */
  readonly note?: string;
  readonly disabled?: boolean;
  /** A hidden field is saved as empty, but keeps its value for when it is visible again. Its list loads in any case. */
  readonly isHidden?: () => boolean;
  /** Called when the user has finished with the field: after an input, or when its list closes, even unchanged. */
  readonly done?: () => void;
}

export interface InputField extends Field {
  readonly type?: 'email' | 'tel' | 'url' | 'area' | 'checkbox' | 'toggle';
  /** The initial height of an area, which grows with its text. */
  readonly rows?: number;
  readonly list?: undefined;
}

export interface DateField extends Field {
  /** The server stores times in UTC, the form shows local time. */
  readonly type: 'date' | 'datetime';
  /** The name of the field with the earliest selectable day. While that field is empty, this one is disabled. */
  readonly from?: string;
  /** Shows only the day of a time. A change of the day keeps the time of day. */
  readonly asDay?: boolean;
  readonly list?: undefined;
}

export interface NumberField extends Field {
  readonly type: 'number';
  readonly money?: boolean;
  /** Lower numbers can't be typed. */
  readonly min?: number;
  /** Higher numbers can be typed but not saved. */
  readonly max?: number;
  /** A text, or the key of one. */
  readonly unit?: string;
  readonly list?: undefined;
}

/** A choice between a few codes, all visible. */
export interface RadioField extends Field {
  readonly type: 'radio';
  /** The labels are translation keys. */
  readonly options: readonly Choice<string>[];
  readonly list?: undefined;
}

/** A picture that the user can replace. The value is the data URL of the new one. */
export interface PictureField extends Field {
  readonly type: 'picture';
  /** The URL of the stored picture. */
  readonly stored: string;
  readonly list?: undefined;
}

export interface ListField extends Field {
  readonly type?: undefined;
  readonly list: SelectList;
  readonly multiple?: boolean;
  readonly canClear?: boolean;
  /** The value changes only when the user presses OK. */
  readonly confirm?: boolean;
  readonly searchable?: boolean;
  /** Milliseconds between the last keystroke and the search. */
  readonly searchDelay?: number;
  /** Translation key of the message when nothing matches, instead of the default one. */
  readonly noMatch?: string;
  /** The field of a record that the list shows, by default "name". */
  readonly textField?: string;
}

export type FormField = InputField | DateField | NumberField | RadioField | PictureField | ListField;

export interface FormSection {
  /** A translation key. */
  readonly title?: string;
  readonly fields: readonly FormField[];
}

/** Holds the values of fields, for example a form or an order line. */
export interface FieldHolder {
  readonly data: Signal<Values | undefined>;
  /** The values before the user's changes. */
  readonly loaded?: () => Values | undefined;
  set(name: string, value: unknown): void;
  /** Whether to show below a field that it is required. */
  hasHint?(field: FormField): boolean;
  /** The field to scroll to. */
  readonly frm_error?: Signal<FormField | undefined>;
}

/** Whether a number is above the limit of its field. A stored one may be: it can stay as it is, or be reduced. */
export function isTooHigh(field: FormField, { data, loaded }: FieldHolder): boolean {
  if (field.type !== 'number' || field.isHidden?.()) return false;
  const [value, before] = [data(), loaded?.()].map((values) => Number(values?.[field.name]) || 0);
  return value > Math.max(field.max ?? Infinity, before);
}
