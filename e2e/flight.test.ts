import { Locator, Page } from '@playwright/test';
import { daysFromNow } from '../demo/data/values';
import { OdooFault } from '../demo/server/types';
import { staySignedIn } from './stay-signed-in';
import { arrive, closeAlert, expect, scrollToEnd, signIn, test } from './walk';

const list = (page: Page) => page.locator('app-flight-list');
const modal = (page: Page) => page.locator('app-modal-flight-list');
const view = (page: Page) => page.locator('app-flight-view');
const footer = (of: Locator) => of.locator('app-flight-footer');
const cards = (page: Page) => modal(page).locator('app-flight-card');

const home = { id: 13, name: 'Ciudad de México' };
const varadero = { id: 1, name: 'Varadero' };

/** A flight late in the evening, to or from the home airport. */
const flight = (id: number, route: number, day = '05', from = home) => ({
  id,
  product_tmpl_id: [
    { id: route, airport_origin_id: [from], airport_destination_id: [from === home ? varadero : home] },
  ],
  airline_id: [901, 'Alas del Istmo'],
  date_planned: `2030-03-${day} 23:30:00`,
  arrival_date: `2030-03-${day === '05' ? '06' : '10'} 02:15:00`,
  travel_duration: 2.8,
  available_qty: 9,
  travel_scale_ids: false,
});

/** Opens the list of outbound or return flights and taps the one at the given position. */
async function pick(page: Page, way: 'ida' | 'regreso', place: number): Promise<void> {
  await list(page)
    .getByRole('button', { name: `Vuelo de ${way}` })
    .click();
  await cards(page).nth(place).click();
  await modal(page).getByRole('button', { name: 'OK' }).click();
  await expect(modal(page)).toHaveCount(0);
}

async function openFlights(page: Page): Promise<void> {
  await page.goto('/');
  await page.locator('home-offer-grid').getByText('Vuelos').click();
  await expect(list(page)).toBeVisible();
}

