/*
 * Checks in three editions that lists of places and destinations pass the right height to their
 * cards and show the right number of counts.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { DestinyItemList } from './destiny-item-list';
import { PlaceItemList } from './place-item-list';

const { editionName } = environment;
// `environment` is one object shared by all tests, so the original edition has to be restored.
afterEach(() => void Object.assign(environment, { editionName }));

// Six counts are the kinds of offers; destinations add the number of places, which makes seven, or
// one where offers are hidden.
it.each([
  ['Vostrel', PlaceItemList, '150px', 6],
  ['Tirelda', PlaceItemList, '120px', 0],
  ['Quenara', PlaceItemList, '90px', 0],
  ['Vostrel', DestinyItemList, '185px', 7],
  ['Tirelda', DestinyItemList, '120px', 1],
  ['Quenara', DestinyItemList, '90px', 0],
] as const)(
  'in the edition %s, %o has cards with a height of %s and shows %d offer counts',
  async (edition, cards, height, offers) => {
    // Has to come before the component is created, since the list reads its height from the
    // edition at that moment.
    environment.editionName = edition;
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const fixture = TestBed.createComponent<unknown>(cards);
    const list: HTMLElement = fixture.nativeElement;
    fixture.componentRef.setInput('itemsList', [{ id: 1, name: 'Faro', description: false }]);
    await fixture.whenStable();
    expect(list.querySelector<HTMLElement>('[role=list]')!.style.getPropertyValue('--card-height')).toBe(height);
    expect(list.querySelectorAll('dd')).toHaveLength(offers);
  },
);
