import { readFileSync } from 'node:fs';

const serverPaths = JSON.parse(readFileSync(new URL('../demo/server/server-paths.json', import.meta.url), 'utf8'));
const isPage = ({ method, url }) => method === 'GET' && !serverPaths.some((start) => url.startsWith(start));

/** While the app is served with live reload, the demo server answers what is not a page or a file of the app. */
export default {
  '/': {
    target: `http://localhost:${process.env.PORT ?? 8100}`,
    bypass: (request) => (isPage(request) ? request.url : undefined),
  },
};
