import { Page } from '@playwright/test';
import { playPhone } from './phone';
import { staySignedIn } from './stay-signed-in';
import {
  arrive,
  closeAlert,
  Demo,
  expect,
  followLink,
  goBack,
  loseAnswer,
  openPage,
  scrollToEnd,
  settle,
  signIn,
  test,
} from './walk';

const feed = (page: Page) => page.locator('app-wall-list');
const cards = (page: Page) => feed(page).locator('app-wall-news-card');
const card = (page: Page, text: string) => cards(page).filter({ hasText: text });
const likes = (page: Page) => page.getByRole('button', { name: /^Me gusta/ });
const dislikes = (page: Page) => page.getByRole('button', { name: /^No me gusta/ });

async function logIn(page: Page): Promise<void> {
  await feed(page).getByText('INGRESAR').click();
  await signIn(page, 'cliente');
}

const pages = (demo: Demo) => demo.asked('/app/wall').map(({ page }) => page);

const byAna = '¿Alguien ha hecho la ruta de los lagos en otoño?';

test('a guest is asked to log in, and returns to the wall', async ({ page, demo }) => {
  await openPage(page, '/app/wall');
  await expect(feed(page).getByText('INGRESAR')).toBeVisible();
  expect(pages(demo)).toEqual([]);
  await logIn(page);
  await expect(cards(page)).toHaveCount(10);
  await expect(page).toHaveURL('/app/wall/wall-list');
});

test('a refused camera is explained, a cancelled photo is not, an unreadable one has a thumbnail', async ({ page }) => {
  const phone = await playPhone(page, { cameraErrors: ['OS-PLUG-CAMR-0006', 'OS-PLUG-CAMR-0003'] });
  await openPage(page, '/app/wall');
  await logIn(page);
  await feed(page).getByRole('button', { name: 'Publicar una reseña' }).click();
  const form = page.locator('app-wall-publish');
  const camera = form.getByRole('button', { name: 'Cámara' });
  await camera.click();
  await expect.poll(phone.asked).toContain('takePhoto');
  await settle(page);
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await camera.click();
  await closeAlert(page, 'no tiene permiso para usar la cámara');
  await camera.click();
  const width = (photo: HTMLImageElement) => photo.naturalWidth;
  await expect.poll(() => form.locator('app-slide-row img').evaluate(width)).toBe(3);
});

test("an iPhone opens a video's page, as frames could use the app's plugins there", async ({ page, demo }) => {
  const content = '<p>Miren:</p><iframe src="//www.youtube.com/embed/xY-4_z?rel=0"></iframe>';
  demo.db.model('wall.news').write([22], { content });
  const phone = await playPhone(page, { platform: 'ios' });
  await openPage(page, '/app/wall');
  await logIn(page);
  await card(page, 'Miren:').getByRole('button', { name: 'Ver el video' }).click();
  await expect.poll(phone.asked).toContain('open https://www.youtube.com/watch?v=xY-4_z');
  await expect(page.locator('iframe')).toHaveCount(0);
});

