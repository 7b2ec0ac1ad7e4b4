import { Values } from '../../../form/form-values';
import { LinePricing } from './line-pricing';

describe('LinePricing', () => {
  let answers: { field: string; respond: (values: Values) => Promise<void>; fail: () => Promise<void> }[];
  let line: Values;
  let errors: unknown[];
  let pricing: LinePricing;
  const wait = () => new Promise<void>((resolve) => setTimeout(resolve));

  beforeEach(() => {
    answers = [];
    line = {};
    errors = [];
    pricing = new LinePricing(
      (field) =>
        new Promise((resolve, reject) => {
          answers.push({
            field,
            respond: (values) => (resolve(values), wait()),
            fail: () => (reject(new Error(field)), wait()),
          });
        }),
      (values) => Object.assign(line, values),
      (error) => errors.push(error),
    );
  });

  it('applies the newest response for each field and keeps what the user has typed since', async () => {
    void pricing.update('product_id');
    void pricing.update('adult_count');
    // The list of taxes has closed unchanged.
    void pricing.update('tax_id');
    line['discount'] = 10;
    pricing.touch('discount');
    await answers[1].respond({ price_unit: 200 });
    await answers[0].respond({ price_unit: 100, name: 'Hotel', discount: 0, tax_id: [1] });
    expect(line).toEqual({ price_unit: 200, name: 'Hotel', discount: 10, tax_id: [1] });

    // The list of products has closed unchanged.
    void pricing.update('product_id');
    await answers.at(-1)!.respond({ discount: 0 });
    expect(line['discount']).toBe(10);

    void pricing.update('discount');
    await answers.at(-1)!.respond({ discount: 5 });
    expect(line['discount']).toBe(5);
  });

  // The server leaves out values that equal those in the request.
  it.each([
    ['in order', [0, 1]],
    ['out of order', [1, 0]],
  ])('repeats a request with an outdated line when responses arrive %s', async (_, order) => {
    const settled = vi.fn();
    line['price_unit'] = 100;
    void pricing.update('double_count');
    void pricing.update('double_count');
    void pricing.settle().then(settled);
    for (const index of order) await answers[index].respond([{ price_unit: 200 }, {}][index]);
    expect([answers[2].field, settled.mock.calls]).toEqual(['double_count', []]);
    await answers[2].respond({ price_unit: 100 });
    expect([line, settled.mock.calls, answers.length]).toEqual([{ price_unit: 100 }, [[true]], 3]);
  });

  it('repeats once each change that the server has replaced, so that the price is for the values of the user', async () => {
    for (const field of ['product_id', 'discount', 'adults', 'discount', 'price_subtotal']) {
      line[field] = 4;
      pricing.touch(field);
      // The user's own price has no request.
      if (field !== 'price_subtotal') void pricing.update(field);
      await answers.at(-1)!.respond({});
    }
    void pricing.update('product_id');
    const settled = pricing.settle();
    await answers[4].respond({ price_unit: 100, price_subtotal: 100, discount: 0, adults: 2 });
    await answers[5].respond({ price_unit: 200, price_subtotal: 200, discount: 0 });
    await answers[6].respond({ price_unit: 180, price_subtotal: 180 });
    expect(await settled).toBe(true);
    expect(answers.slice(4).map(({ field }) => field)).toEqual(['product_id', 'adults', 'discount']);
    expect(line).toEqual({ product_id: 4, discount: 4, adults: 4, price_subtotal: 4, price_unit: 180 });
  });

  it('waits for all responses and repeats failed requests', async () => {
    const settled = vi.fn();
    for (const field of ['product_id', 'discount', 'discount']) void pricing.update(field);
    await answers[0].respond({ price_unit: 100 });
    void pricing.settle().then(settled);
    await wait();
    expect(settled).not.toHaveBeenCalled();
    await answers[2].fail();
    await answers[1].respond({});
    expect(settled).toHaveBeenCalledExactlyOnceWith(false);
    expect(errors).toHaveLength(1);

    void pricing.settle().then(settled);
    await wait();
    expect(answers[3].field).toBe('discount');
    await answers[3].respond({ price_unit: 90 });
    expect(settled).toHaveBeenLastCalledWith(true);
    expect(line).toEqual({ price_unit: 90 });
  });

  it('keeps input typed after a failed request when the request is repeated', async () => {
    void pricing.update('product_id');
    await answers[0].fail();
    Object.assign(line, { price_unit: 80 });
    pricing.touch('price_unit');
    void pricing.settle();
    await answers[1].respond({ name: 'Hotel', price_unit: 100 });
    expect(line).toEqual({ name: 'Hotel', price_unit: 80 });
  });

  it('ignores responses after it is closed', async () => {
    void pricing.update('product_id');
    void pricing.update('discount');
    pricing.close();
    await answers[0].respond({ price_unit: 100 });
    await answers[1].fail();
    expect([line, errors]).toEqual([{}, []]);
  });
});
