/*
 * Checks that the pager draws no elements without a list, with an empty or single-entry list, or
 * when the list lacks the record.
 */
import { TestBed } from '@angular/core/testing';
import { ViewPagerComponent } from './view-pager-component';

it.each([[undefined], [[]], [[7]], [[8, 9]]])('offers no step from 7 through %j', async (pages) => {
  const fixture = TestBed.createComponent(ViewPagerComponent);
  fixture.componentRef.setInput('id', 7);
  fixture.componentRef.setInput('shownId', 7);
  fixture.componentRef.setInput('pages', pages);
  await fixture.whenStable();
  expect(fixture.nativeElement.children).toHaveLength(0);
});
