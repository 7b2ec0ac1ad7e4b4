import { resolve } from 'node:path';
import { Readable } from 'node:stream';
import { createGzip } from 'node:zlib';
import fastifyStatic from '@fastify/static';
import { FastifyInstance } from 'fastify';
import serverPaths from './server-paths.json';

const isFile = /\.[^/]*$/;

/** Serves the built app. Whatever is no file and not below the server's own paths is a page of it. */
export function serveApp(server: FastifyInstance, folder: string): void {
  server.register(fastifyStatic, { root: resolve(folder) });

  server.setNotFoundHandler((request, reply) => {
    // Behind the semicolon an address tells what its page is about.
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
