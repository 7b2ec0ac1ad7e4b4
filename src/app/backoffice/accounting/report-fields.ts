/*
 * Supplies field definitions as constants, which the report pages place in their `sections`. A
 * field's `name` is the key under which the page holds its value and sends it to the server's
 * wizard.
 */
import { DateField, RadioField } from '../../form/form-field';

/** Form fields that several reports share. */
export const targetMove: RadioField = {
  name: 'target_move',
  label: 'CRM_ACCOUNTING_RPT_TARGET_MOVES',
  type: 'radio',
  options: [
    { value: 'posted', label: 'CRM_ACCOUNTING_RPT_ALL_POSTED_ENTRIES' },
    { value: 'all', label: 'CRM_ACCOUNTING_RPT_ALL_ENTRIES' },
  ],
};

export const displayAccount: RadioField = {
  name: 'display_account',
  label: 'CRM_ACCOUNTING_RPT_DISPLAY_ACCOUNTS',
  type: 'radio',
  options: [
    { value: 'all', label: 'CRM_ACCOUNTING_RPT_DISPLAY_ALL' },
    { value: 'movement', label: 'CRM_ACCOUNTING_RPT_DISPLAY_MOVEMENTS' },
    { value: 'not_zero', label: 'CRM_ACCOUNTING_RPT_DISPLAY_NOT_ZERO' },
  ],
};

/**
 * These names match the two dates that `ReportPage` presets, so both fields start out filled.
 */
export const period: readonly DateField[] = [
  { name: 'date_from', label: 'CRM_ACCOUNTING_RPT_START_DATE', type: 'date' },
  { name: 'date_to', label: 'CRM_ACCOUNTING_RPT_END_DATE', type: 'date' },
];
