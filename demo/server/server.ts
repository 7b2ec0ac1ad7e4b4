/*
 * Sets up the Fastify server and connects route handlers to it. Each request to such a route
 * passes through `handle`, which finds the session, takes a planned fault if one matches, runs the
 * handler in the request's language, and sends the result or error in the style of the route.
 * `createServer` supplies the parsing, headers and fallback around these routes. Requests share
 * one state object, so sessions and faults carry over from one to the next.
 */
import Fastify, { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { Database, Events, Values } from '../orm/types';
import { notFound, toOdooError } from './errors';
import { Faults, holdBack } from './faults';
import { languageOf } from './language';
import { Sessions } from './sessions';
import { Download, Handler, OdooFault, Routes } from './types';

/** A recorded request; `route` is its path without the query. */
export interface DemoRequest {
  route: string;
  method: string;
  params: Values;
  headers: FastifyRequest['headers'];
}

export interface ServerState {
  db: Database;
  sessions: Sessions;
  events: Events;
  faults: Faults;
  /** Collects the requests, if set. */
  requests?: DemoRequest[];
}

/** How one kind of route sends results and errors. */
interface Style {
  answer(value: unknown, reply: FastifyReply): unknown;
  failure(error: unknown, reply: FastifyReply): unknown;
}

const jsonRpc: Style = {
  // The app treats null as a missing result.
  answer: (value) => ({ jsonrpc: '2.0', id: null, result: value ?? false }),
  // Sent with status 200 like a result; the client tells them apart by `error`.
  failure: (error) => ({ jsonrpc: '2.0', id: null, error: toOdooError(error) }),
};

const form: Style = {
  answer: (value) => value,
  failure: (error) => ({ error: toOdooError(error) }),
};

const sendPage = (reply: FastifyReply, status: number, title: string) =>
  reply.code(status).type('text/html').send(`<!doctype html><title>${title}</title><h1>${title}</h1>`);

const isDownload = (value: unknown): value is Download =>
  typeof value === 'object' && value !== null && 'type' in value && 'content' in value;

const page: Style = {
  answer: (value, reply) => (isDownload(value) ? reply.type(value.type).send(value.content) : reply.send(value)),
  failure: (error, reply) =>
    error instanceof OdooFault && error.kind === 'missing_error'
      ? sendPage(reply, 404, 'Not Found')
      : sendPage(reply, 500, 'Internal Server Error'),
};

/** Parses the fields that contain JSON and leaves the others as text. */
function readForm(body: string): Values {
  const read = (text: string): unknown => {
    try {
      // The text `12` becomes the number 12 and `true` a boolean, while `hola` is no JSON and
      // stays text.
      return JSON.parse(text);
    } catch {
      return text;
    }
  };
  return Object.fromEntries([...new URLSearchParams(body)].map(([name, text]) => [name, read(text)]));
}

export function createServer(): FastifyInstance {
  const server = Fastify({
    // Photos arrive as base64 text inside JSON.
    bodyLimit: 32 * 1024 * 1024,
    // Otherwise open long polls would keep a test from ending.
    forceCloseConnections: true,
    routerOptions: { ignoreTrailingSlash: true },
  });
  server.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    async (_: unknown, body: string) => readForm(body),
  );
  // Pages of any origin may call, because the session is in a header and not in a cookie.
  server.addHook('onRequest', async (request, reply) => {
    reply.headers({
      'access-control-allow-origin': '*',
      'access-control-allow-headers': request.headers['access-control-request-headers'] ?? '*',
    });
  });
  server.options('/*', (_, reply) => reply.code(204).send());
  // Reached only by paths without a route of their own, since Fastify prefers a more exact path to
  // a wildcard.
  server.post('/*', async () => ({ jsonrpc: '2.0', id: null, error: notFound }));
  return server;
}

