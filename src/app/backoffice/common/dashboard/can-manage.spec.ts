/*
 * Runs the check from injectCanManage against a fake server, once for each row of a table. A row
 * gives the user's groups, the stored agency ids, the server's answer and perhaps an edition, and
 * expects true, false or undefined.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../../environments/environment';
import { LocalUser, UserGroups } from '../../../core/database/local-user';
import { DeviceHttp } from '../../../core/device/http';
import { FakeServer } from '../../../core/server/fake-server';
import { EditionName } from '../../../core/settings/app-environment';
import { injectCanManage } from './can-manage';

const manager = { [environment.managementGroup]: true };
/**
 * User 7 belongs to agency 8, so the check gives true for the ids [3, 8] and false for [3].
 */
const vostrel = [{ id: 7, agency_id: [8, 'Vostrel Viajes'] }];
const { editionName } = environment;
// The environment is one object shared by the tests, so a row's edition must not leak into the
// next.
afterEach(() => void Object.assign(environment, { editionName }));

it.each<[string, UserGroups | undefined, number[], object[] | undefined, boolean | undefined, EditionName?]>([
  ['a manager of a brand agency', manager, [3, 8], vostrel, true],
  ['a manager of another agency', manager, [3], vostrel, false],
  ['a manager of another agency, in another edition', manager, [3], vostrel, true, 'Vilm'],
  ['a manager without an agency', manager, [3], [{ id: 7, agency_id: false }], false],
  ['any manager while no brand agency is known', manager, [], undefined, true],
  ['a manager whose agency the server does not tell', manager, [3], undefined, undefined],
  ['other staff of a brand agency', { [environment.managementGroup]: false }, [8], vostrel, false],
  ['a user whose groups are unknown', undefined, [], undefined, false],
])('decides on the management block for %s', async (_, grups, agencies, answer, expected, edition = editionName) => {
  environment.editionName = edition;
  // The check logs a read that fails, which one row brings about.
  vi.spyOn(console, 'error').mockReturnValue();
  // Stored before anything is injected, so it is there however early the agency service reads it.
  localStorage.setItem('agency_ids', JSON.stringify(agencies));
  const server = new FakeServer();
  server.answers['res.users read'] = answer;
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: DeviceHttp, useValue: server }],
  });
  const canManage = TestBed.runInInjectionContext(injectCanManage);
  expect(await canManage(Object.assign(new LocalUser(7, 'ana'), { grups }))).toBe(expected);
});
