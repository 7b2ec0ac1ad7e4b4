/*
 * Checks what is selected one frame after the focus: a 1 is, an empty field is not, and a 0 that
 * has become 01 is left alone.
 */
import { selectStartValue } from './select-start-value';

describe('selectStartValue', () => {
  it.each([
    { start: '1', typed: '1', selected: '1' },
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
      // The handler asked for its frame first, so it has run before this promise resolves.
      await new Promise(requestAnimationFrame);
      expect(field.value.slice(field.selectionStart!, field.selectionEnd!)).toBe(selected);
    },
  );
});
