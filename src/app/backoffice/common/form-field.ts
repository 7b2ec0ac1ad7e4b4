import { SelectList } from './select-list';

interface Field {
  /** As the server calls it. */
  readonly name: string;
  /** A translation key. */
  readonly label: string;
  readonly required?: boolean;
  /** Says that it is required before anybody has tried to save. */
  readonly hintsAtOnce?: boolean;
}

export interface InputField extends Field {
  readonly type?: 'email' | 'tel' | 'area' | 'checkbox';
  readonly list?: undefined;
}

export interface DateField extends Field {
  /** The server keeps times in UTC, the form shows them in the phone's time. */
  readonly type: 'date' | 'datetime';
  /** The field with the earliest day to pick; until it is filled in, there is none. */
  readonly from?: string;
  readonly list?: undefined;
}

export interface NumberField extends Field {
  readonly type: 'number';
  readonly max?: number;
  /** A text, or the key of one. */
  readonly unit?: string;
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
  readonly disabled?: boolean;
  /** The list has closed, with or without a change. */
  readonly closed?: () => void;
}

export type FormField = InputField | DateField | NumberField | ListField;

export interface FormSection {
  /** A translation key. */
  readonly title?: string;
  readonly fields: readonly FormField[];
}
