import { Download, Locator, Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { staySignedIn } from './stay-signed-in';
import { arrive, chooseInAlert, closeAlert, Demo, expect, goBack, test } from './walk';

test.use({ app: 'dist/bench', timezoneId: 'America/Guayaquil', locale: 'en-US' });
test.beforeEach(async ({ page, demo }) => {
  demo.db.model('res.users').write([7], { lang: 'en_US' });
  await staySignedIn(page, 'gerente');
});

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const cards = (page: Page) => page.locator('app-record-card');
const groups = (page: Page) => page.locator('button.group');
const sum = (page: Page) => page.locator('ion-footer dd');
const money = (amount: number) => amount.toLocaleString('en-US', { style: 'currency', currency: 'USD' });

/** The values that wizards were created with. */
const created = (demo: Demo, model: string) =>
  demo.asked({ model, method: 'create' }).map(({ args }) => (args as object[])[0]);

async function agree(page: Page, name: string, answer = 'OK'): Promise<void> {
  await button(page, name).click();
  await expect(page.locator('ion-alert')).toContainText(`${name}?`);
  await button(page, answer).click();
}

/** Compares a downloaded file with the one that the server returns for a path. */
async function expectFile(download: Download, { address, sessions }: Demo, path: string): Promise<void> {
  const { id } = sessions.start(7);
  const reply = await fetch(address + path, { headers: { 'x-openerp-session-id': id } });
  const kept = await readFile(await download.path());
  expect(kept.equals(Buffer.from(await reply.arrayBuffer()))).toBe(true);
}

test('the list of entries shows the sum of all matching ones, with refunds as negative', async ({ page, demo }) => {
  const entries = demo.db.model('account.move').searchRead([], ['amount', 'tipo_comprobante']);
  const sumOf = (kind?: string) =>
    money(
      entries.reduce(
        (sum, { amount, tipo_comprobante }) => sum + (!kind || tipo_comprobante === kind ? Number(amount) : 0),
        0,
      ),
    );
  demo.db.model('account.move').write([1], { date: '2030-05-04' });
  await page.goto('/app/accounting/entries');
  await expect(page.locator('list-toolbar > p')).toHaveText('1 - 15 / 42');
  await expect(sum(page)).toHaveText(sumOf());
  await expect(cards(page).first()).toHaveText(/Accounted.*Type: Customer invoices.*04\/05\/2030/s);
  const context = { search_default_misc_filter: 1, bin_size: true, uid: 7 };
  expect(demo.asked({ model: 'account.move' })).toMatchObject([
    { domain: [], sort: 'date DESC,id DESC', offset: 0, limit: 15, context },
    { method: 'search', args: [[]], kwargs: { limit: 42, context } },
    { method: 'read_group', args: [[]], kwargs: { fields: ['amount'], groupby: [], context } },
  ]);

  // A single letter is too short to search for: the list reloads without a filter.
  const search = page.getByRole('searchbox');
  await search.fill('n');
  await expect.poll(() => demo.asked({ model: 'account.move' })).toHaveLength(6);
  expect(demo.asked({ model: 'account.move' })[3]).toMatchObject({ domain: [], offset: 0 });
  await chooseInAlert(page, 'Filter', 'Bank Operations');
  await expect(page.locator('list-toolbar > p')).toHaveText('1 - 12 / 12');
  await expect(cards(page)).toHaveCount(12);
  await chooseInAlert(page, 'Filter', 'All');
  await search.fill('nc/');
  await expect(page.locator('list-toolbar > p')).toHaveText('1 - 6 / 6');
  await expect(sum(page)).toHaveText(sumOf('Nota de crédito'));
  const searched = demo.asked({ model: 'account.move' }).at(-1)!;
  expect(searched).toMatchObject({ domain: expect.arrayContaining([['name', 'ilike', 'nc/']]) });
  expect(searched['context']).not.toHaveProperty('bin_size');
  await search.fill('');
  await expect(page.locator('list-toolbar > p')).toHaveText('1 - 15 / 42');

  const grouped = demo.faults.next({ model: 'account.move', method: 'read_group' }, { hold: true });
  await chooseInAlert(page, 'Group', 'Voucher Type');
  await expect(sum(page)).toBeEmpty();
  grouped.release();
  const refunds = groups(page).filter({ hasText: 'Credit note (6)' });
  await expect(refunds).toContainText(sumOf('Nota de crédito'));
  await expect(refunds).toContainText('-$');
  await expect(sum(page)).toHaveText(sumOf());
  expect(demo.asked({ model: 'account.move', method: 'read_group' }).slice(-1)).toMatchObject([
    { kwargs: { groupby: ['tipo_comprobante'], fields: ['tipo_comprobante', 'amount'], orderby: false } },
  ]);
  await refunds.click();
  await cards(page).nth(2).getByRole('button', { name: 'Edit' }).click();
  await expect(page.locator('app-entries-view')).toContainText('3/6');
});

test.describe('an entry', () => {
  const entry = (page: Page) => page.locator('app-entries-view');
  const offered = (page: Page) => entry(page).locator('app-view-toolbar button');

  test('can be posted and cancelled, and is shown even if its lines cannot be read', async ({ page, demo }) => {
    demo.faults.next({ model: 'account.move.line' }, { fail: 'page' });
    await page.goto('/app/accounting/entries-view/2');
    await expect(entry(page).locator('.state_draft')).toHaveText('Not accounted');
    await entry(page).locator('ion-segment-button', { hasText: 'Journal items' }).click();
    await expect(entry(page).locator('app-load-error-box')).toContainText('Error loading');
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await button(page, 'Reload').click();
    await expect(entry(page).locator('app-order-line-card')).toHaveText([
      /Alojamiento.*Service purchases.*Debit\s*\$899\.25.*Credit\s*\$0\.00/s,
      /Alojamiento.*Accounts payable.*Debit\s*\$0\.00.*Credit\s*\$899\.25.*Due date/s,
    ]);

    await expect(offered(page)).toHaveText(['Post', 'Print']);
    await agree(page, 'Post', 'CANCEL');
    await agree(page, 'Post');
    await expect(entry(page).locator('.state_posted')).toHaveText('Accounted');
    const context = { search_default_misc_filter: 1, uid: 7 };
    expect(demo.asked({ model: 'account.move', method: 'post' })).toEqual([
      { model: 'account.move', method: 'post', domain_id: null, context_id: 7, args: [[2], context] },
    ]);
    await expect(offered(page)).toHaveText(['Cancel entry', 'Print']);
    await agree(page, 'Cancel entry');
    await expect(offered(page)).toHaveText(['Post', 'Print']);
  });

  test('stays visible from the tap on "Post" until it is posted, although the next one was loading', async ({
    page,
    demo,
  }) => {
    await page.goto('/app/accounting/entries');
    await chooseInAlert(page, 'Filter', 'Not accounted');
    await cards(page).first().click();
    await expect(offered(page)).toHaveText(['Post', 'Print']);
    const next = demo.faults.next({ model: 'account.move', method: 'read' }, { hold: true });
    await entry(page).locator('app-view-pager button').last().click();
    await page.locator('ion-loading ion-backdrop').click({ position: { x: 5, y: 5 } });
    const name = await entry(page).locator('h1').innerText();
    await button(page, 'Post').click();
    await arrive(page, next, '"read"');
    await button(page, 'OK').click();
    await expect.poll(() => demo.asked({ model: 'account.move', method: 'post' })).toMatchObject([{ args: [[2], {}] }]);
    await expect(entry(page).locator('.state_posted')).toBeVisible();
    await expect(entry(page).locator('h1')).toHaveText(name);
  });

  test('is downloaded as a PDF, while a failed download saves nothing', async ({ page, demo }) => {
    const downloads: Download[] = [];
    page.on('download', (download) => downloads.push(download));
    await page.goto('/app/accounting/entries-view/1');
    await agree(page, 'Print');
    await expect.poll(() => downloads.length).toBe(1);
    expect(downloads[0].suggestedFilename()).toMatch(/^Accounting entry [A-Z]+-[\d-]+\.pdf$/);
    const path = '/report/pdf/multi_l10n_base.multi_account_move_report/1';
    await expectFile(downloads[0], demo, path);
    demo.sessions.end();
    await agree(page, 'Print');
    await expect.poll(() => downloads.length).toBe(2);

    // The Wi-Fi's login page arrives with the status 200.
    for (const fail of ['page', 'wi-fi'] as const) {
      demo.faults.next(path, { fail });
      await agree(page, 'Print');
      await closeAlert(page, 'Error loading, verify your internet connection');
    }
    await page.evaluate(() => {
      URL.createObjectURL = () => {
        throw new Error('There is no room left.');
      };
    });
    await agree(page, 'Print');
    await closeAlert(page, 'Failed to save information');
    expect(downloads).toHaveLength(2);
  });
});

test.describe('a report', () => {
  const form = (page: Page) => page.locator('app-report-form');
  const pick = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).click();
  const journals = (page: Page): Locator => form(page).locator('app-search-select');

  test('of the general ledger uses the chosen values and is downloaded unchanged', async ({ page, demo }) => {
    // In UTC it is the next day already.
    await page.clock.setFixedTime(new Date('2026-05-04T22:30:05-05:00'));
    await page.goto('/app/accounting/report-general-ledger');
    await expect(journals(page)).toContainText('Customer invoices, Vendor bills, Miscellaneous operations, Cash, Bank');
    await expect(form(page).getByText('04/05/2026')).toHaveCount(2);
    await journals(page).getByRole('button').first().click();
    await page.getByRole('option', { name: 'Customer invoices' }).click();
    await page.getByRole('option', { name: 'Bank' }).click();
    await button(page, 'OK').click();
    await pick(page, 'Date');

    const file = page.waitForEvent('download');
    await agree(page, 'Download Report');
    const download = await file;
    expect(download.suggestedFilename()).toBe('Libro mayor 2026.xlsx');
    await expectFile(download, demo, '/web/content/base.file.report/1/file/Libro%20mayor%202026.xlsx');
    const values = {
      target_move: 'posted',
      sortby: 'sort_date',
      journal_ids: [[6, false, [2, 3, 12]]],
      initial_balance: false,
      display_account: 'movement',
      date_from: '2026-05-04T22:30:05.000Z',
      date_to: '2026-05-04T22:30:05.000Z',
    };
    const model = 'account.report.general.ledger';
    expect(created(demo, model)).toEqual([values]);
    expect(demo.asked({ model, method: 'check_report' })).toMatchObject([
      { domain_id: null, context_id: 7, args: [[1], { uid: 7 }] },
    ]);

    // The form keeps its values, and a file name from the server can't contain a folder.
    demo.faults.next({ model: 'base.file.report' }, { answer: [{ id: 2, filename: 'a/b c.pdf' }] });
    const isAsked = page.waitForRequest(/file\/a%2Fb%20c\.pdf$/);
    demo.faults.next(/base\.file\.report/, { answer: { type: 'application/pdf', content: '%PDF' } });
    const second = page.waitForEvent('download');
    await agree(page, 'Download Report');
    await isAsked;
    expect((await second).suggestedFilename()).toBe('b c.pdf');
    expect(created(demo, model)).toEqual([values, values]);

    // The form also keeps its values during a visit to another page.
    await page.clock.setFixedTime(new Date('2026-05-06T10:00:00-05:00'));
    await page.getByRole('tab', { name: 'Tours' }).click();
    await expect(form(page)).toBeHidden();
    await goBack(page);
    const third = page.waitForEvent('download');
    await agree(page, 'Download Report');
    await third;
    expect(created(demo, model)).toEqual([values, values, values]);
  });

  test('that fails at any step shows an error and saves no file', async ({ page, demo }) => {
    const downloads: Download[] = [];
    page.on('download', (download) => downloads.push(download));
    const proposal = { model: 'account.report.general.ledger', method: 'default_get' };
    for (const fault of [{ fail: 'page' as const }, { answer: { journal_ids: [] } }]) {
      demo.faults.next(proposal, fault);
      await page.goto('/app/accounting/report-general-ledger');
      await closeAlert(page, 'Error loading');
    }
    await agree(page, 'Download Report');
    await closeAlert(page, 'Choose at least one journal.');
    // Opening the selection list loads the journals again.
    await journals(page).getByRole('button').first().click();
    await expect(page.getByRole('option')).toHaveCount(5);

    await page.goto('/app/accounting/report-trial-balance');
    const spoil = [
      () => demo.faults.next({ model: 'account.balance.report', method: 'check_report' }, { answer: {} }),
      () => demo.faults.next({ model: 'base.file.report' }, { answer: [{ id: 1, filename: false }] }),
      () => demo.faults.next(/\/web\/content\//, { fail: 'page' }),
      () => demo.faults.next(/\/web\/content\//, { fail: 'wi-fi' }),
    ];
    for (const fault of spoil) {
      fault();
      await agree(page, 'Download Report');
      await closeAlert(page, 'Error loading');
    }
    expect(downloads).toHaveLength(0);
  });

  test('of a financial statement covers the usual period, and may take minutes', async ({ page, demo }) => {
    const off = { date_from_cmp: false, date_to_cmp: false, enable_filter: false, label_filter: false };
    const values = { ...off, target_move: 'posted', filter_cmp: 'filter_no', debit_credit: false };
    const download = async () => {
      const file = page.waitForEvent('download');
      await agree(page, 'Download Report');
      return (await file).suggestedFilename();
    };
    await page.clock.install({ time: new Date('2026-05-04T10:00:00') });
    await page.goto('/app/accounting/report-balance-sheet');
    const late = demo.faults.next({ method: 'check_report' }, { hold: true });
    const balance = download();
    await expect.poll(() => demo.asked({ model: 'accounting.report', method: 'check_report' })).toHaveLength(1);
    await page.clock.fastForward('04:00');
    late.release();
    expect(await balance).toBe('Balance sheet 2026.pdf');
    await page.goto('/app/accounting/report-profit-and-loss');
    await pick(page, 'All entries');
    await page.getByRole('switch', { name: 'Monthly comparison' }).click();
    expect(await download()).toMatch(/^Profit and loss/);

    await page.goto('/app/accounting/report-financial');
    await agree(page, 'Download Report');
    await expect(page.locator('ion-alert')).toHaveCount(0);
    await form(page).locator('app-search-select').getByRole('button').first().click();
    await page.getByRole('option', { name: 'Bank movements' }).click();
    await button(page, 'OK').click();
    expect(await download()).toMatch(/^Bank movements/);
    expect(created(demo, 'accounting.report')).toMatchObject([
      { ...values, account_report_id: 4, type_balance: 'bg', date_from: false, monthly_comparison: false },
      {
        ...values,
        account_report_id: 1,
        type_balance: 'pyg',
        date_from: '2026-01-01',
        monthly_comparison: true,
        target_move: 'all',
      },
      { ...values, account_report_id: 6, type_balance: 'bg', monthly_comparison: false },
    ]);
  });
});
