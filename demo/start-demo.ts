import { definitions } from './data';
import { toEnglish } from './data/english';
import { createDatabase } from './orm/database';
import { registerRoutes } from './routes';
import { Faults, Match, matches } from './server/faults';
import { LongPoll } from './server/long-poll';
import { createRoutes, createServer, DemoRequest } from './server/server';
import { Sessions } from './server/sessions';
import { serveApp } from './server/static-app';

export interface DemoOptions {
  /** 0 for any free port. */
  port: number;
  /** The folder of the built app. Without it, only the server's own routes are available. */
  app?: string;
  /** False keeps no list of the requests, which would grow for days when no test runs. */
  record?: boolean;
}

/** Starts an independent server. The caller can change its data, plan faults and read its requests. */
export async function startDemo({ port, app, record = true }: DemoOptions) {
  const db = createDatabase(definitions, toEnglish);
  const sessions = new Sessions();
  const events = new LongPoll();
  const faults = new Faults();
  const requests: DemoRequest[] = [];

  const server = createServer();
  registerRoutes(
    createRoutes(server, { db, sessions, events, faults, requests: record ? requests : undefined }),
    sessions,
    events,
  );
  if (app) serveApp(server, app);
  const address = await server.listen({ port });
  /** The parameters of each request that matches, as in `faults.next`. */
  const asked = (match: Match) =>
    requests.filter(({ route, params }) => matches(match, route, params)).map(({ params }) => params);
  return { address, db, sessions, events, faults, requests, asked, close: () => server.close() };
}
