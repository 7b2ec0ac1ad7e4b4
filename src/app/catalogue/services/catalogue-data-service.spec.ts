/*
 * Runs the catalogue services against a fake server and checks the forms they send and the views
 * they open. It follows a list request from query to form, the brand's agency filter in front of
 * it, the opening of records, and links of the website that lead to records. Navigation and the
 * loading dialog are replaced by mocks shared by all tests, so each test starts with cleared
 * mocks, an empty storage and a new server.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { LocalUser } from '../../core/database/local-user';
import { DeviceHttp } from '../../core/device/http';
import { LoadingService } from '../../core/dialogs/loading-service';
import { FakeServer } from '../../core/server/fake-server';
import { UserService } from '../../core/session/user-service';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { AgencyDataService } from './agency-data-service';
import { AgencyFilterService } from './agency-filter-service';
import { AssistDataService } from './assist-data-service';
import { AppListQuery } from './catalogue-query';
import { ClickToolService } from './click-tool-service';
import { DestinyDataService } from './destiny-data-service';
import { LodgingDataService } from './lodging-data-service';
import { PackageDataService } from './package-data-service';
import { PlaceDataService } from './place-data-service';
import { ProductDataService } from './product-data-service';
import { TransportDataService } from './transport-data-service';

const { editionName } = environment;
const navigateForward = vi.fn();
const showError = vi.fn();
/**
 * Stands in for the loading dialog: it runs the work and passes a failure to showError, so the
 * caller's promise resolves even then.
 */
const during = async (work: () => Promise<unknown>) => work().catch(showError);
let server: FakeServer;

beforeEach(() => {
  vi.clearAllMocks();
  // Without this, agencies stored by one test would spare the next one the request it expects.
  localStorage.clear();
  server = new FakeServer();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DeviceHttp, useValue: server },
      { provide: NavController, useValue: { navigateForward } },
      { provide: LoadingService, useValue: { during } },
    ],
  });
});

// Runs after failed tests too, so fake timers and a changed edition can't leak into the next test.
afterEach(() => {
  vi.useRealTimers();
  environment.editionName = editionName;
});

describe('a list', () => {
  // Mixes values that are sent with some that are not: the step of 0 must be left out, while the
  // zeros among the persons must be kept.
  const query: AppListQuery = {
    rooms_data: [
      { adults_1: 1, children_1: 0, babies_1: 0 },
      { adults_2: 2, children_2: 1, babies_2: 0 },
    ],
    checkin: '2027-01-02',
    rooms_number: 2,
    sorting: 'likes,dislikes DESC',
    page: 1,
    step: 0,
    fields: { items: ['name'], pager: [] },
  };

  it('sends only fields with a value, and the persons of each room as separate fields', async () => {
    // This is no brand edition, so no agency filter is added and the form has no search.
    environment.editionName = 'pelarin';
    // The server may answer false in place of an empty list; the result must still hold an array.
    server.answers['/app/lodging'] = { items: false };
    expect(await TestBed.inject(LodgingDataService).getListLodgings(query)).toMatchObject({ items: [] });
    // Form values are text, so 2 rooms become '2'. The list rooms_data itself isn't sent: its
    // entries are merged into the form, where the number at the end of each name keeps the rooms
    // apart.
    expect(server.sentTo('/app/lodging')).toEqual([
      {
        fields: '{"items":["name"],"pager":[]}',
        sorting: 'likes,dislikes DESC',
        page: '1',
        checkin: '2027-01-02',
        rooms_number: '2',
        ...{ adults_1: '1', children_1: '0', babies_1: '0', adults_2: '2', children_2: '1', babies_2: '0' },
      },
    ]);
  });

  // The same empty search is dropped for places but sent as '[]' for destinies.
  it('sends an empty search only to routes that expect one', async () => {
    server.answers = { '/app/place': { items: [] }, '/app/destinies': { items: [] } };
    await TestBed.inject(PlaceDataService).getListPlaces({ search: [] });
    await TestBed.inject(DestinyDataService).getListDestinys({ search: [] });
    expect([server.sentTo('/app/place'), server.sentTo('/app/destinies')]).toEqual([[{}], [{ search: '[]' }]]);
  });
});

