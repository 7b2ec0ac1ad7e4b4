import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../dialogs/loading-service';
import { NavigationHistoryService } from './navigation-history-service';
import { PageNavController } from './page-nav-controller';

@Component({ template: '' })
class Page {}

describe('NavigationHistoryService', () => {
  const home = environment.homeRoute;
  const [list, hotel, leads, lead] = [
    '/app/lodging/lodging',
    '/app/lodging/view/5',
    '/app/sales/leads',
    '/app/sales/8',
  ];
  let nav: NavigationHistoryService;
  let pages: PageNavController;

  /** The pages that repeated steps back lead to. */
  const backStack = () => {
    const routes = [nav.getDefaultHref()];
    while (routes.at(-1) !== home) routes.push(nav.getDefaultHref(routes.length + 1));
    return routes;
  };
  const addForm = (url: string, answer: boolean, hasSharedAddress = false) => {
    const mayClose = vi.fn(async () => answer);
    pages.forms.add({ url, hasSharedAddress, hasChanges: () => true, mayClose });
    return mayClose;
  };

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'old', redirectTo: list },
          { path: 'app/lodging', pathMatch: 'full', redirectTo: list },
          { path: 'closed', component: Page, canActivate: [() => false] },
          { path: '**', component: Page },
        ]),
        { provide: LoadingService, useValue: { hideForPage: () => {} } },
      ],
    });
    pages = TestBed.inject(PageNavController);
    nav = TestBed.inject(NavigationHistoryService);
    await pages.navigateRoot(home);
  });

  it('appends pages opened by link or menu, moves tabs as a whole, and closes by Back, replacing and the selected tab', async () => {
    const open = (url: string, replaceUrl?: boolean) => () => pages.navigateForward(url, { replaceUrl });
    const steps: [what: string, step: () => Promise<unknown>, backStack: string[]][] = [
      ['a link', open(list), [home]],
      ['a second link', open(hotel), [list, home]],
      ['an entry of the menu', () => pages.navigateRoot(leads), [hotel, list, home]],
      ['a refused page', open('/closed'), [hotel, list, home]],
      ['a page that replaces the visible one', open(lead, true), [hotel, list, home]],
      ['an open tab', () => pages.showTab(hotel), [list, lead, home]],
      ['Back', () => pages.navigateBack(nav.getDefaultHref()), [lead, home]],
      ['the visible page with a tracking parameter', open(`${list}?fbclid=1`), [lead, home]],
      ['an open page', open(lead), [list, home]],
      ['a redirected address', open('/old'), [lead, home]],
      ['home', open(home), [home]],
      ['a link on the home page', open(hotel), [home]],
      ['the tab below the home page', () => pages.showTab(list), [hotel, home]],
      ['a link to another tab', open(leads), [list, hotel, home]],
      ['a link back to the first tab', open(`${hotel}0`), [leads, list, hotel, home]],
      ['the selected tab', () => pages.showTabStart('lodging'), [leads, hotel, home]],
      ['replacing the first page of the tab', open(lead, true), [leads, hotel, home]],
      ['the tab', () => pages.showTab(hotel), [lead, leads, home]],
      ['the selected tab without its first page', () => pages.showTabStart('lodging'), [lead, leads, home]],
      [
        'a tab, from a page without tabs',
        () => open('/reset')().then(() => pages.showTab(hotel)),
        [list, lead, leads, home],
      ],
      ['the login page', open(environment.loginRoute), [home]],
    ];
    for (const [what, step, expected] of steps) {
      await step();
      expect(backStack(), what).toEqual(expected);
    }
  });

  it.each([
    { by: 'Back', close: () => pages.navigateBack(home) },
    {
      by: 'opening its address for another record',
      hasSharedAddress: true,
      close: () => pages.navigateForward(lead).then(() => pages.navigateForward(hotel)),
    },
    { by: 'signing out', close: () => pages.navigateForward(lead).then(() => pages.mayClose()) },
    { by: 'choosing its tab again', close: () => pages.showTabStart('lodging') },
  ])('keeps and shows a form when the user declines to close it by $by', async ({ hasSharedAddress, close }) => {
    await pages.navigateForward(hotel);
    const mayClose = addForm(hotel, false, hasSharedAddress);
    expect(await close()).toBe(false);
    expect(mayClose).toHaveBeenCalledOnce();
    expect(TestBed.inject(Router).url).toBe(hotel);
  });

  it('shows an open form with unsaved input when its address is opened again', async () => {
    await pages.navigateForward(hotel);
    const mayClose = addForm(hotel, false);
    await pages.navigateForward(lead);
    await pages.navigateForward(hotel, { state: { data: 1 } });
    expect(TestBed.inject(Router).url).toBe(hotel);
    expect(nav.navigationKind).toBe('tab');
    expect(mayClose).not.toHaveBeenCalled();
  });

  it('closes the oldest pages above the limit, but neither the home page nor a form with unsaved input', async () => {
    await pages.navigateForward(hotel);
    addForm(hotel, true);
    for (let id = 1; id <= 40; id++) await pages.navigateForward(`/app/lodging/other/${id}`);
    const routes = backStack();
    expect(routes).toHaveLength(29);
    expect(routes.slice(-3)).toEqual(['/app/lodging/other/13', hotel, home]);
  });

  it.each([
    { isDone: true, isLeft: false, end: home },
    { isDone: true, isLeft: true, end: leads },
    { isDone: false, isLeft: false, end: hotel },
  ])(
    'ends on $end if the work is done: $isDone, and the user has left meanwhile: $isLeft',
    async ({ isDone, isLeft, end }) => {
      await pages.navigateForward(hotel);
      await nav.leaveAfter(async () => {
        if (isLeft) await pages.navigateForward(leads);
        return isDone;
      });
      await expect.poll(() => TestBed.inject(Router).url).toBe(end);
    },
  );
});
