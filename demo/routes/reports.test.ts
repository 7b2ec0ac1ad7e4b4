/*
 * Runs the demo server on a free port, logs in as the accountant and downloads a trial balance and
 * a printed entry. Both are compared with sums taken directly from the database, so the test
 * covers the whole path from wizard to file.
 */
import { inflateRawSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { ask } from '../ask';
import { startDemo } from '../start-demo';

test('exported reports contain the totals of the accounting entries', async () => {
  const { address, db, close } = await startDemo({ port: 0 });
  const { result } = await ask(address, '/web/session/app/authenticate', { login: 'gerente', password: 'gerente' });
  const headers = { 'x-openerp-session-id': result.session_id };
  const get = async (path: string) => Buffer.from(await (await fetch(address + path, { headers })).arrayBuffer());
  const sum = (domain: unknown[]) =>
    db.model('account.move.line').readGroup(domain, ['debit', 'credit'], 'company_id')[0] as Record<string, number>;

  const model = 'account.balance.report';
  // The period is wide so that the dates exclude nothing, and the total can equal the sum over all
  // posted lines.
  const dates = { date_from: '2000-01-01', date_to: '2100-01-01', target_move: 'posted' };
  const button = {
    model,
    method: 'check_report',
    args: [[db.model(model).create({ ...dates, journal_ids: [1, 2, 3, 12, 13] })], {}],
  };
  const { res_id } = (await ask(address, '/web/dataset/call_button', button, result.session_id)).result;
  const sheet = await get(
    `/web/content/base.file.report/${res_id}/file/${encodeURIComponent('Balance de comprobación 2100.xlsx')}`,
  );
  const name = 'xl/worksheets/sheet1.xml';
  // In a zip file the compressed data follows the entry's name in its local header. The first
  // match is that header, as the central directory comes last.
  const rows = String(inflateRawSync(sheet.subarray(sheet.indexOf(name) + name.length))).split('<row>');
  const posted = sum([['move_id.state', '=', 'posted']]);
  expect(posted['debit']).toBe(posted['credit']);
  expect(rows.at(-1)).toContain(
    `Total</t></is></c><c s="1"><v>${posted['debit']}</v></c><c s="1"><v>${posted['credit']}</v>`,
  );

  const voucher = String(await get('/report/pdf/multi_l10n_base.multi_account_move_report/3'));
  expect(voucher).toMatch(/^%PDF-/);
  // The PDF's text isn't compressed, so the amount can be found as it was written.
  expect(voucher).toContain(`($${sum([['move_id', '=', 3]])['debit'].toFixed(2)}) Tj`);
  await close();
});