describe('the editions of a brand', () => {
  // Has a condition of its own, so the tests can see that the agency filter is added to it and
  // doesn't replace it.
  const offers = () => TestBed.inject(PackageDataService).getListPackages({ search: [['name', 'ilike', 'sol']] });
  // Gives undefined for a request without a search, which differs from an empty list of requests.
  const searches = (route: string) => server.sentTo(route).map((form) => (form as { search?: string }).search);

  beforeEach(() => {
    environment.editionName = 'Vilm';
    server.answers = { '/app/package': { items: [] }, '/app/assistance': { items: [] } };
  });

  it('show only offers of its agencies, and load these first', async () => {
    server.answers['/app/agencies'] = { items: [{ id: 8 }, { id: 3 }] };
    // Three callers start together with nothing stored. setAgency sends the request and keeps its
    // promise, and both lists wait for that promise, so one request serves all.
    await Promise.all([TestBed.inject(AgencyFilterService).setAgency(), offers(), offers()]);
    // Two names joined by "or" are written with the operator in front, as "|", a, b.
    expect(searches('/app/agencies')).toEqual(['["|",["name","ilike","Vostrel"],["name","ilike","Tirelda"]]']);
    // The ids keep the order of the response: 8, then 3.
    const search = '[["name","ilike","sol"],["agency_id","in",[8,3]]]';
    expect(searches('/app/package')).toEqual([search, search]);
  });

  // With no agencies, packages get a condition that matches none, since their rule is "always".
  // Assistance has the rule "when known", so its search stays as it was, here undefined.
  it('show only assistance when the brand has no agencies', async () => {
    server.answers['/app/agencies'] = { items: [] };
    await offers();
    await TestBed.inject(AssistDataService).getListAssists({});
    expect(searches('/app/package')).toEqual(['[["name","ilike","sol"],["agency_id","=","0"]]']);
    expect(searches('/app/assistance')).toEqual([undefined]);
  });

  // A list must not be sent without its filter, as it would then show offers of other agencies.
  it('reject a list when the agencies fail to load, and load them again for the next list', async () => {
    // An empty stored list counts as nothing stored, because the service tests its length.
    TestBed.inject(LocalConfigService).setObject('agency_ids', []);
    // No answer is set for the agencies yet, so their request fails and the list fails with it.
    await expect(offers()).rejects.toBeDefined();
    expect(server.sentTo('/app/package')).toEqual([]);
    // The failure has cleared the kept promise, so the next list asks again and now gets agency 8.
    server.answers['/app/agencies'] = { items: [{ id: 8 }] };
    await offers();
    expect(searches('/app/package')).toEqual(['[["name","ilike","sol"],["agency_id","in",[8]]]']);
  });
});