test.describe('on the smallest phone', () => {
  test.use({ viewport: { width: 360, height: 640 } });

  test('a family of six finds flights, chooses seats and pays', async ({ page, demo }) => {
    // Later in the day, the list would begin with other flights.
    await page.clock.setFixedTime(`${daysFromNow(0)}T00:00:00Z`);
    await staySignedIn(page, 'cliente');
    await openFlights(page);
    // A click below the loading overlay would scroll the page until it succeeds, and so hide the filter.
    await expect(list(page)).toContainText('32 Vuelos disponibles');
    await expect(page.locator('ion-loading')).toHaveCount(0);
    // The return flights fill several pages on the server, and the dialog adds the last ones when it is scrolled.
    await list(page).getByRole('button', { name: 'Vuelo de regreso' }).click();
    await expect(cards(page)).toHaveCount(20);
    await scrollToEnd(modal(page));
    await expect(cards(page)).toHaveCount(32);
    await modal(page).getByRole('button', { name: 'OK' }).click();
    await expect(modal(page)).toHaveCount(0);
    const filter = list(page).getByRole('button', { name: 'Filtrar' });
    await filter.click();
    for (const [field, airport] of [
      ['Origen', 'Ciudad de México'],
      ['Destino', 'Varadero'],
      ['Aerolínea', 'Alas del Istmo'],
    ]) {
      await list(page).getByRole('button', { name: field }).click();
      const search = page.getByRole('searchbox');
      await search.fill(airport);
      await search.press('Enter');
      // The phone's keyboard closes with it.
      await expect(search).not.toBeFocused();
      await expect(page.getByRole('option')).toHaveText([airport]);
      await page.getByRole('option').click();
      await expect(list(page).getByRole('button', { name: field })).toContainText(airport);
      await expect(page.getByRole('option')).toHaveCount(0);
    }
    // Removing its chip selects all airlines again.
    await filter.click();
    await list(page).getByRole('button', { name: 'Limpiar: Aerolínea' }).click();
    await filter.click();
    await expect(list(page).getByRole('button', { name: 'Aerolínea' })).toContainText('Todas las Aerolíneas');
    await filter.click();
    await pick(page, 'ida', 0);
    await pick(page, 'regreso', 0);
    await expect(footer(list(page))).toContainText('$472.00Precio por persona');
    await footer(list(page)).getByRole('button', { name: 'Reservar' }).dblclick();

    const form = view(page);
    await expect(footer(form)).toContainText('Precio total');
    for (const kind of ['Adultos', 'Adultos', 'Niños', 'Bebés', 'Bebés']) await form.getByLabel(`Más: ${kind}`).click();
    const family = ['Adulto 1', 'Adulto 2', 'Adulto 3', 'Niño 1', 'Infante 1', 'Infante 2'];
    const chooseSeats = async (place: number) => {
      for (const seats of await form.locator('app-flight-seats').all()) {
        await seats.getByRole('button', { name: 'Asiento' }).nth(place).click();
        const dialog = page.locator('ion-modal').filter({ visible: true });
        const title = dialog.getByRole('heading');
        await expect(title).toHaveText(new RegExp(`^Asientos de (ida|regreso): ${family[place]}, Persona ${place}$`));
        await expect(title).toBeInViewport({ ratio: 1 });
        // Sold seats and those of the other passengers are not offered.
        await expect(dialog.getByRole('option')).toHaveCount(13 - place);
        await dialog.getByRole('option').first().click();
        await expect(title).toHaveCount(0);
      }
    };
    for (const place of family.keys()) {
      await form.getByLabel('Pasaporte').nth(place).fill(`P${place}`);
      await form.getByLabel('Nombre').nth(place).fill(`Persona ${place}`);
      await chooseSeats(place);
    }

    const buy = footer(form).getByRole('button', { name: 'Reservar' });
    await expect(buy).toBeEnabled();
    // A passenger who was removed by mistake only needs new seats.
    await form.getByLabel('Menos: Bebés').click();
    await form.getByLabel('Más: Bebés').click();
    await expect(buy).toBeDisabled();
    await chooseSeats(5);
    demo.faults.next('/shop/flight/checkout', { fail: new OdooFault('El vuelo está cerrado.') });
    await buy.click();
    await closeAlert(page, 'El vuelo está cerrado.');
    await expect(page.locator('app-onepage')).toHaveCount(0);

    // Somebody else buys the return seat of the first child.
    const { flight_return, return_seats } = demo.asked('/shop/flight/checkout')[0] as {
      flight_return: number;
      return_seats: { seat: number }[];
    };
    const seats = demo.db.model('travel.booking.line');
    const wanted = seats.search([
      ['flight_id', '=', flight_return],
      ['seat_id', '=', return_seats[3].seat],
    ]);
    seats.write(wanted, { sold: true });
    await buy.click();
    await closeAlert(page, 'Uno de los asientos ya no está libre. Elija otro.');
    const missing = form.locator('.passenger').filter({ hasText: 'Complete este campo' });
    await expect(missing).toHaveCount(1);
    await expect(missing).toContainText('Niño 1');
    await expect(buy).toBeDisabled();
    await missing.getByRole('button', { name: 'Asiento' }).click();
    await expect(page.getByRole('option')).toHaveCount(7);
    await page.getByRole('option').first().click();
    await buy.dblclick();
    await expect(page.locator('app-onepage')).toContainText('Ciudad de México – Varadero');
    const [, , order, ...further] = demo.asked('/shop/flight/checkout');
    expect(further).toEqual([]);
    expect(order).toMatchObject({
      trip_type: 'roundtrip',
      adult_count: 3,
      child_count: 1,
      baby_count: 2,
      price_unit: null,
    });
    const kinds = ['adult', 'adult', 'adult', 'child', 'baby', 'baby'].map((passenger) => ({ passenger }));
    expect(order).toMatchObject({ go_seats: kinds, return_seats: kinds });

    // The page of the flight can't reserve it again without seats, so it leads to the search.
    await page.locator('app-onepage').getByRole('button', { name: 'Ciudad de México – Varadero' }).click();
    const offer = page.locator('app-transport-view');
    await expect(offer).toContainText('Desde: $236.00');
    await offer.getByRole('button', { name: 'Reservar' }).click();
    const search = page.locator('app-flight-list:not(.ion-page-hidden)');
    await expect(search).toContainText('Vuelos disponibles');
    await search.getByRole('button', { name: 'Volver' }).click();
    // Back in the form, all passengers are still filled in.
    await offer.getByRole('button', { name: 'Volver' }).click();
    await page.locator('app-onepage').getByRole('button', { name: 'Volver' }).click();
    await expect(form.getByLabel('Pasaporte').nth(5)).toHaveValue('P5');

    // They also stay when the same flights are chosen again.
    await page.getByRole('tab', { name: 'Inicio' }).click();
    await page.locator('home-offer-grid').getByText('Vuelos').click();
    await pick(page, 'ida', 0);
    await pick(page, 'regreso', 0);
    await footer(list(page)).getByRole('button', { name: 'Reservar' }).click();
    await page.getByRole('button', { name: 'CANCELAR' }).click();
    await expect(form.getByLabel('Pasaporte').nth(5)).toHaveValue('P5');
    await form.getByLabel('Pasaporte').nth(5).fill('P55');
    await buy.click();
    await expect(page.locator('app-onepage')).toContainText('Infante 2: Persona 5, P55');
    await page.locator('app-onepage').getByRole('textbox').fill('Con cochecito');
    await page.locator('app-onepage').getByText('Transferencia bancaria').click();
    await page.locator('app-onepage').getByRole('button', { name: 'Pagar' }).click();
    await expect(page.locator('app-onepage-confirmation')).toContainText('Ciudad de México – Varadero');

    // The agency learns only from the note who flies when.
    const flights = [order['flight'], order['flight_return']] as number[];
    const times = demo.db
      .model('travel.booking')
      .read(flights, ['date_planned'])
      .map(({ date_planned }) => `\\S+, \\d+ \\S+ \\d+ - ${String(date_planned).slice(11, 16).replace(/^0/, '')}`);
    const people = family.map((label, place) => `${label}: Persona ${place}, P${place}`).join('\n');
    const note = new RegExp(`^${people}5\nIda: ${times[0]}\nRegreso: ${times[1]}\n\nCon cochecito$`);
    const notes = () => demo.db.model('sale.order').searchRead([['payment_acquirer_id', '!=', false]], ['note']);
    await expect.poll(notes).toMatchObject([{ note: expect.stringMatching(note) }]);
  });
});

