import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../dialogs/loading-service';
import { NavigationHistoryService } from './navigation-history-service';
import { PageNavController } from './page-nav-controller';

describe('NavigationHistoryService', () => {
  const navigateBack = vi.fn();
  let nav: NavigationHistoryService;

  /** The routes that steps back lead to, one after the other. */
  const wayBack = () => {
    const routes = [];
    for (let route = ''; route !== environment.homeRoute; nav.removeLast()) routes.push((route = nav.getDefaultHref()));
    return routes;
  };

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        { provide: PageNavController, useValue: { navigateBack } },
        { provide: LoadingService, useValue: {} },
      ],
    });
    nav = TestBed.inject(NavigationHistoryService);
  });

  it('leads to the page before, and home from the first one', () => {
    ['/a', '/b', '/c'].forEach((route) => nav.setDefaultHref(route));
    nav.onClick_BeforePage();
    expect(navigateBack).toHaveBeenLastCalledWith('/b');
    expect(wayBack()).toEqual(['/b', '/a', environment.homeRoute]);
  });

  it('cuts the way back at a route that is opened again', () => {
    ['/a', '/b', '/c', '/b', '/d'].forEach((route) => nav.setDefaultHref(route));
    expect(wayBack()).toEqual(['/b', '/a', environment.homeRoute]);
  });

  it('takes the way to a page along when a tab shows it, also from the home page, but nothing that was forgotten', () => {
    const open = (...routes: string[]) => {
      nav.showAbove(routes[0], () => false);
      routes.slice(1).forEach((route) => nav.setDefaultHref(route));
    };
    open('/hotels', '/hotel', '/checkout');
    open('/leads', '/lead');
    nav.showAbove('/hotel');
    expect(wayBack()).toEqual(['/hotels', '/lead', '/leads', environment.homeRoute]);
    nav.goHome();
    nav.showAbove('/checkout');
    nav.showAbove('/lead');
    nav.forget('/hotels');
    nav.showAbove('/checkout');
    expect(wayBack()).toEqual(['/hotel', '/lead', '/leads', environment.homeRoute]);
  });

  it.each([
    { isDone: true, isLeft: false, steps: 1 },
    { isDone: true, isLeft: true, steps: 0 },
    { isDone: false, isLeft: false, steps: 0 },
  ])('steps back $steps pages after work: done $isDone, page left $isLeft', async ({ isDone, isLeft, steps }) => {
    navigateBack.mockClear();
    await nav.leaveAfter(async () => {
      if (isLeft) await TestBed.inject(Router).navigateByUrl('/?a=b');
      return isDone;
    });
    expect(navigateBack).toHaveBeenCalledTimes(steps);
  });

  it('survives the removal of more routes than it knows', () => {
    nav.setDefaultHref('/a');
    nav.removeLast(5);
    ['/b', '/c'].forEach((route) => nav.setDefaultHref(route));
    nav.removeLast(0);
    expect(nav.getDefaultHref()).toBe('/b');
  });
});
