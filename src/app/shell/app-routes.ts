/*
 * Maps the app's addresses to pages that are loaded only when needed. The top level holds the
 * login and sign-up pages, the settings and the shell at `/app`; the shell's children are the
 * pages with the tab bar, among them a flattened table of offer routes. `LoginGuard` sits on the
 * shell alone and checks the routes below it, so a guest can still open the login page itself. A
 * route opts in to the check by carrying `needLogin` in its data.
 */
import { Route, Routes } from '@angular/router';
import { ServiceType } from '../catalogue/services/catalogue-records';
import { LoginGuard } from './login-guard';

/**
 * Shared so that `data: { needLogin }` yields `{ needLogin: true }`, under the same key that
 * `LoginGuard` reads. Renaming it here would change the key and let guests through.
 */
const needLogin = true;

/**
 * Used by two routes: `/config` stands outside the shell and its guard, `/app/config` inside.
 * Neither asks for a login.
 */
const openConfig = () => import('./config-page').then((m) => m.ConfigPage);

/** The routes of each kind of offer. */
const offerRoutes: Record<ServiceType, Route | Routes> = {
  package: {
    path: 'package',
    loadChildren: () => import('../catalogue/package/package.routes').then((m) => m.packageRoutes),
  },
  tour: {
    path: 'excursion',
    // The keys of this table only let the compiler demand an entry for each kind of offer.
    // `Object.values` drops them, so the address comes from `path`: a `tour` opens at
    // `/app/excursion`.
    loadChildren: () => import('../catalogue/excursion/excursion.routes').then((m) => m.excursionRoutes),
  },
  lodging: {
    path: 'lodging',
    loadChildren: () => import('../catalogue/lodging/lodging.routes').then((m) => m.lodgingRoutes),
  },
  rent_house: {
    path: 'renthouse',
    loadChildren: () => import('../catalogue/renthouse/renthouse.routes').then((m) => m.renthouseRoutes),
  },
  activity: {
    path: 'activity',
    loadChildren: () => import('../catalogue/activity/activity.routes').then((m) => m.activityRoutes),
  },
  assistance: {
    path: 'assist',
    loadChildren: () => import('../catalogue/assist/assist.routes').then((m) => m.assistRoutes),
  },
  transport: [
    {
      path: 'transport',
      // Three entries share the path `transport`. When the children of one don't match the rest of
      // the address, the router tries the next: first these, then the flight pages, then the car
      // rental pages. If two of them matched the same address, the earlier one would win, so their
      // order matters.
      loadChildren: () => import('../catalogue/transport/transport.routes').then((m) => m.transportRoutes),
    },
    { path: 'transport', loadChildren: () => import('../catalogue/flight/flight.routes').then((m) => m.flightPages) },
    {
      path: 'transport',
      loadChildren: () => import('../catalogue/rentcar/rentcar.routes').then((m) => m.rentcarPages),
    },
    { path: 'flight', loadChildren: () => import('../catalogue/flight/flight.routes').then((m) => m.flightRoutes) },
    { path: 'rentcar', loadChildren: () => import('../catalogue/rentcar/rentcar.routes').then((m) => m.rentcarRoutes) },
  ],
};

/** The pages with the tab bar; their addresses start with "/app". */
const appRoutes: Routes = [
  { path: 'home', loadComponent: () => import('../home/home-page').then((m) => m.HomePage) },
  {
    path: 'offer-dashboard',
    loadComponent: () => import('../home/offer-dashboard-page').then((m) => m.OfferDashboardPage),
  },
  { path: 'search', loadComponent: () => import('../home/search-page').then((m) => m.SearchPage) },
  { path: 'config', loadComponent: openConfig },
  { path: 'contact-us', loadComponent: () => import('../booking/contact-us-page').then((m) => m.ContactUsPage) },
  {
    path: 'contact-offer',
    loadComponent: () => import('../booking/contact-offer-page').then((m) => m.ContactOfferPage),
  },
  {
    path: 'contact-information',
    data: { needLogin },
    // The router runs the guard before it loads a component, so this page's code isn't fetched for
    // a guest who is turned away.
    loadComponent: () => import('../booking/contact-information-page').then((m) => m.ContactInformationPage),
  },
  ...Object.values(offerRoutes).flat(),
  { path: 'destiny', loadChildren: () => import('../catalogue/destiny/destiny.routes').then((m) => m.destinyRoutes) },
  {
    path: 'place',
    loadChildren: () => import('../catalogue/place/place.routes').then((m) => m.placeRoutes),
  },
  { path: 'agency', loadChildren: () => import('../catalogue/agency/agency.routes').then((m) => m.agencyRoutes) },
  {
    path: 'onepage',
    data: { needLogin },
    // This route has no component of its own, so its children inherit its data. One flag therefore
    // protects every address directly below `onepage`; the other flagged sections work the same
    // way.
    loadChildren: () => import('../booking/onepage.routes').then((m) => m.onepageRoutes),
  },
  {
    path: 'profile',
    data: { needLogin },
    loadChildren: () => import('../account/profile.routes').then((m) => m.profileRoutes),
  },
  { path: 'myaccount', loadChildren: () => import('../account/myaccount.routes').then((m) => m.myaccountRoutes) },
  {
    path: 'chat',
    // Has no flag, so guests pass here. The shell's guard also checks the routes loaded below,
    // which can carry `needLogin` themselves.
    loadChildren: () => import('../communication/messenger/communication.routes').then((m) => m.communicationRoutes),
  },
  {
    path: 'notifications',
    loadComponent: () => import('../home/notification-list-page').then((m) => m.NotificationListPage),
  },
  {
    path: 'sales',
    data: { needLogin },
    loadChildren: () => import('./sales.routes').then((m) => m.salesRoutes),
  },
  {
    path: 'purchases',
    data: { needLogin },
    loadChildren: () => import('./purchases.routes').then((m) => m.purchasesRoutes),
  },
  {
    path: 'accounting',
    data: { needLogin },
    loadChildren: () => import('../backoffice/accounting/accounting.routes').then((m) => m.accountingRoutes),
  },
  { path: 'wall', loadChildren: () => import('../communication/wall/wall.routes').then((m) => m.wallRoutes) },
  {
    path: 'community',
    loadChildren: () => import('../communication/community/community.routes').then((m) => m.communityRoutes),
  },
];

export const routes: Routes = [
  { path: 'login', loadComponent: () => import('../auth/login-page').then((m) => m.LoginPage) },
  {
    path: 'recovery-password',
    loadComponent: () => import('../auth/recovery-password-page').then((m) => m.RecoveryPasswordPage),
  },
  {
    path: 'reset-password',
    loadComponent: () => import('../auth/reset-password-page').then((m) => m.ResetPasswordPage),
  },
  { path: 'sign-up', loadComponent: () => import('../auth/signup-page').then((m) => m.SignupPage) },
  { path: 'term', loadComponent: () => import('../auth/term-page').then((m) => m.TermPage) },
  { path: 'config', loadComponent: openConfig },
  {
    path: 'app',
    loadComponent: () => import('./tabs-page').then((m) => m.TabsPage),
    canActivateChild: [LoginGuard],
    children: appRoutes,
  },
];
