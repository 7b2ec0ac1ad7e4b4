import { Page } from '@playwright/test';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, Demo, expect, followLink, goBack, loseAnswer, openPage, signIn, test } from './walk';

const list = (page: Page) => page.locator('app-community-list');
const cards = (page: Page) => list(page).locator('article');
const profile = (page: Page) => page.locator('app-community-view');

const route = '/website/app/search/follow';
const queries = (demo: Demo) => demo.asked(route).filter(({ step }) => step);

/** Deletes users until the community has `count` members. */
function keep(demo: Demo, count: number): void {
  const users = demo.db.model('res.users');
  users.unlink(users.search([['login', 'not in', ['cliente', 'gerente']]]).slice(count - 2));
}

test('a guest opens profiles; a refused follow is undone, and reviews require a login', async ({ page, demo }) => {
  demo.db.model('res.partner').write([4], { follow_me_count: 3 });
  await openPage(page, '/app/community');
  await expect(cards(page)).toHaveCount(10);
  const refusal = demo.faults.next('/website_wall/wall/toggle_follow', { hold: true, fail: 'page' });
  const follow = cards(page).first().locator('app-follow-button button');
  await follow.click();
  await expect(follow).toHaveText(/Siguiendo\s\(4\)/);
  refusal.release();
  await expect(follow).toHaveText(/Seguir\s\(3\)/);
  await expect(page.locator('ion-alert')).toHaveCount(0);

  await cards(page).first().getByText('Irene Salvatierra').click();
  await profile(page).locator('ion-segment-button', { hasText: 'Reseñas' }).click();
  await profile(page).getByText('INGRESAR').click();
  await signIn(page, 'cliente');
  await expect(page).toHaveURL('/app/community/community-view/4');
  await expect(profile(page).locator('strong')).toHaveText('Irene Salvatierra');
});

test('in landscape, a profile leaves room for its content', async ({ page }) => {
  await page.setViewportSize({ width: 568, height: 320 });
  await openPage(page, '/app/community/community-view/10');
  await expect(profile(page).getByRole('button', { name: 'Me gusta' }).first()).toBeVisible();
  const height = await profile(page)
    .locator('ion-content')
    .evaluate((content) => content.clientHeight);
  expect(height).toBeGreaterThan(100);
});

