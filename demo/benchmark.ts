// Measures how long the demo server takes for one page of a large list. Fails when a user would notice the delay.
import { performance } from 'node:perf_hooks';
import { ask } from './ask';
import { startDemo } from './start-demo';

const RECORDS = 10_000;
const LIMIT_MS = 50;
const ROUNDS = 9;

async function main(): Promise<void> {
  const demo = await startDemo({ port: 0 });
  const partners = demo.db.model('res.partner');
  const countries = demo.db.model('res.country').search();
  // The factor 7919 has no divisor in common with 10,000, so different indexes give different
  // numbers and neighbours land far apart: 1000 gives 9000 and 1001 gives 6919. Rows are thus not
  // created in name order, which leaves the sort real work.
  for (let index = partners.count(); index < RECORDS; index++) {
    partners.create({ name: `Cliente ${(index * 7919) % RECORDS}`, country_id: countries[index % countries.length] });
  }

  const account = { login: 'gerente', password: 'gerente' };
  const { session_id } = (await ask(demo.address, '/web/session/app/authenticate', account)).result;
  const page = {
    model: 'res.partner',
    domain: [
      ['name', 'ilike', 'cliente'],
      ['country_id.name', 'ilike', 'm'],
    ],
    fields: ['name', 'country_id'],
    sort: 'country_id, name DESC',
    offset: 30,
    limit: 15,
  };

  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const start = performance.now();
    // The time covers the whole round trip, including the parsing in ask. For a status other than
    // 200, ask returns a bare number, which has no result, and this line throws.
    const { length, records } = (await ask(demo.address, '/web/dataset/search_read', page, session_id)).result;
    times.push(performance.now() - start);
    if (length < 1000 || records.length !== page.limit) throw new Error('The server returned another page.');
  }
  await demo.close();

  // Of nine sorted times the median is at index 4, so up to four slow rounds can't fail the run.
  const median = times.sort((a, b) => a - b)[Math.floor(ROUNDS / 2)];
  console.log(`A page out of ${RECORDS} records: ${median.toFixed(1)} ms (at most ${LIMIT_MS} ms)`);
  if (median > LIMIT_MS) process.exitCode = 1;
}

void main();