describe('a record', () => {
  // Opening takes two requests: one reads the record that is passed on as preData, the other
  // reports the view for id 8.
  it('opens its view with the ids of its list, and counts the view', async () => {
    server.answers['/app/agency/8'] = { agency: [{ id: 8, name: 'Sol' }] };
    await TestBed.inject(AgencyDataService).openItemView(8, [3, 8]);
    const preData = expect.objectContaining({ id: 8, name: 'Sol', firstTime: true });
    const state = { preData, itemsPages: [3, 8] };
    expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/app/agency/agency-view/8', { state });
    expect(server.sentTo('/web/dataset/call_kw/')).toMatchObject([{ model: 'travel.agency', args: [[8]] }]);
  });

  it('that does not exist shows an error and opens nothing', async () => {
    server.answers['/app/product/5'] = { item: [] };
    await TestBed.inject(LodgingDataService).openItemView(5);
    expect(showError).toHaveBeenCalledOnce();
    expect(navigateForward).not.toHaveBeenCalled();
  });

  // The service type alone decides for tours, while transports need the product type as well:
  // rentals and shared transfers have views of their own, and others such as a flight get the
  // general one. A type without a view opens nothing.
  it.each([
    ['tour', '', '/app/excursion/excursion-view/5'],
    ['transport', 'transport_rental', '/app/transport/rentcar-view/5'],
    ['transport', 'transport_shared_transfer', '/app/transport/transfer-view/5'],
    ['transport', 'flight', '/app/transport/transport-view/5'],
    ['complementary', '', undefined],
  ])('of the service type "%s" and the product type "%s" opens %s', async (service_type, product_type, view) => {
    server.answers['/app/product/5'] = { item: [{ id: 5, service_type, product_type }] };
    await TestBed.inject(ProductDataService).onProductTemplateSelected(5, [3, 5]);
    // The view of a rent car reads the record itself.
    const preData =
      product_type === 'transport_rental' ? undefined : expect.objectContaining({ id: 5, firstTime: true });
    expect(navigateForward.mock.calls).toMatchObject(view ? [[view, { state: { preData, itemsPages: [3, 5] } }]] : []);
  });

  // The list already implies a transport, so a service type of false must not prevent the view
  // from opening. The empty object in the expectation accepts whatever state is passed.
  it('of a list of transports opens the general view if the server leaves out its kind', async () => {
    server.answers['/app/product/5'] = { item: [{ id: 5, service_type: false }] };
    await TestBed.inject(TransportDataService).openItemView(5);
    expect(navigateForward.mock.calls).toMatchObject([['/app/transport/transport-view/5', {}]]);
  });
});

describe('a link of the website', () => {
  // The id is the number at the end of the path, so "cayo-3" gives 3. The query and the fragment
  // must be ignored, even where they look like a path with an id of its own, such as "verano-12"
  // or "fotos-5". A path of an unknown kind and an empty link open nothing.
  it.each([
    ['/destiny/place/cayo-3?lang=es', '/app/destiny/destiny-view/3'],
    ['/place/cayo-3?utm_campaign=/activity/verano-12#fotos-5', '/app/place/place-view/3'],
    ['/my/invoices/4', undefined],
    ['', undefined],
  ])('%s opens %s', (link, view) => {
    const links = TestBed.inject(ClickToolService);
    links.resolveModel(link, links.resolveId(link));
    expect(navigateForward.mock.calls).toEqual(view ? [[view]] : []);
  });

  // The view depends on the user's group: managers get the quotation, customers their own
  // procedures. A failed or unanswered search for the order must not keep either from opening.
  it.each([
    ['managers', 'refuses the search', true, '/app/sales/quotation-view/7'],
    ['customers', 'refuses the search', false, '/app/myaccount/myprocedures-view/7'],
    ['managers', 'does not respond', true, '/app/sales/quotation-view/7'],
  ])('to an order also opens for %s if the server %s', async (_who, what, isManager, view) => {
    // Lets the test pass five seconds of waiting at once.
    vi.useFakeTimers();
    // This promise never settles, so only a time limit can end the wait. In the other cases no
    // answer is set, and the fake server refuses the search.
    if (what === 'does not respond') server.answers['sale.order search'] = () => new Promise(() => undefined);
    const user = Object.assign(new LocalUser(7, 'ana'), { grups: { [environment.managementGroup]: isManager } });
    vi.spyOn(TestBed.inject(UserService), 'getUser').mockResolvedValue(user);
    const links = TestBed.inject(ClickToolService);
    const link = '/web#model=sale.order&id=7&view_type=form';
    links.resolveModel(link, links.resolveId(link));
    // Also lets pending promises run between the timers, which the steps after the search need.
    await vi.advanceTimersByTimeAsync(5000);
    expect(navigateForward.mock.calls).toEqual([[view]]);
    // The search is tried once and not repeated after the failure.
    expect(server.sentTo('sale.order search')).toHaveLength(1);
  });

  // From "25/../1" only 25 may reach the route; with the rest, the path would point to another
  // record.
  it('to a product requests it by the leading digits of the id only', async () => {
    TestBed.inject(ClickToolService).resolveModel('/shop/product/x-25/../1', '25/../1');
    // resolveModel isn't awaited here, so the test polls until the request has arrived.
    await expect.poll(() => server.requests.map(({ route }) => route)).toContain('/app/product/25');
  });
});
