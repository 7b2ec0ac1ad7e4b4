/*
 * Runs the pipe with one English label loaded, on a code, other texts, false and null.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { AgencyTypePipe } from './agency-type-pipe';

it('translates known codes, shows other texts unchanged, and shows "--" for false', () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService(), AgencyTypePipe] });
  const translate = TestBed.inject(TranslateService);
  translate.setTranslation('en', { PELARIN_AGENCIES_TYPE_agent: 'Agent' });
  translate.use('en');
  const pipe = TestBed.inject(AgencyTypePipe);
  // In a plain object, "constructor" would find an inherited member; in a Map it is no key.
  const values = ['agent', 'Agent', 'constructor', false, null];
  expect(values.map((value) => pipe.transform(value))).toEqual(['Agent', 'Agent', 'constructor', '--', null]);
});
