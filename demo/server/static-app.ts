import { resolve } from 'node:path';
import { Readable } from 'node:stream';
import { createGzip } from 'node:zlib';
import fastifyStatic from '@fastify/static';
import { FastifyInstance } from 'fastify';
import serverPaths from './server-paths.json';

const isFile = /\.[^/]*$/;

/** Serves the built app. Paths that are neither files nor the server's own routes are pages of the app. */
export function serveApp(server: FastifyInstance, folder: string): void {
  server.register(fastifyStatic, { root: resolve(folder) });

  server.setNotFoundHandler((request, reply) => {
    // The parameters of a page follow a semicolon.
    const path = request.url.split(/[?;]/)[0];
    return request.method !== 'GET' || serverPaths.some((start) => path.startsWith(start)) || isFile.test(path)
      ? reply.code(404).type('text/plain').send('Not Found')
      : reply.sendFile('index.html');
  });

  server.addHook('onSend', async (request, reply, payload) => {
    const type = String(reply.getHeader('content-type'));
    const isText = /text|javascript|json|svg/.test(type);
    const isWanted = String(request.headers['accept-encoding']).includes('gzip');
    if (!(payload instanceof Readable) || reply.statusCode !== 200 || !isText || !isWanted) return payload;
    reply.removeHeader('content-length').header('content-encoding', 'gzip');
    return payload.pipe(createGzip());
  });
}