export function createRoutes(server: FastifyInstance, { db, sessions, events, faults, requests }: ServerState): Routes {
  const handle =
    (style: Style, handler: Handler, readParams: (request: FastifyRequest) => unknown) =>
    async (request: FastifyRequest, reply: FastifyReply) => {
      const route = request.url.split('?')[0];
      const params = (readParams(request) ?? {}) as Values;
      // Recorded before faults and the sign-in check, so refused and failed requests are listed
      // too.
      requests?.push({ route, method: request.method, params, headers: request.headers });

      // A session id in the header takes precedence over the cookie, and then no session cookie is
      // sent back.
      const named = request.headers['x-openerp-session-id'];
      const cookie = (name: string) =>
        sessions.inCookie ? new RegExp(`${name}=([^;]*)`).exec(request.headers.cookie ?? '')?.[1] : undefined;
      const session = sessions.find(String(named || cookie('session_id') || ''), request.ip);
      // Must run before `languageOf`, which reads this value. A missing cookie clears the
      // language, so the user's own can apply.
      if (sessions.inCookie) session.data['lang'] = cookie('website_lang');
      // Uses up one of the fault's times, so it may run only once per request.
      const fault = faults.take(route, params);
      const isReplaced = fault && ('fail' in fault || 'answer' in fault);
      const lang = languageOf({ db, session, params });
      try {
        const path = request.params as Record<string, string>;
        const address = `${request.protocol}://${request.host}`;
        const call = { db, session, events, params, path, address };
        const value = isReplaced ? fault.answer : await db.inLanguage(lang, () => handler(call));
        if (sessions.inCookie && !named) {
          // Signing in returns the id of a new session, which must win over the one the request
          // came with. `Object` lets results such as null or undefined pass through the
          // destructuring.
          const { session_id = session.id } = Object(value) as Values;
          reply.header('set-cookie', `session_id=${session_id}; Path=/; HttpOnly`);
        }
        // A `code` in the path marks the language route, whose handler stores the choice in the
        // session. Fastify keeps both `set-cookie` headers when two are set.
        if (sessions.inCookie && path['code'])
          reply.header('set-cookie', `website_lang=${session.data['lang']}; Path=/`);
        if (fault) await holdBack(fault);
        if (fault?.fail === 'page') return sendPage(reply, 500, 'Internal Server Error');
        if (fault?.fail === 'wi-fi') return sendPage(reply, 200, 'Bienvenido al hotel');
        if (fault?.fail === 'connection') {
          // Keeps Fastify from sending a reply of its own. Two bytes are announced but one is
          // written before the socket closes, so the client sees a broken response.
          reply.hijack();
          // Send a part first: browsers silently repeat a request that got no response at all.
          reply.raw.writeHead(200, { 'content-length': 2 }).write('{', () => request.raw.socket.destroy());
          return;
        }
        // Thrown inside the `try`, so a planned fault is translated and formatted like one from a
        // handler.
        if (fault?.fail) throw fault.fail;
        return style.answer(value, reply);
      } catch (error) {
        if (error instanceof OdooFault) error.message = db.inLanguage(lang, () => db.translate(error.message));
        else console.error(error);
        return style.failure(error, reply);
      }
    };

  const signedIn =
    (handler: Handler): Handler =>
    (call) => {
      if (!call.session.uid) throw new OdooFault('', 'session_expired');
      return handler(call);
    };
  return {
    // Only `rpc` adds the sign-in check, unless `guests` is set; `form` and `get` handlers are
    // also called for guests.
    rpc: (path, handler, { guests } = { guests: false }) => {
      const params = ({ body }: FastifyRequest) => (body as { params?: unknown } | undefined)?.params;
      server.post(path, handle(jsonRpc, guests ? handler : signedIn(handler), params));
    },
    form: (path, handler) => {
      server.post(
        path,
        handle(form, handler, ({ body }) => body),
      );
    },
    get: (path, handler) => {
      server.get(
        path,
        handle(page, handler, ({ query }) => query),
      );
    },
  };
}
