import { expect, test } from './walk';

test.use({ app: 'dist/bench' });

test('a page hears of each navigation that opens it, and of no step back or change of the tab', async ({ page }) => {
  const shown = page.locator('app-opened-page:not(.ion-page-hidden)');
  const openings = shown.locator('output');
  const itemFrom = (tab: string) => shown.getByText(`item from /bench/openings/${tab}`);

  await page.goto('/bench/openings/one');
  await expect(openings).toHaveText(['nowhere']);
  await itemFrom('one').click();
  await expect(openings).toHaveText(['one']);

  await page.getByText('tab two').click();
  await itemFrom('two').click();
  await expect(openings).toHaveText(['one two']);

  await page.getByText('tab two').click();
  await page.getByText('tab one').click();
  await expect(openings).toHaveText(['one two']);

  await shown.getByText('back').click();
  await expect(openings).toHaveText(['nowhere']);
  await itemFrom('one').click();
  await expect(openings).toHaveText(['one']);
  await page.goBack();
  await expect(openings).toHaveText(['nowhere']);
});
