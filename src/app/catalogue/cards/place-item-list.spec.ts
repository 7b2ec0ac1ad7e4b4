/*
 * Checks that the edition decides the height of the place cards and whether they show offer
 * counts. Each case sets the edition in the shared `environment` first, because `PlaceItemList`
 * calls `heightOf` while it is created.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { PlaceItemList } from './place-item-list';

const { editionName } = environment;
// The cases write to the imported object itself, so the edition must be put back.
afterEach(() => void Object.assign(environment, { editionName }));

it.each([
  ['Vostrel', '150px', 6],
  ['Tirelda', '120px', 0],
  ['Quenara', '90px', 0],
] as const)(
  'draws places in the size of %s, with their offers where there is room',
  async (edition, height, offers) => {
    environment.editionName = edition;
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const fixture = TestBed.createComponent(PlaceItemList);
    // Outside the page the kit does not try to load the icons, which nobody serves here.
    const list: HTMLElement = fixture.nativeElement;
    list.remove();
    fixture.componentRef.setInput('itemsList', [{ id: 1, name: 'Faro', description: false }]);
    await fixture.whenStable();
    expect(list.querySelector<HTMLElement>('[role=list]')!.style.getPropertyValue('--card-height')).toBe(height);
    // The record has no counts, yet the first case expects six entries.
    expect(list.querySelectorAll('dd')).toHaveLength(offers);
  },
);