test('only matching return flights are offered, and the price is that of the last choice', async ({ page, demo }) => {
  demo.faults.next('/app/flights', { fail: 'connection' });
  const unknown = { ...flight(12, 102), date_planned: false, travel_duration: false, available_qty: false };
  const departed = { ...flight(14, 104), date_planned: '2024-03-05 08:00:00' };
  // The server sends the latest flights first.
  const answer = {
    go_items: { items: [flight(13, 103, '09'), unknown, flight(11, 101), departed] },
    return_items: {
      items: [
        flight(21, 201, '09', varadero),
        flight(22, 101, '09', varadero),
        flight(23, 101, '09', varadero),
        flight(25, 203, '09', { id: 10, name: 'Salta' }),
        flight(24, 202, '05', varadero),
      ],
    },
  };
  demo.faults.next('/app/flights', { answer });
  await staySignedIn(page, 'cliente');
  await openFlights(page);
  await list(page).getByRole('button', { name: 'RECARGAR' }).click();
  await expect(list(page)).toContainText('4 Vuelos disponibles');
  await expect(list(page)).toContainText('5 Vuelos disponibles');

  // The earliest flight comes first, one without a time later, and one that has left last.
  await list(page).getByRole('button', { name: 'Vuelo de ida' }).click();
  await expect(cards(page)).toContainText([/05 marzo 2030/, /09 marzo 2030/, /Ciudad de México\s*--/, /05 marzo 2024/]);
  // Only a later tap would clear the choice.
  await cards(page).first().dblclick();
  await modal(page).getByRole('button', { name: 'OK' }).click();
  await expect(modal(page)).toHaveCount(0);
  // No return flight is on the route of the outbound flight, before its arrival, or from another airport.
  await expect(list(page)).toContainText('2 Vuelos disponibles');
  await pick(page, 'regreso', 1);
  await expect(list(page)).toContainText('3 Vuelos disponibles');
  await expect(footer(list(page))).toHaveCount(0);
  await pick(page, 'regreso', 1);
  // Choosing a later outbound flight clears the return flight.
  await pick(page, 'ida', 1);
  await expect(list(page)).toContainText('0 Vuelos disponibles');
  await pick(page, 'ida', 1);
  await pick(page, 'regreso', 1);

  const late = demo.faults.next('/view/price/flight', { hold: true, answer: { price: 100, msg: '' } });
  demo.faults.next('/view/price/flight', { answer: { price: 1250, msg: 'Solo hoy' } });
  await pick(page, 'ida', 0);
  await pick(page, 'ida', 2);
  await expect(footer(list(page))).toContainText('$1,250.00Solo hoy');
  await expect(list(page)).toContainText(/-- Asientos\s*-- Horas/);
  await arrive(page, late, '"flight_id":11');
  await expect(footer(list(page))).toContainText('$1,250.00Solo hoy');
  const reserve = footer(list(page)).getByRole('button', { name: 'Reservar' });
  demo.faults.next('/view/price/flight', { answer: { price: 0, msg: '' } });
  await pick(page, 'ida', 0);
  await expect(reserve).toBeDisabled();
  demo.faults.next('/view/price/flight', { fail: 'connection' });
  await pick(page, 'ida', 2);
  await expect(footer(list(page))).toContainText('--');
  expect(demo.asked('/view/price/flight')).toEqual(
    [11, 12, 11, 12].map((flight_id) => ({ flight_id, trip_type: 'roundtrip' })),
  );

  // If the price was lost, the next page shows it.
  await reserve.click();
  await expect(view(page)).toContainText('Asientos de regreso');
  await expect(footer(view(page))).toContainText(/\$\d+\.00\s*Precio total/);

  // Back shows the chosen flights and their current price, also if the search fails at first.
  demo.faults.next('/view/price/flight', { answer: { price: 99, msg: '' } });
  demo.faults.next('/app/flights', { fail: 'connection' });
  demo.faults.next('/app/flights', { answer });
  await view(page).getByRole('button', { name: 'Volver' }).click();
  await list(page).getByRole('button', { name: 'RECARGAR' }).click();
  await expect(footer(list(page))).toContainText('$99.00');
});

