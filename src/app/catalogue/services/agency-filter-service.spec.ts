/*
 * Checks how the agencies of a brand are loaded, stored and dropped again after a failure. Each
 * test starts the real service with one stored agency, an edition and a queue of prepared
 * responses.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { DeviceHttp, DeviceResponse } from '../../core/device/http';
import { FakeServer } from '../../core/server/fake-server';
import { EditionName } from '../../core/settings/app-environment';
import { AgencyFilterService } from './agency-filter-service';

const { editionName } = environment;
// The environment is one object shared by all tests, so the edition they change has to be put
// back.
afterEach(() => void Object.assign(environment, { editionName }));

function start(editionName: EditionName, ...answers: Partial<DeviceResponse>[]): AgencyFilterService {
  environment.editionName = editionName;
  // Stored before the service is created, so agency 5 counts as known from an earlier start.
  localStorage.setItem('agency_ids', '[5]');
  const server = new FakeServer();
  // Each request takes the next response from the queue. When the queue is empty, spreading
  // undefined adds nothing, which leaves status 200 without data.
  server.send = async () => ({ status: 200, headers: {}, data: undefined, ...answers.shift() });
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DeviceHttp, useValue: server }],
  });
  return TestBed.inject(AgencyFilterService);
}

// Vostrel and Vilm are brand editions and take over the response, even an empty one. Quenara
// isn't, so it asks nothing and keeps the stored 5.
it.each<[EditionName, object[], number[]]>([
  ['Vostrel', [{ id: 8 }, { id: 3 }], [8, 3]],
  ['Vilm', [], []],
  ['Quenara', [{ id: 8 }], [5]],
])('edition %s uses the agencies of the response %o', async (editionName, items, ids) => {
  const agencies = start(editionName, { data: { items } });
  const lookUp = agencies.setAgency();
  // Read before the response is awaited: the stored agencies must remain usable until then.
  expect(agencies.getAgency()).toEqual([5]);
  await lookUp;
  expect(agencies.getAgency()).toEqual(ids);
});

// Covers an error status, a page of HTML in place of data, and items that are no list.
it.each([{ status: 500 }, { data: '<h1>Welcome to the hotel</h1>' }, { data: { items: 'none' } }])(
  'uses no agencies after the failure %o, and loads them again for the next list',
  async (failure) => {
    const agencies = start('Tornavi', failure, { data: { items: [{ id: 8 }] } });
    await expect(agencies.setAgency()).rejects.toBeDefined();
    expect(agencies.getAgency()).toEqual([]);
    // The failure left no agencies and no pending lookup, so this call sends a second request and
    // gets agency 8.
    expect(await agencies.keepToBrand([], 'always')).toEqual([['agency_id', 'in', [8]]]);
  },
);
