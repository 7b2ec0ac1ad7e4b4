import { definitions } from './data';
import { createDatabase } from './orm/database';
import { registerRoutes } from './routes';
import { Faults } from './server/faults';
import { LongPoll } from './server/long-poll';
import { createRoutes, createServer, DemoRequest } from './server/server';
import { Sessions } from './server/sessions';
import { serveApp } from './server/static-app';

export interface DemoOptions {
  /** 0 for any that is free. */
  port: number;
  /** The folder of the built app, when it is to be served too. */
  app?: string;
  /** Set to false, nothing of what comes is kept: for a server that runs for days without a test. */
  record?: boolean;
}

/** Starts a server of its own, whose data and answers only the caller can reach into. */
export async function startDemo({ port, app, record = true }: DemoOptions) {
  const db = createDatabase(definitions);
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
  return { address, db, sessions, events, faults, requests, close: () => server.close() };
}