for (const [timezoneId, today, tomorrow] of [
  ['Africa/Johannesburg', '06', '07'],
  ['America/Bogota', '05', '06'],
]) {
  test.describe(`in ${timezoneId}`, () => {
    test.use({ timezoneId });

    test('the search uses the local day and flight times are not shifted', async ({ page, demo }) => {
      await page.clock.setFixedTime('2030-03-05T23:30:00Z');
      await openFlights(page);
      await list(page).getByText('Solo ida').click();
      const days = list(page).getByRole('button', { name: 'Fecha' });
      await expect(days).toHaveText(new RegExp(`${today} mar\\s*${tomorrow} mar`));
      await page.clock.setFixedTime('2030-03-06T23:30:00Z');
      const items = [flight(11, 101)];
      demo.faults.next('/app/flights', { answer: { go_items: { items }, return_items: false } });
      const before = demo.asked('/app/flights').length;
      await list(page).getByRole('button', { name: 'Filtrar' }).click();
      await list(page).getByRole('button', { name: 'Limpiar filtros' }).click();
      await expect(list(page)).toContainText('Vuelo de regreso');
      await expect(list(page)).toContainText('1 Vuelo disponible');
      await expect(list(page)).toContainText('0 Vuelos disponibles');
      const nextDay = { checkin: `2030-03-${tomorrow}`, journeyselector: 'roundtrip', adults: 1 };
      expect(demo.asked('/app/flights').slice(before)).toMatchObject([nextDay]);

      await page.clock.setFixedTime('2030-03-07T23:30:00Z');
      demo.faults.next('/app/flights', { answer: { go_items: { items } } });
      await list(page).getByText('Solo ida').click();
      const dayAfter = { checkin: `2030-03-0${Number(tomorrow) + 1}`, journeyselector: 'one_way' };
      await expect.poll(() => demo.asked('/app/flights').at(-1)).toMatchObject(dayAfter);
      await pick(page, 'ida', 0);
      await expect(list(page).locator('app-flight-card')).toContainText('martes, 05 marzo 2030 - 23:30');

      // A chosen day counts until it has passed.
      await days.click();
      for (const name of ['sábado, 9 marzo 2030', 'martes, 12 marzo 2030', 'Aceptar']) {
        await page.getByRole('button', { name }).click();
      }
      await expect(page.getByRole('dialog')).toHaveCount(0);
      await page.clock.setFixedTime('2030-03-10T23:30:00Z');
      await list(page).getByText('Ida y vuelta').click();
      const newToday = Number(tomorrow) + 4;
      const rest = { checkin: `2030-03-${newToday}`, checkout: '2030-03-12' };
      await expect.poll(() => demo.asked('/app/flights').at(-1)).toMatchObject(rest);
      await expect(days).toHaveText(new RegExp(`${newToday} mar\\s*12 mar`));
    });
  });
}

test('a guest keeps the chosen flights while the filter stays the same, and after signing in', async ({ page }) => {
  await openFlights(page);
  const destination = list(page).getByRole('button', { name: 'Destino' });
  await list(page).getByText('Solo ida').click();
  await expect(destination).toBeVisible();
  await list(page).getByText('Ida y vuelta').click();

  await pick(page, 'ida', 0);
  await pick(page, 'regreso', 0);
  const chosen = await list(page).locator('app-flight-card').allTextContents();
  await destination.click();
  await page.getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.getByRole('option')).toHaveCount(0);
  await list(page).getByRole('button', { name: 'Personas' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('ion-popover, ion-loading')).toHaveCount(0);
  await expect(list(page).locator('app-flight-card')).toHaveText(chosen);

  await footer(list(page)).getByRole('button', { name: 'Reservar' }).click();
  await expect(view(page).locator('ion-title')).toHaveText('Reservar');
  await expect(view(page).getByRole('button')).toHaveCount(2);
  await view(page).getByRole('button', { name: 'INGRESAR' }).click();
  await signIn(page, 'cliente');
  await expect(view(page).locator('app-flight-summary')).toHaveCount(2);
});
