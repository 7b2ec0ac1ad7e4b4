/*
 * Checks pipes against the app's real English texts, so a case covers the code, its translation
 * key and the final wording together.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { texts } from '../../../core/language/texts-en';
import { TrueFalsePipe } from '../../../shared/texts/true-false-pipe';
import { CrmViewRatingPipe, PurchasesStatusPipe, SalesStatusPipe } from './status-pipes';

// Each row holds a pipe, its input and the expected result. `toBe` is strict: `false` must come
// back as `false`, not as text.
it.each([
  [SalesStatusPipe, 'done', 'Block'],
  [PurchasesStatusPipe, 'done', 'Done'],
  [PurchasesStatusPipe, 'to approve', 'To Approve'],
  [PurchasesStatusPipe, 'to_approve', 'to_approve'],
  // `GroupSeparatorTitlePipe` adds the title of the group without a state.
  [SalesStatusPipe, false, false],
  [CrmViewRatingPipe, '0', 'Normal'],
  [CrmViewRatingPipe, false, ''],
  [TrueFalsePipe, true, 'YES'],
  [TrueFalsePipe, 1, 'NO'],
])('%o shows %s as "%s"', (pipe, value, label) => {
  // The pipe is listed as a provider so that the injector can create it without a template.
  TestBed.configureTestingModule({ providers: [provideTranslateService(), pipe] });
  const translate = TestBed.inject(TranslateService);
  translate.setTranslation('en', texts);
  translate.use('en');
  expect(TestBed.inject<{ transform(value: unknown): unknown }>(pipe).transform(value)).toBe(label);
});
