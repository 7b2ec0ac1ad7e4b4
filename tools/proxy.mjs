import { readFileSync } from 'node:fs';

const serverPaths = JSON.parse(readFileSync(new URL('../demo/server/server-paths.json', import.meta.url), 'utf8'));
const isPage = ({ method, url }) => method === 'GET' && !serverPaths.some((start) => url.startsWith(start));

/** With live reload, every request except those for the app's pages and files goes to the demo server. */
export default {
  '/': {
    target: `http://localhost:${process.env.DEMO_PORT ?? 8100}`,
    bypass: (request) => (isPage(request) ? request.url : undefined),
  },
};
