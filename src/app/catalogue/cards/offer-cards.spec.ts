/*
 * Tests `OfferCards` through `LodgingItemList`, with animation frames held back so that the test
 * decides when further blocks are drawn.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { LodgingItemList } from './lodging-item-list';

describe('OfferCards', () => {
  function open(itemsList: object[]) {
    const frames: FrameRequestCallback[] = [];
    // `push` returns the new length, which stands in for the id of the frame.
    vi.spyOn(globalThis, 'requestAnimationFrame').mockImplementation((draw) => frames.push(draw));
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const fixture = TestBed.createComponent(LodgingItemList);
    const list: HTMLElement = fixture.nativeElement;
    fixture.componentRef.setInput('itemsList', itemsList);
    const draw = async () => {
      await fixture.whenStable();
      // `splice(0)` empties the queue first, so frames requested by these callbacks wait for the
      // next `draw`. One `draw` thus shows up to two blocks: the first without a frame, the second
      // with it.
      frames.splice(0).forEach((draw) => draw(0));
      await fixture.whenStable();
      return [...list.querySelectorAll('app-offer-card')];
    };
    return { fixture, draw };
  }

  afterEach(() => void vi.restoreAllMocks());

  it('shows only the first cards when "See less" is tapped before all others are drawn', async () => {
    const { fixture, draw } = open([1, 2, 3, 4, 5, 6, 7].map((id) => ({ id })));
    fixture.componentRef.setInput('accordeon', true);
    expect(await draw()).toHaveLength(5);
    fixture.componentInstance.changeAccordeon();
    await fixture.whenStable();
    fixture.componentInstance.changeAccordeon();
    // Five items again need min(3 + 1, 2) = 2 blocks of 3 and 2 cards, so the third block has to
    // go.
    expect(await draw()).toHaveLength(5);
  });

  it('shows every card, even if the server sends an invalid price', async () => {
    // Five records fit in two blocks, so a single `draw` shows them all. Text that isn't a number
    // and objects become "--", while `false` leaves out the price element altogether.
    const prices = [1234.5, '80.00', 'Ask us', { amount: 80 }, false];
    const { draw } = open(prices.map((website_price, id) => ({ id, website_price })));
    const shown = (await draw()).map((card) => card.querySelector('strong')?.textContent);
    expect(shown).toEqual(['$1,234.50', '$80.00', '--', '--', undefined]);
  });
});
