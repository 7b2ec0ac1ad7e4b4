/*
 * Follows the theme through several starts, checking both the returned value and the class on the
 * page's body.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { ThemeService } from './theme-service';

it('starts light and keeps the chosen theme for the next start', () => {
  localStorage.clear();
  const start = () => {
    TestBed.resetTestingModule().configureTestingModule({ providers: [provideTranslateService()] });
    return TestBed.inject(ThemeService);
  };
  const isDark = () => document.body.classList.contains('dark');

  const theme = start();
  expect([theme.initTheme(), isDark()]).toEqual([false, false]);
  theme.toggleAppTheme();
  expect([theme.getAppTheme(), isDark()]).toEqual([true, true]);

  // The body outlives the services, so without this the class could be left over from the first
  // start.
  document.body.className = '';
  expect([start().initTheme(), isDark()]).toEqual([true, true]);
  // `initThemeLight()` also stores its choice, so the following `initTheme()` stays light.
  expect([start().initThemeLight(), start().initTheme(), isDark()]).toEqual([false, false, false]);
});