test.describe('a customer', () => {
  test.beforeEach(({ page }) => staySignedIn(page, 'cliente'));

  test('scrolls and comments, and finds the wall at the same place after Back', async ({ page, demo }) => {
    const [second, third] = [11, 21].map((place) => 22 - place + 1);
    demo.db.model('wall.news').write([second], { content: 'Desde la segunda página' });
    demo.db.model('wall.news').write([third], { content: 'Desde la tercera página' });
    for (let count = 0; count < 100; count++)
      demo.db.model('wall.comment').create({ news_id: third, author_id: 12, body: '<p>¡Qué bonito!</p>' });
    await openPage(page, '/app/wall/wall-list');
    await cards(page).nth(9).scrollIntoViewIfNeeded();
    await expect(card(page, 'Desde la segunda página')).toBeVisible();
    demo.faults.next('/app/wall', { fail: 'page' });
    await cards(page).nth(19).scrollIntoViewIfNeeded();
    await feed(page).getByRole('button', { name: 'Recargar' }).click();
    await expect(cards(page)).toHaveCount(22);
    expect(pages(demo)).toEqual([1, 2, 3, 3]);

    const commented = card(page, 'Desde la tercera página');
    await commented.getByRole('button', { name: '100 Comentarios' }).click();
    const comments = page.locator('app-wall-comment');
    const box = comments.getByRole('textbox');
    // Long lists are drawn in portions of 40. A new comment is in sight, below the drawn ones.
    await expect(comments.locator('app-wall-comment-item')).toHaveCount(40);
    await scrollToEnd(comments);
    await expect(comments.locator('app-wall-comment-item')).toHaveCount(80);
    const late = demo.faults.next('/website_mail/post/json', { hold: true });
    await box.press('Enter');
    await box.fill('a <b> c');
    await box.press('Enter');
    await box.press('Enter');
    await box.pressSequentially(' y más');
    late.release();
    await expect(comments.getByText('a <b> c')).toBeInViewport();
    await expect(box).toHaveValue(' y más');
    expect(demo.asked('/website_mail/post/json').map(({ message }) => message)).toEqual(['a <b> c']);

    // After a lost response, the comment may be there already. The field on the wall knows that too.
    await loseAnswer(page, /website_mail/);
    await box.press('Enter');
    await expect(comments.getByRole('status')).toBeVisible();
    await goBack(page);
    await expect(commented.getByRole('button', { name: '102 Comentarios' })).toBeInViewport();
    await expect(commented.getByRole('textbox')).toHaveValue(' y más');
    await commented.getByRole('textbox').press('Enter');
    await expect(page.locator('ion-alert')).toContainText('¿Enviar de nuevo?');
    await page.getByRole('button', { name: 'CANCELAR' }).click();
    expect(demo.asked('/website_mail/post/json')).toHaveLength(2);
    await expect.poll(() => pages(demo).slice(4).sort()).toEqual([1, 2, 3]);
    await expect(cards(page)).toHaveCount(22);
  });

  test('finds the wall exactly where it was after a look at the comments below a long text', async ({ page, demo }) => {
    // Photos that load late move what is below them.
    const model = demo.db.model('wall.news');
    model.write(model.search(), { image_ids: [[5]] });
    await openPage(page, '/app/wall/wall-list');
    const comments = cards(page).nth(6).locator('.actions > button');
    await comments.scrollIntoViewIfNeeded();
    await expect(feed(page).getByText('Leer más')).toHaveCount(1);
    await settle(page);
    const before = await comments.boundingBox();
    await comments.click();
    await expect(feed(page)).toBeHidden();
    await settle(page);
    await goBack(page);
    await settle(page);
    await expect.poll(() => comments.boundingBox()).toEqual(before);
  });

  test('replies down to the third level, and keeps a reply that could not be sent', async ({ page, demo }) => {
    await openPage(page, '/app/wall/wall-list');
    await cards(page).first().getByRole('button', { name: '3 Comentarios' }).click();
    const comments = page.locator('app-wall-comment');
    const inOrder = comments.locator('app-wall-comment-item strong');
    await expect(inOrder).toHaveText([
      'Luis Carrasco',
      'Lucía Ferrer',
      'Luis Carrasco',
      'Ana Robles',
      'Carmen Ibarra',
      'Diego Almada',
    ]);
    // Comments on the third level have no reply button.
    await expect(comments.getByRole('button', { name: 'Responder' })).toHaveCount(5);
    await comments.getByRole('button', { name: 'Responder' }).nth(2).click();
    const answer = comments.getByRole('textbox').first();
    await expect(answer).toBeFocused();

    demo.faults.next('/website_mail/post/json', { fail: 'page' });
    await page.keyboard.type('Y yo');
    await page.keyboard.press('Enter');
    await expect(comments.getByRole('status')).toBeVisible();
    await expect(answer).toHaveValue('Y yo');
    await answer.press('Enter');
    await page.locator('ion-alert').getByRole('button', { name: 'OK' }).click();
    await expect(comments.getByRole('textbox')).toHaveCount(1);
    await expect(inOrder.nth(4)).toHaveText('Ana Robles');
    expect(demo.asked('/website_mail/post/json').at(-1)).toMatchObject({ parent_id: 4, res_id: 22 });
  });

  test('sees a vote at once, and the previous votes again if the request fails', async ({ page, demo }) => {
    const [id] = demo.db.model('wall.news').search([]);
    demo.db.model('wall.news').write([id], { likes: 4, dislikes: 2, iam_dislike: [6] });
    await openPage(page, '/app/wall/wall-list');
    const first = cards(page).first();
    const shows = async (liked: number, disliked: number, mine: 'likes' | 'dislikes' | 'none') => {
      await expect(likes(page).first()).toHaveText(String(liked));
      await expect(dislikes(page).first()).toHaveText(String(disliked));
      await expect(likes(page).first()).toHaveAttribute('aria-pressed', String(mine === 'likes'));
      await expect(dislikes(page).first()).toHaveAttribute('aria-pressed', String(mine === 'dislikes'));
    };
    await expect(first).toBeVisible();
    await shows(4, 2, 'dislikes');

    const vote = demo.faults.next('/votes/set_vote', { hold: true, answer: { likes: 15, dislikes: 1 } });
    await likes(page).first().click();
    await shows(5, 1, 'likes');
    vote.release();
    await shows(15, 1, 'likes');

    const failure = demo.faults.next('/votes/set_vote', { hold: true, fail: 'page' });
    await likes(page).first().click();
    await shows(14, 1, 'none');
    failure.release();
    await shows(15, 1, 'likes');
    await expect(page.locator('ion-alert')).toHaveCount(0);
  });

  test("shows a like and a deletion on the author's open profile too", async ({ page }) => {
    const profile = page.locator('app-community-view');
    const onProfile = profile.locator('app-wall-news-card', { hasText: byAna });
    await openPage(page, '/app/community/community-view/9');
    await profile.locator('ion-segment-button', { hasText: 'Reseñas' }).click();
    await expect(onProfile).toBeVisible();
    await followLink(page, '/app/wall/wall-list');
    await card(page, byAna)
      .getByRole('button', { name: /^Me gusta/ })
      .click();
    await goBack(page);
    await expect(onProfile.getByRole('button', { name: /^Me gusta/ })).toHaveAttribute('aria-pressed', 'true');

    await followLink(page, '/app/wall/wall-list');
    await card(page, byAna).getByRole('button', { name: 'Opciones' }).click();
    await page.locator('ion-popover').getByText('Eliminar').click();
    await page.getByRole('button', { name: 'OK', exact: true }).click();
    await expect(card(page, byAna)).toHaveCount(0);
    await goBack(page);
    await expect(profile.getByText('Reseñas')).toBeVisible();
    await expect(onProfile).toHaveCount(0);
  });

  test('keeps a like and a comment that were made while the wall reloads', async ({ page, demo }) => {
    await openPage(page, '/app/wall/wall-list');
    const first = cards(page).first();
    await first.getByRole('button', { name: /Comentarios/ }).click();
    await expect(page.locator('app-wall-comment')).toBeVisible();
    const late = demo.faults.next('/app/wall', { hold: true });
    await goBack(page);
    await expect.poll(() => pages(demo)).toHaveLength(2);
    const before = Number(await likes(page).first().textContent());
    await likes(page).first().click();
    await first.getByRole('textbox').fill('Yo también');
    await first.getByRole('textbox').press('Enter');
    await expect(first.getByRole('button', { name: '4 Comentarios' })).toBeVisible();
    await arrive(page, late, '/app/wall');
    await expect.poll(() => pages(demo)).toHaveLength(3);
    await settle(page);
    await expect(first.getByRole('button', { name: '4 Comentarios' })).toBeVisible();
    await expect(likes(page).first()).toHaveText(String(before + 1));
    await likes(page).first().click();
    await expect(likes(page).first()).toHaveText(String(before));

    // A comment that is stored after Back leaves no text in the field on the wall.
    const slow = demo.faults.next('/website_mail/post/json', { hold: true });
    await first.getByRole('button', { name: '4 Comentarios' }).click();
    await page.locator('app-wall-comment').getByRole('textbox').fill('Y ella');
    await page.keyboard.press('Enter');
    await goBack(page);
    await expect(first.getByRole('textbox')).toHaveValue('Y ella');
    slow.release();
    await expect(first.getByRole('button', { name: '5 Comentarios' })).toBeVisible();
    await expect(first.getByRole('textbox')).toHaveValue('');
  });

  test('publishes photos with a text, and keeps both if an upload fails', async ({ page, demo }) => {
    await openPage(page, '/app/wall/wall-list');
    await feed(page).getByRole('button', { name: 'Publicar una reseña' }).click();
    const form = page.locator('app-wall-publish');
    await expect(form.getByRole('textbox')).toBeFocused();
    const publish = form.getByRole('button', { name: 'Publicar' });
    await expect(publish).toBeDisabled();
    const large = await page.evaluate(() => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 2000 });
      return canvas.toDataURL('image/jpeg').split(',')[1];
    });
    const photo = { name: 'a.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(large, 'base64') };
    for (let count = 1; count <= 3; count++) {
      const choice = page.waitForEvent('filechooser');
      await form.getByRole('button', { name: 'Galería' }).click();
      await (await choice).setFiles(photo);
      await expect(form.locator('app-slide-row img')).toHaveCount(count);
    }
    const size = (image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight];
    await expect.poll(() => form.locator('app-slide-row img').first().evaluate(size)).toEqual([2000, 1000]);
    await form.getByRole('textbox').fill('Tres <fotos> del viaje');
    const upload = '/website_wall/wall/app/attachment/add';
    demo.faults.next(upload, { fail: 'page' });
    await publish.click();
    await page.locator('ion-alert', { hasText: 'Error al subir la imagen' }).getByRole('button').click();
    await expect(form.getByRole('textbox')).toHaveValue('Tres <fotos> del viaje');
    expect(demo.asked('/website_wall/wall/post')).toEqual([]);

    // The first photo arrives late, and is still the first one.
    demo.faults.next(upload, { delay: 500 });
    demo.faults.next('/website_wall/wall/post', { fail: 'connection' });
    await publish.click();
    await closeAlert(page, 'Error al cargar');
    await publish.click();
    await expect(page.locator('ion-alert')).toContainText('¿Enviar de nuevo?');
    demo.faults.next('/app/wall', { fail: 'page' });
    await page.getByRole('button', { name: 'OK', exact: true }).click();
    await feed(page).getByRole('button', { name: 'Recargar' }).click();
    const published = card(page, 'Tres <fotos> del viaje');
    await expect(published.locator('app-slide-row img')).toHaveCount(3);
    const [{ attachments }] = demo.asked('/website_wall/wall/post') as { attachments: { name: string }[] }[];
    expect(attachments.map(({ name }) => name)).toEqual(['mobileapp0', 'mobileapp1', 'mobileapp2']);
    // The server expects only the base64 text of a JPEG.
    expect(demo.asked(upload).at(-1)).toMatchObject({ upload: expect.stringMatching('^/9j/') });
  });

  test('removes their own news, hides and reports those of others', async ({ page, demo }) => {
    await openPage(page, '/app/wall/wall-list');
    const choose = async (text: string, entry: string) => {
      await card(page, text).getByRole('button', { name: 'Opciones' }).click();
      await page.locator('ion-popover').getByText(entry).click();
    };
    // Once this box is visible, the page knows the user, on whom the options of the news depend.
    await expect(feed(page).getByText('Publicar una reseña')).toBeVisible();
    // The lost request has made the news private. The next one alone would make them public again.
    await loseAnswer(page, /website.publish/);
    await choose(byAna, 'Hacer privada');
    await page.locator('ion-alert').getByRole('button').click();
    await page.locator('ion-popover').getByText('Hacer privada').click();
    await expect(page.locator('ion-popover')).toHaveCount(0);
    const isPublished = () =>
      demo.db.model('wall.news').searchRead([['content', 'like', byAna]])[0]['website_published'];
    expect(isPublished()).toBe(false);
    await choose(byAna, 'Hacer privada');
    await expect(page.locator('ion-popover')).toHaveCount(0);
    expect(isPublished()).toBe(true);
    await choose(byAna, 'Hacer privada');
    await expect(page.locator('ion-popover')).toHaveCount(0);
    // Published on another phone.
    demo.db.model('wall.news').write(demo.db.model('wall.news').search([['content', 'like', byAna]]), {
      website_published: true,
    });
    await choose(byAna, 'Hacer privada');
    await expect(page.locator('ion-popover')).toHaveCount(0);
    expect(isPublished()).toBe(false);

    const answer = (name: string) =>
      page.locator('ion-alert', { hasText: 'Eliminar?' }).getByRole('button', { name }).click();
    await choose(byAna, 'Eliminar');
    await answer('CANCELAR');
    await expect(page.locator('ion-popover')).toHaveCount(0);
    expect(demo.asked('/website_wall/wall/remove')).toEqual([]);

    await loseAnswer(page, /wall.remove/);
    await choose(byAna, 'Eliminar');
    await answer('OK');
    await closeAlert(page, 'Error al cargar');
    // Under the open menu, the news stay where they are.
    await expect(card(page, byAna)).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.locator('ion-popover')).toHaveCount(0);
    await expect(card(page, byAna)).toHaveCount(0);

    await choose('Primera ola de mi vida', 'Ocultar publicación');
    await expect(card(page, 'Primera ola de mi vida')).toHaveCount(0);

    await choose('Tres días en Cartagena', 'Enviar comentarios');
    const report = page.locator('app-wall-options-report');
    const send = report.getByRole('button', { name: 'ENVIAR' });
    await expect(send).toBeDisabled();
    for (const reason of ['Es falso', 'Es publicidad', 'Ofende a alguien', 'Ofende a alguien']) {
      await report.getByText(reason).click();
    }
    await send.click();
    await expect(page.locator('ion-popover')).toHaveCount(0);
    expect(demo.asked('/website_wall/wall/denounce')).toEqual([{ news_id: 22, comment: '', reason_ids: [3, 2] }]);

    demo.db.model('wall.news').unlink([22]);
    const deleted = card(page, 'Tres días en Cartagena');
    await deleted.getByRole('textbox').fill('¡Qué bonito!');
    await deleted.getByRole('button', { name: 'Enviar' }).click();
    await expect(deleted.getByRole('status')).toHaveText('Esta publicación ya no existe.');
  });

  test('opens links into the app, while all other content of a text does nothing', async ({ page, demo }) => {
    const ran = 'ran.push(1)';
    const attacks = [
      `<img src=x onerror="${ran}">`,
      `<svg onload="${ran}"></svg>`,
      `<script>${ran}</script>`,
      `<details open ontoggle="${ran}">x</details>`,
      `<a href="javascript:${ran}">tap</a>`,
      `<a href="&#1;java&#10;script:${ran}">tap</a>`,
      `<a href="data:text/html,<script>${ran}</script>">tap</a>`,
      `<a href="//elsewhere.example/">tap</a>`,
      `<a href="mailto:ana@correo.example" target="_top">tap</a>`,
      `<form action="javascript:${ran}"><button>tap</button></form>`,
      `<iframe src="javascript:${ran}"></iframe>`,
      `<iframe srcdoc="<script>parent.${ran}</script>"></iframe>`,
      `<iframe src="https://elsewhere.example/"></iframe>`,
      `<iframe src="/app/home"></iframe>`,
      `<iframe src="https://["></iframe>`,
      `<math><mtext></form><form><mglyph><style></math><img src=x onerror="${ran}">`,
      `<div style="position:fixed;inset:0;z-index:9999;background:red">over</div>`,
      `<div class="ion-page loading-class">over</div>`,
      `<style>ion-app { display: none }</style>`,
      `<meta http-equiv="refresh" content="0;url=//elsewhere.example/">`,
      `<base href="//elsewhere.example/">`,
      `${'<br>'.repeat(3000)}<img src="/x" height="90000">`,
    ];
    const map = '<a href="https://elsewhere.example/maps/place/Cartagena/@10.4,-75.5,17z">map</a>';
    const links = `<A HREF="/place/plaza-4">plaza</A>${map}<iframe src="//www.youtube.com/embed/7" onload="${ran}"></iframe>`;
    const news = [...attacks, links].map((text, index) => ({
      ...{ id: index + 1, author_id: 13, date: '2026-01-01 10:00:00', likes: 0, dislikes: 0, images_urls: false },
      ...{ title: text, content: text, messages: [{ id: 1, author: { id: 13, name: text }, body: text, date: false }] },
    }));
    demo.faults.next('/app/wall', { times: Infinity, answer: { pager: { page_count: 1 }, news } });
    await page.addInitScript(() => {
      Object.assign(globalThis, { ran: [] });
      // Missing on iOS 16.
      Reflect.deleteProperty(URL, 'canParse');
    });
    await page.route(/elsewhere|youtube/, (route) => route.fulfill({ body: '' }));
    const opened: unknown[] = [];
    page.context().on('page', (other) => opened.push(other.url()));

    await openPage(page, '/app/wall/wall-list');
    await expect(cards(page)).toHaveCount(news.length);
    await feed(page)
      .locator('app-wall-rich-text *')
      .evaluateAll((elements) => elements.forEach((element) => (element as HTMLElement).click?.()));
    // Only the link to a place opens a page of the app.
    await expect(page).toHaveURL('/app/place/place-view/4');
    await goBack(page);
    await expect(cards(page)).toHaveCount(news.length);
    await settle(page);
    expect(await page.evaluate('ran')).toEqual([]);
    expect(opened).toEqual([]);
    const frames = feed(page).locator('iframe');
    await expect(frames).toHaveCount(2);
    await expect(frames.first()).toHaveAttribute('src', 'https://www.youtube.com/embed/7');
    await expect(frames.first()).toHaveAttribute('sandbox', /^(?!.*(navigation|popups|forms))/);
    const heights = await cards(page).evaluateAll((all) => all.map((element) => element.clientHeight));
    expect(Math.max(...heights)).toBeLessThan(1200);
    await feed(page).getByRole('button', { name: 'Volver' }).click();
    await expect(page).toHaveURL('/app/home');
  });
});
