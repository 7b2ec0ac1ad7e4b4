/*
 * Runs the abstract list page through a small subclass, without rendering a template: `open`
 * constructs the page in an injection context, and the tests then start the loading themselves.
 * The server is a set of mocks shared by the tests, so what the page asks for is read from their
 * recorded calls. `load` can be awaited, whereas `onChangeList` starts a load without returning
 * its promise, so the tests that use it poll until the lists or calls appear.
 */
import { Directive, ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { EMPTY } from 'rxjs';
import { LoadingService } from '../../../core/dialogs/loading-service';
import { PageNavController } from '../../../core/navigation/page-nav-controller';
import { OdooService } from '../../../core/server/odoo-service';
import { Domain } from '../../../core/server/records';
import { UserService } from '../../../core/session/user-service';
import { BackOfficeListPage } from './back-office-list-page';
import { groupBy } from './list-options';

const askServer = vi.fn(async (): Promise<Domain> => [['order_id', '=', 4]]);

@Directive()
class PaperListPage extends BackOfficeListPage<{ id: number }, { domain?: Domain }> {
  readonly title = 'Papers';
  protected readonly model = 'paper';
  protected readonly fields = ['name'];
  protected override readonly searchFields = ['number', 'product_id', 'partner_id'];
  override readonly sums = [{ field: 'amount', label: 'Total' }];
  protected override readonly groupLabels = { state: { transform: (code: string) => `the ${code}` } };
  protected readonly viewRoute = '/paper';

  /**
   * With a domain in the navigation state no request is made; without one, `askServer` can be made
   * to fail.
   */
  protected domain = () => this.state?.domain ?? askServer();
  protected override context = () => ({ type: 'sale' });
  card = () => ({ title: '', facts: [] });
  protected override orders = () => [
    { name: 'Name', orderby: 'name' },
    { name: 'State', orderby: 'state DESC' },
    { name: 'Newest', orderby: 'date DESC' },
  ];
  /**
   * The page puts "no groups" before these, so `{ group: 1 }` is State and `{ group: 2 }` is
   * Month. Nothing is put before the orders, so `{ order: 1 }` is their second entry.
   */
  protected override groups = () => [groupBy('State', 'state'), groupBy('Month', 'date:month')];
}

describe('BackOfficeListPage', () => {
  const searchRead4List = vi.fn(async () => ({ length: 1, records: [{ id: 5 }] }));
  const readGroup4List = vi.fn(async () => [
    { state: 'draft', __domain: [] },
    { state: false, __domain: [] },
  ]);
  const callList = vi.fn();
  const showError = vi.fn(async () => {});
  const currentNavigation = vi.fn();

  // The navigation has to be set before the constructor runs, because the page takes its opening
  // state in a field initializer.
  const open = (state?: object) => {
    currentNavigation.mockReturnValue({ finalUrl: '/papers', extras: { state } });
    return TestBed.runInInjectionContext(() => new PaperListPage());
  };

  beforeEach(() => {
    // Clears the recorded calls but keeps the default answers given to `vi.fn`.
    vi.clearAllMocks();
    const odoo = { searchRead4List, readGroup4List, callList, getContext: () => ({ uid: 7 }) };
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: Router, useValue: { currentNavigation, events: EMPTY } },
        { provide: OdooService, useValue: odoo },
        { provide: LoadingService, useValue: { showError, showForPage: () => {}, hideForPage: () => {} } },
        { provide: ElementRef, useValue: new ElementRef(document.body) },
        { provide: UserService, useValue: { initializeUser: async () => true } },
        ...[NavController, PageNavController].map((provide) => ({ provide, useValue: {} })),
      ],
    });
  });

  it('lists no records when their domain cannot be loaded, and recovers at the next load', async () => {
    const page = open();
    // Rejects a single time, so the second load gets the default domain again.
    askServer.mockRejectedValueOnce('offline');
    await page.load();
    expect([page.hasFailed(), page.lists(), page.shownDomain()]).toEqual([true, undefined, undefined]);
    expect(showError).toHaveBeenCalledWith('offline');
    expect(searchRead4List).not.toHaveBeenCalled();

    await page.load();
    expect([page.hasFailed(), page.plainList()?.datas()]).toEqual([false, [{ id: 5 }]]);
    expect(page.shownDomain()).toEqual([['order_id', '=', 4]]);
  });

  it('searches all search fields for each word, and replaces the page context by the search context', async () => {
    const page = open({ domain: [['id', '>', 3]] });
    await page.load();
    // Setting the signal starts no load, unlike `doSearch`, so the next line can await the one
    // that counts.
    page.searchText.set('sol ho ');
    await page.load();
    // A text compared with `partner_id` itself would make the server compute the names of all partners.
    const partner = ['partner_id.display_name', 'partner_id.email', 'partner_id.ref'];
    // `partner_id` expands to three fields, which makes five conditions for a word. In Odoo's
    // prefix notation these need four "|"; the groups of the two words stand side by side, which
    // means "and".
    const found = ['sol', 'ho'].flatMap((word) => [
      ...Array(4).fill('|'),
      ...['number', 'product_id', ...partner].map((name) => [name, 'ilike', word]),
    ]);
    const reads = searchRead4List.mock.calls as unknown[][];
    expect(reads.map(([, domain, , context]) => [domain, context])).toEqual([
      [[['id', '>', 3]], { type: 'sale' }],
      [[['id', '>', 3], ...found], {}],
    ]);
  });

  it.each([
    ['the sum of all records', [{ __count: 20, amount: 300 }], '300.00'],
    // Odoo leaves out fields that it doesn't store.
    ['nothing instead of 0 for a field that the server cannot sum up', [{ __count: 20 }], ''],
  ])('shows %s', async (_what, totals, figure) => {
    searchRead4List.mockResolvedValueOnce({ length: 20, records: [{ id: 5 }] });
    // Two requests share this mock: `search` gives the ids of all records, `read_group` their
    // totals.
    callList.mockImplementation(async (_model, method) => (method === 'search' ? [5, 6] : totals));
    const page = open();
    await page.load();
    await expect.poll(() => page.plainList()?.summed()).toEqual(totals);
    // `amount` is missing from the second answer, so the figure stays undefined and is shown as an
    // empty text.
    expect(page.figures()).toEqual([figure]);
  });

  it('translates group titles, and reads the groups with the page context', async () => {
    const page = open();
    page.onChangeList({ group: 1 });
    // `draft` goes through `groupLabels`, but the false of records without a state is returned as
    // it is, never reaching the transform.
    await expect.poll(() => page.lists()?.map(({ group }) => page.getTitle(group!))).toEqual(['the draft', false]);
    const context = { type: 'sale', prefetch_fields: false };
    expect(readGroup4List).toHaveBeenCalledWith('paper', [], expect.objectContaining({ context }));
  });

  it('sends the chosen order of the groups only if the server can sort them by it', async () => {
    const page = open();
    page.onChangeList({ group: 1 });
    // Without this wait, the second choice would overtake the first load before it had read any
    // groups, and the count of two would not be reached.
    await expect.poll(() => page.lists()).toBeDefined();
    page.onChangeList({ order: 1 });
    await expect.poll(() => readGroup4List.mock.calls.length).toBe(2);
    const reads = readGroup4List.mock.calls as unknown as [string, [], { orderby: unknown }][];
    // The first read has the default order `name`, which is neither the grouped field nor a sum,
    // so false is sent. `state DESC` begins with the grouped field and goes out unchanged.
    expect(reads.map(([, , { orderby }]) => orderby)).toEqual([false, 'state DESC']);
  });

  it('shows the newest month first if the newest records come first', async () => {
    // The rows come oldest first, as from the server. The page reverses them itself, because `date
    // DESC` matches `date:month` once ":month" is replaced by " DESC".
    const months = ['noviembre 2026', 'diciembre 2026'].map((month) => ({ 'date:month': month, __domain: [] }));
    readGroup4List.mockResolvedValueOnce(months as never);
    const page = open();
    page.onChangeList({ order: 2 });
    page.onChangeList({ group: 2 });
    await expect
      .poll(() => page.lists()?.map(({ group }) => group!['date:month']))
      .toEqual(['diciembre 2026', 'noviembre 2026']);
  });
});
