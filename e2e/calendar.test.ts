import { Page } from '@playwright/test';
import { expect, test, turnWheel } from './walk';

test.use({ app: 'dist/bench' });

const now = new Date('2024-05-15T03:37:00Z');

async function openSample(page: Page): Promise<void> {
  await page.clock.setFixedTime(now);
  await page.goto('/bench/calendar');
}

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

async function openDialog(page: Page, name: RegExp): Promise<void> {
  await button(page, name).click();
  await expect(page.getByRole('dialog')).toBeFocused();
}

const accept = (page: Page) => button(page, 'Aceptar').click();

for (const [timezoneId, yesterday, today] of [
  ['America/Bogota', 'lunes, 13 mayo 2024', 'martes, 14 mayo 2024'],
  ['Pacific/Auckland', 'martes, 14 mayo 2024', 'miércoles, 15 mayo 2024'],
]) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('days before the phone’s current day are disabled, and chosen days and times are not shifted', async ({
      page,
    }) => {
      await openSample(page);
      await openDialog(page, /^stay/);
      await expect(button(page, yesterday)).toBeDisabled();
      await expect(button(page, today)).toBeEnabled();
      await button(page, 'jueves, 16 mayo 2024').click();
      await button(page, 'sábado, 1 junio 2024').click();
      await accept(page);
      await expect(button(page, 'stay 2024-05-16 2024-06-01')).toBeVisible();

      await openDialog(page, /^Meeting/);
      await accept(page);
      await expect(button(page, 'Meeting 14/05/2024 09:05')).toBeVisible();
    });
  });
}

test('a tap before the start begins a new range, and a range may be a single day', async ({ page }) => {
  await openSample(page);
  await openDialog(page, /^stay/);
  await expect(page.locator('ion-modal app-calendar-picker-weekdays')).toHaveText(/L\s*M\s*Mi\s*J\s*V\s*S\s*D/);

  await button(page, 'lunes, 20 mayo 2024').click();
  await button(page, 'viernes, 17 mayo 2024').click();
  await expect(button(page, 'Aceptar')).toBeDisabled();
  // A disabled button stays readable.
  await expect(button(page, 'Aceptar')).toHaveCSS('color', 'rgb(86, 102, 101)');
  await expect(button(page, 'Aceptar')).not.toHaveCSS('background-color', 'rgb(86, 102, 101)');
  await button(page, 'domingo, 19 mayo 2024').click();
  await expect(page.locator('[aria-pressed=true]')).toHaveText(['17', '18', '19']);

  await button(page, 'domingo, 26 mayo 2024').click();
  await button(page, 'domingo, 26 mayo 2024').click();
  await accept(page);
  await expect(button(page, 'stay 2024-05-26 2024-05-26')).toBeFocused();

  await openDialog(page, /^stay/);
  await button(page, 'lunes, 27 mayo 2024').click();
  await button(page, 'Cancelar').click();
  await expect(button(page, 'stay 2024-05-26 2024-05-26')).toBeVisible();

  await page.evaluate(() => localStorage.setItem('lang', 'en'));
  await page.reload();
  await expect(page.locator('app-calendar-picker-weekdays')).toHaveText(/M\s*T\s*W\s*T\s*F\s*S\s*S/);
});

test('scrolling adds months, and the year can be selected directly', async ({ page }) => {
  await openSample(page);
  await openDialog(page, /^day/);
  const year = page.getByRole('combobox', { name: 'año' });
  await expect(year).toHaveValue('2024');
  await page.locator('.scroller').evaluate((scroller) => scroller.scrollBy(0, 3000));
  await expect(year).toHaveValue('2025');
  await button(page, 'miércoles, 5 marzo 2025').click();

  await year.selectOption('1999');
  await button(page, 'viernes, 1 enero 1999').click();
  await accept(page);
  await expect(button(page, 'day 1999-01-01')).toBeVisible();
});

test('the keyboard reaches every day and the button below', async ({ page }) => {
  await openSample(page);
  await openDialog(page, /^day/);
  for (const key of ['Tab', 'Tab', 'Tab']) await page.keyboard.press(key);
  for (const [key, day] of [
    ['ArrowDown', 'miércoles, 22 mayo 2024'],
    ['ArrowDown', 'miércoles, 29 mayo 2024'],
    ['ArrowDown', 'miércoles, 5 junio 2024'],
    ['ArrowLeft', 'martes, 4 junio 2024'],
  ]) {
    await page.keyboard.press(key);
    await expect(button(page, day)).toBeFocused();
  }
  await page.keyboard.press('Enter');
  await expect(button(page, 'Aceptar')).toBeEnabled();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(button(page, 'day 2024-06-04')).toBeVisible();
});

test('Page Down goes on by four weeks, however often, and Page Up back to the first day', async ({ page }) => {
  await openSample(page);
  await openDialog(page, /^stay/);
  await button(page, 'miércoles, 15 mayo 2024').focus();
  // Without a pause, several of them arrive before the next months are drawn.
  const press = (key: string) => Promise.all(Array.from({ length: 30 }, () => page.keyboard.press(key)));
  await press('PageDown');
  await expect(button(page, 'miércoles, 2 septiembre 2026')).toBeFocused();
  await press('PageUp');
  await page.keyboard.press('PageUp');
  await expect(button(page, 'miércoles, 15 mayo 2024')).toBeFocused();
});

test('an inline calendar changes months, shows counts, and deselects a day on the second tap', async ({ page }) => {
  await openSample(page);
  const answer = page.locator('output');
  await button(page, 'miércoles, 15 mayo 2024: 3').click();
  await expect(answer).toHaveText('2024-05-01 2024-05-15');
  await button(page, 'miércoles, 15 mayo 2024: 3').click();
  await expect(answer).toHaveText('2024-05-01');

  await button(page, 'Anterior').click();
  await expect(answer).toHaveText('2024-04-01');
  await expect(button(page, 'domingo, 14 abril 2024')).toBeDisabled();
  await expect(button(page, 'lunes, 15 abril 2024')).toBeEnabled();
  await expect(button(page, 'Anterior')).toBeDisabled();
});

test('the date wheels stay where they are put, and only a time after the earliest can be accepted', async ({
  page,
}) => {
  await openSample(page);
  const wheel = (name: string) => page.getByRole('slider', { name, exact: true });
  await openDialog(page, /^pickup/);
  await expect(wheel('minuto')).toHaveAttribute('aria-valuetext', /45/);
  await expect(page.locator('ion-picker-column.minute ion-picker-column-option')).toHaveText(['00', '15', '30', '45']);
  await turnWheel(page, 'minuto', '15');
  await turnWheel(page, 'día', '05');
  await turnWheel(page, 'mes', '01');
  await expect(page.getByRole('heading', { name: 'Viernes, 5 ene 2024' })).toBeVisible();
  await expect(button(page, 'Aceptar')).toBeDisabled();
  await button(page, 'Aceptar').click({ force: true });
  await turnWheel(page, 'año', '2025');
  await turnWheel(page, 'hora', '17');
  await accept(page);
  await expect(button(page, 'pickup 2025-01-05 17:15:00')).toBeVisible();
});
