import { Signal } from '@angular/core';
import { Choice } from '../core/dialogs/dialog-service';
import { Values } from './form-values';
import { SelectList } from './select-list';

interface Field {
  /** As the server calls it. */
  readonly name: string;
  /** A translation key. */
  readonly label: string;
  readonly required?: boolean;
  /** Says that it is required before anybody has tried to save. */
  readonly hintsAtOnce?: boolean;
  /** A translation key: what is good to know about it. */
  readonly note?: string;
  readonly disabled?: boolean;
  /** Left out for now: what it holds does not count, but is there once it shows again. Its list is read anyway. */
  readonly isHidden?: () => boolean;
  /** The user is through with it: its list has closed, with or without a change, or what was typed or picked holds. */
  readonly done?: () => void;
}

export interface InputField extends Field {
  readonly type?: 'email' | 'tel' | 'area' | 'checkbox' | 'toggle';
  /** How high an area is at first; it grows with its text. */
  readonly rows?: number;
  readonly list?: undefined;
}

export interface DateField extends Field {
  /** The server keeps times in UTC, the form shows them in the phone's time. */
  readonly type: 'date' | 'datetime';
  /** The field with the earliest day to pick; until it is filled in, there is none. */
  readonly from?: string;
  /** Of a time only the day shows and is picked; the hour stays. */
  readonly asDay?: boolean;
  readonly list?: undefined;
}

export interface NumberField extends Field {
  readonly type: 'number';
  readonly money?: boolean;
  readonly min?: number;
  readonly max?: number;
  /** A text, or the key of one. */
  readonly unit?: string;
  readonly list?: undefined;
}

/** One of few codes, all in sight. */
export interface RadioField extends Field {
  readonly type: 'radio';
  /** The labels are translation keys. */
  readonly options: readonly Choice<string>[];
  readonly list?: undefined;
}

/** A photo to replace a picture with; the value is a data URL. */
export interface PictureField extends Field {
  readonly type: 'picture';
  /** The address of the picture that the server has. */
  readonly stored: string;
  readonly list?: undefined;
}

export interface ListField extends Field {
  readonly type?: undefined;
  readonly list: SelectList;
  readonly multiple?: boolean;
  readonly canClear?: boolean;
  /** A choice counts only once OK is pressed. */
  readonly confirm?: boolean;
  readonly searchable?: boolean;
  /** How long typing has to rest before it is searched for, in milliseconds. */
  readonly searchDelay?: number;
  /** A translation key: what is said when nothing matches, in place of the usual words. */
  readonly noMatch?: string;
  /** What shows a record, "name" unless said. */
  readonly textField?: string;
}

export type FormField = InputField | DateField | NumberField | RadioField | PictureField | ListField;

export interface FormSection {
  /** A translation key. */
  readonly title?: string;
  readonly fields: readonly FormField[];
}

/** What holds the values of fields: a form, or whatever else has some. */
export interface FieldHolder {
  readonly data: Signal<Values | undefined>;
  set(name: string, value: unknown): void;
  /** Whether it says below a field that it is required. */
  hasHint?(field: FormField): boolean;
  /** The field that the user has to see next. */
  readonly frm_error?: Signal<FormField | undefined>;
}
