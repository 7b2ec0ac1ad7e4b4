import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../dialogs/loading-service';
import { NavigationHistoryService } from './navigation-history-service';
import { recordNavigation } from './record-navigation';

@Component({ template: '' })
class Page {}

it('leads back to the page before, past replaced, refused and redirected ones, and no further than home', async () => {
  const pages = ['app/home', 'a', 'b', 'c'].map((path) => ({ path, component: Page }));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        ...pages,
        { path: 'closed', component: Page, canActivate: [() => false] },
        { path: 'old', redirectTo: 'b' },
      ]),
      { provide: LoadingService, useValue: {} },
    ],
  });
  TestBed.runInInjectionContext(recordNavigation);
  const router = TestBed.inject(Router);
  const nav = TestBed.inject(NavigationHistoryService);
  const home = environment.homeRoute;

  const steps: [url: string, before: string, replaceUrl?: boolean][] = [
    ['/a', home],
    [home, home],
    ['/a', home],
    ['/old', '/a'],
    ['/closed', '/a'],
    ['/c', '/a', true],
    ['/a', home],
  ];
  for (const [url, before, replaceUrl] of steps) {
    await router.navigateByUrl(url, { replaceUrl });
    expect(nav.getDefaultHref(), `behind ${url}`).toBe(before);
  }
});
