import { Routes } from '@angular/router';

/** The pages of an area that is still to come, by their titles; every other address below it has the first title. */
export function toCome(title: string, pages: Record<string, string> = {}): Routes {
  const loadComponent = () => import('./empty-page').then((m) => m.EmptyPage);
  return [
    ...Object.entries(pages).map(([path, title]) => ({ path, loadComponent, data: { title } })),
    { path: '**', loadComponent, data: { title } },
  ];
}
