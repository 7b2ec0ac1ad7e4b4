import { Locator, Page } from '@playwright/test';
import { expect, followLink, settle, test } from './walk';

test('a guest opens page after page from home to a hotel, and Back shows each one as it was left', async ({
  page,
  demo,
}) => {
  test.slow();
  const visited: { view: Locator; left: Locator }[] = [];
  /** The current page. */
  let view = page.locator('app-home');
  const arriveAt = async (next: string, name: string, left: Locator) => {
    visited.push({ view, left });
    view = page.locator(next);
    await expect(view.locator('h1')).toHaveText(name);
  };
  const tap = async (name: string, next: string) => {
    const card = view.getByRole('button', { name, exact: true });
    await scrollTo(page, card);
    await card.click();
    await arriveAt(next, name, card);
  };

  // The home page shows the destinations with the most likes.
  demo.db.model('travel.destiny').write([2], { likes: 999 });
  await page.goto('/');
  await tap('Cartagena de Indias', 'app-destiny-view');
  await tap('Plaza de los Naranjos', 'app-place-view');
  await tap('Casco antiguo a pie', 'app-excursion-view');
  // No page of the app links to the agency, so open it like a link from outside.
  await followLink(page, '/app/agency/agency-view/8');
  await arriveAt('app-agency-view', 'Vostrel Viajes', view.locator('h1'));
  await view.locator('package-item-list').getByText('Ver Más').click();
  await tap('Cenotes y ruinas', 'app-package-view');
  await tap('Día 2: Paseo por Tulum', 'app-package-stage-view');
  await view.getByLabel('Siguiente').click();
  await tap('Hotel Raíz de Ceiba', 'app-lodging-view');

  for (const { view: before, left } of visited.reverse()) {
    await view.getByLabel('Volver').click();
    await expect(view).toBeHidden();
    await expect(left).toBeInViewport();
    view = before;
  }
});

/** Scrolls the page until its picture has folded and the card no longer moves. */
async function scrollTo(page: Page, card: Locator): Promise<void> {
  await page.mouse.move(195, 500);
  await expect(async () => {
    const top = async () => (await card.boundingBox())?.y ?? NaN;
    const before = await top();
    if (before > 650) await page.mouse.wheel(0, before - 600);
    await settle(page);
    expect(await top()).toBe(before);
    expect(before).toBeLessThan(650);
  }).toPass();
}