test.describe('a customer', () => {
  test.beforeEach(({ page }) => staySignedIn(page, 'cliente'));

  test('sorts, filters and searches the members, and returns to the same place', async ({ page, demo }) => {
    keep(demo, 23);
    await openPage(page, '/app/community');
    await expect(list(page).getByText('1 - 10 / 23')).toBeVisible();
    expect(queries(demo)).toEqual([
      {
        step: 10,
        page: 1,
        sorting: 'date_published DESC,id',
        fields: {
          items: [
            ...['id', 'partner_id', 'follow_me', 'follow_me_count', 'display_name'],
            ...['views', 'likes', 'dislikes', 'iam_like', 'iam_dislike', { user_ids: ['agency_id'] }],
          ],
        },
        search: '[["id", "!=",1]]',
      },
    ]);

    const choose = async (button: string, option: string) => {
      await list(page).getByRole('button', { name: button }).click();
      await page.getByRole('radio', { name: option }).click();
      await page.getByRole('button', { name: 'OK' }).click();
    };
    demo.db.model('res.partner').write([9], { likes: 999, dislikes: 99 });
    await choose('Ordenar', 'Más liked');
    await expect(cards(page).first()).toContainText('Ana Robles');
    await choose('Filtrar por', 'Seguidos por Mí');
    await expect.poll(() => queries(demo).at(-1)).toMatchObject({ page: 1, follow: true });
    await expect(cards(page).first()).toContainText('Siguiendo');
    await choose('Ordenar', 'Nombre Z-A');
    await expect.poll(() => queries(demo).at(-1)).toMatchObject({ sorting: 'name DESC,id', follow: true });
    await choose('Filtrar por', 'Todos');
    await expect(cards(page)).toHaveCount(10);
    expect(queries(demo).at(-1)).not.toHaveProperty('follow');
    await cards(page).last().scrollIntoViewIfNeeded();
    await expect(cards(page)).toHaveCount(20);
    await cards(page).last().scrollIntoViewIfNeeded();
    await expect(cards(page)).toHaveCount(23);

    const last = cards(page).last();
    const name = String(await last.locator('strong').textContent());
    await last.getByText(name).click();
    await expect(profile(page).getByText('23/23')).toBeVisible();
    await expect(profile(page).locator('strong')).toHaveText(name);
    demo.faults.next(route, { fail: 'page' });
    await goBack(page);
    await page.locator('ion-alert').getByRole('button').click();
    await expect(last.getByText(name)).toBeInViewport();
    const asked = queries(demo);
    expect(asked.at(-1)).toMatchObject({ step: 30, page: 1 });
    await list(page).getByRole('button', { name: 'Recargar' }).click();
    await expect.poll(() => queries(demo).slice(asked.length)).toEqual([asked.at(-1)]);

    await list(page).getByRole('searchbox').fill('ana ');
    await expect.poll(() => queries(demo).at(-1)).toMatchObject({ page: 1, name: 'ana', sorting: 'name DESC,id' });
    await expect(cards(page).filter({ hasText: 'Ana Robles' })).toBeVisible();
    await expect(list(page).locator('list-toolbar p')).toHaveText(/1 - (\d) \/ \1/);

    // The response to a follow is lost: the button shows what the server has stored.
    const follow = cards(page).filter({ hasText: 'Ana Robles' }).locator('app-follow-button button');
    demo.db.model('res.partner').write([9], { follow_me: [], follow_me_count: 20 });
    await loseAnswer(page, /toggle_follow/);
    await follow.click();
    await expect(follow).toHaveText(/Siguiendo\s\(21\)/);
  });

  test('stays on a profile when the next one is deleted, and reads the news of a member', async ({ page, demo }) => {
    await openPage(page, '/app/community/community-view/13', { itemsPages: [13, 9999, 14] });
    await expect(profile(page).locator('strong').first()).toHaveText('Lucía Ferrer');
    await profile(page).getByRole('button', { name: 'Siguiente' }).click();
    await closeAlert(page, 'Este contenido ya no está disponible.');
    await expect(profile(page).getByText('1/3')).toBeVisible();
    await expect(profile(page).locator('strong').first()).toHaveText('Lucía Ferrer');

    demo.faults.next('/app/wall', { fail: 'page' });
    await profile(page).locator('ion-segment-button', { hasText: 'Reseñas' }).click();
    await profile(page).getByRole('button', { name: 'RECARGAR' }).click();
    await expect(profile(page).getByText('Tres días en Cartagena')).toBeVisible();
    expect(demo.asked('/app/wall').at(-1)).toMatchObject({ page: 1, extra_domain: [['author_id', '=', 13]] });

    await profile(page).getByRole('button', { name: 'Anterior' }).click();
    await expect(profile(page).locator('strong').first()).toHaveText('Diego Almada');
    await profile(page).getByText('Contactar con').click();
    await expect(page.locator('com-messenger-view ion-title')).toHaveText('Diego Almada');
    await page.locator('com-messenger-view').getByRole('button', { name: 'Volver' }).click();
    await expect(profile(page).locator('strong').first()).toHaveText('Diego Almada');
    await page.getByRole('tab', { name: 'Mensajes' }).click();
    await expect(page).toHaveURL('/app/chat/communication-messenger');

    await followLink(page, '/app/community/community-view/9');
    const own = profile(page).last();
    await expect(own).toContainText('Ana Robles');
    await expect(own.locator('app-profile-info')).toContainText('@');
    await expect(own.getByText('Contactar con')).toHaveCount(0);

    // The server may name another partner who gets the votes.
    const preData = { id: 14, likes: 0, partner_id: [12, 'Luis'], user_ids: [], firstTime: true };
    await followLink(page, '/app/community/community-view/14', { preData });
    await profile(page).last().getByLabel('Me gusta 0').click();
    await expect.poll(() => demo.asked('/votes/set_vote')).toMatchObject([{ object_id: 12 }]);
  });

  test('sees the agency that a member represents, with its offers', async ({ page, demo }) => {
    const valeria = '/app/community/community-view/10';
    const business = profile(page).locator('app-agency-business');
    const open = () => profile(page).locator('ion-segment-button', { hasText: 'Negocios' }).click();
    demo.faults.next('/app/agency/8', { fail: 'page' });
    await openPage(page, valeria, { itemsPages: [10, 11] });
    await open();
    await business.getByRole('button', { name: 'RECARGAR' }).click();
    await expect(business.locator('strong').first()).toHaveText('Vostrel Viajes');
    await expect(business.locator('app-offer-card').first()).toBeVisible();

    // A late response for the previous member is ignored.
    await profile(page).locator('ion-segment-button', { hasText: 'Información' }).click();
    const late = demo.faults.next('/app/agency/8', { hold: true });
    await open();
    await profile(page).getByRole('button', { name: 'Siguiente' }).click();
    await expect(profile(page).locator('strong').first()).toHaveText('Tomás Quiroga');
    await open();
    await expect(business.locator('strong').first()).toHaveText('Andanza Norte');
    await arrive(page, late, '/app/agency/8');
    await expect(business.locator('strong').first()).toHaveText('Andanza Norte');
    await business.getByRole('button', { name: 'Salta', exact: true }).click();
    await expect(page).toHaveURL('/app/destiny/destiny-view/10');
  });
});
