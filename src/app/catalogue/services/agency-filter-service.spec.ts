import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { DeviceHttp } from '../../core/device/http';
import { FakeServer } from '../../core/server/fake-server';
import { EditionName } from '../../core/settings/app-environment';
import { AgencyFilterService } from './agency-filter-service';

const { editionName } = environment;
afterEach(() => void Object.assign(environment, { editionName }));

it.each<[EditionName, object | undefined, number[]]>([
  ['Vostrel', { items: [{ id: 8 }, { id: 3 }] }, [8, 3]],
  ['Vilm', { items: [] }, []],
  ['Tornavi', undefined, []],
  ['Quenara', { items: [{ id: 8 }] }, [5]],
])('knows the agencies of %s after the answer %o', async (editionName, data, ids) => {
  environment.editionName = editionName;
  localStorage.setItem('agency_ids', '[5]');
  const server = new FakeServer();
  server.send = async () => ({ status: data ? 200 : 500, headers: {}, data });
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DeviceHttp, useValue: server }],
  });
  const agencies = TestBed.inject(AgencyFilterService);
  const lookUp = agencies.setAgency();
  expect(agencies.getAgency()).toEqual([5]);
  await (data ? lookUp : expect(lookUp).rejects.toBeDefined());
  expect(agencies.getAgency()).toEqual(ids);
});
