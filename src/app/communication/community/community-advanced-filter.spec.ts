/*
 * Tests which domain and which stored choice the community filter dialog hands back when it
 * closes. `open` builds the dialog with a fake server and a fake modal controller, and returns
 * helpers that choose a country and confirm. The result is read from the arguments of the shared
 * `dismiss` mock, so `open` has to clear that mock before each dialog.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { OdooService } from '../../core/server/odoo-service';
import { CommunityAdvancedFilter, CommunityFilterConfig } from './community-advanced-filter';

describe('CommunityAdvancedFilter', () => {
  const dismiss = vi.fn();
  // Answers to the state search, keyed by the id of the country.
  const states: Record<number, unknown> = { 52: [[7, 'Norte']], 53: [[8, 'Sur']], 54: false };

  async function open(listFilters: string[], currentConfig?: CommunityFilterConfig, inputs: object = {}) {
    dismiss.mockClear();
    // The third argument holds the search arguments. For states these are a name and a domain such
    // as [['country_id', '=', 52]], so `domain[0][2]` is 52 and picks Norte. The country search
    // passes none, and its branch never touches `domain`.
    const callPublic = async (model: string, _method: string, [, domain]: [string, [[string, string, number]]]) =>
      model === 'res.country' ? [52, 53, 54].map((id) => [id, `Country ${id}`]) : states[domain[0][2]];
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        provideTranslateService(),
        { provide: OdooService, useValue: { callPublic } },
        { provide: ModalController, useValue: { dismiss } },
      ],
    });
    const fixture = TestBed.createComponent(CommunityAdvancedFilter);
    // The inputs must be set before the first change detection, because `ngOnInit` reads the
    // required `listFilters`.
    Object.entries({ listFilters, currentConfig, ...inputs }).forEach(([name, value]) =>
      fixture.componentRef.setInput(name, value),
    );
    await fixture.whenStable();
    // The cast reaches `filter` and `onCountry`, which are protected.
    const dialog = fixture.componentInstance as unknown as { filter(): void; onCountry(country: unknown): void };
    return {
      async choose(country: [number, string]) {
        dialog.onCountry(country);
        await fixture.whenStable();
      },
      confirm() {
        dialog.filter();
        // Takes the latest call, so one test can confirm the same dialog twice.
        return dismiss.mock.lastCall![0];
      },
    };
  }

  const everything = ['country_Generic', 'price_Generic'];
  const norte: CommunityFilterConfig = {
    filters: [['Country 52'], ['Norte']],
    country_Generic: [52, 'Country 52'],
    state_Generic: [7, 'Norte'],
  };

  it.each([
    [everything, norte, {}, ['country_id.id in 52', 'state_id.id in 7']],
    [everything, norte, { suffix: 'partner_id' }, ['partner_id.country_id.id in 52', 'partner_id.state_id.id in 7']],
    [everything, { filters: [], price_Generic: { lower: 200, upper: 5000 } }, {}, ['website_price >= 200']],
    [
      ['price_Generic'],
      { ...norte, price_Generic: { lower: 200, upper: 1000 } },
      { price_suffix: 'cost' },
      ['cost >= 200', 'cost <= 1000'],
    ],
    [everything, undefined, {}, []],
  ])('given the criteria %j and the choice %j, returns its domain', async (criteria, config, inputs, leaves) => {
    const { current } = (await open(criteria, config, inputs)).confirm();
    // Joining flattens the list of ids too: ['country_id.id', 'in', ['52']] becomes 'country_id.id
    // in 52'.
    expect(current.map((leaf: unknown[]) => leaf.join(' '))).toEqual(leaves);
  });

  it('clears the state when another country is chosen, and closes at once without criteria', async () => {
    const dialog = await open(everything, norte);
    expect(dialog.confirm().currentConfig).toEqual(norte);
    await dialog.choose([53, 'Country 53']);
    expect(dialog.confirm().currentConfig).toEqual({ filters: [['Country 53']], country_Generic: [53, 'Country 53'] });
    // `open` configures the testing module again, which Angular refuses once a component has been
    // created from it.
    TestBed.resetTestingModule();
    await open([]);
    expect(dismiss).toHaveBeenCalledWith(undefined);
  });
});
