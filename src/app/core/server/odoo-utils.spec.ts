/*
 * Checks the payloads built for `create` and `write` and the count of unread conversations, by
 * comparing plain objects without a server.
 */
import { OdooUtils } from './odoo-utils';

describe('OdooUtils', () => {
  it('counts conversations, not messages', () => {
    // Five unread messages lie in two conversations; the one with a counter of 0 is left out,
    // hence 2.
    const slots = {
      channel_direct_message: [{ message_unread_counter: 4 }, { message_unread_counter: 0 }],
      channel_channel: [{ message_unread_counter: 1 }],
      channel_private_group: [],
    };
    expect(OdooUtils.countUnreadChat(slots)).toBe(2);
  });

  it('converts lists to many-to-many commands and numeric fields to numbers for `create`', () => {
    // `invoice_ids` already holds a command and must not be wrapped again, unlike the bare ids in
    // `tag_ids`.
    const values = { name: 'Ana', tag_ids: [3, 4], invoice_ids: [[4, 8, null]], age: '30', syncdate: 'today' };
    expect(OdooUtils.savePreparateData(values, ['age'])).toEqual({
      name: 'Ana',
      tag_ids: [[6, false, [3, 4]]],
      invoice_ids: [[4, 8, null]],
      age: 30,
    });
  });

  // Each row has a title, the record as read, the edited one and the expected payload besides the
  // id. Values are compared as text: 5 equals "5" and false equals "", but "0" differs from "",
  // and "2,1" from "1,2".
  it.each([
    ['nothing changed', { name: 'Ana', tag_ids: [1, 2] }, { name: 'Ana', tag_ids: [1, 2] }, {}],
    ['a number typed as text', { age: 5 }, { age: '5' }, {}],
    ['an unset text left empty', { street: false }, { street: '' }, {}],
    ['a 0 typed into an empty field', { street: false }, { street: '0' }, { street: '0' }],
    ['a changed text', { name: 'Ana' }, { name: 'Eva' }, { name: 'Eva' }],
    ['a list in another order', { tag_ids: [1, 2] }, { tag_ids: [2, 1] }, { tag_ids: [[6, false, [2, 1]]] }],
    ['an emptied list', { tag_ids: [1] }, { tag_ids: [] }, { tag_ids: [[6, false, []]] }],
    ['commands for a field that was not read', {}, { line_ids: [[4, 8, null]] }, { line_ids: [[4, 8, null]] }],
    ['fields that only the app uses', {}, { ids: [7], syncdate: 'today' }, {}],
  ])('sends only changed fields to `write`: %s', (_, read, edited, payload) => {
    expect(OdooUtils.updatePreparateData({ id: 7, ...read }, { id: 7, ...edited })).toEqual({ id: 7, ...payload });
  });
});
