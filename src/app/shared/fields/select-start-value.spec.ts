/*
 * Checks that the start value is selected one frame after the focus event, and only if the field
 * still holds it.
 */
import { selectStartValue } from './select-start-value';

describe('selectStartValue', () => {
  it.each([
    { start: '898.15', typed: '898.15', selected: '898.15' },
    { start: '', typed: '1', selected: '' },
    { start: '0', typed: '01', selected: '' },
  ])(
    'selects "$selected" if "$start" has become "$typed" before the next frame',
    async ({ start, typed, selected }) => {
      const field = document.createElement('input');
      field.value = start;
      field.addEventListener('focusin', selectStartValue);
      field.dispatchEvent(new Event('focusin'));
      field.value = typed;
      // Frame callbacks run in the order of their requests, so the handler's callback has run
      // before the test continues.
      await new Promise(requestAnimationFrame);
      expect(field.value.slice(field.selectionStart!, field.selectionEnd!)).toBe(selected);
    },
  );
});
