import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { LodgingItemList } from './lodging-item-list';

it('keeps to the cards that it shows when "See less" comes before all others are drawn', async () => {
  const frames: FrameRequestCallback[] = [];
  vi.spyOn(globalThis, 'requestAnimationFrame').mockImplementation((draw) => frames.push(draw));
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fixture = TestBed.createComponent(LodgingItemList);
  // Outside the page the kit does not try to load the icons, which nobody serves here.
  const list: HTMLElement = fixture.nativeElement;
  list.remove();
  const draw = async () => {
    await fixture.whenStable();
    frames.splice(0).forEach((draw) => draw(0));
    await fixture.whenStable();
    return list.querySelectorAll('app-offer-card').length;
  };

  fixture.componentRef.setInput('accordeon', true);
  fixture.componentRef.setInput(
    'itemsList',
    [1, 2, 3, 4, 5, 6, 7].map((id) => ({ id })),
  );
  expect(await draw()).toBe(5);
  fixture.componentInstance.changeAccordeon();
  await fixture.whenStable();
  fixture.componentInstance.changeAccordeon();
  expect(await draw()).toBe(5);
  vi.restoreAllMocks();
});
