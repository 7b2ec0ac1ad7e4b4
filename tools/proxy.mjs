// While the app is served with live reload, the demo server answers what is not a page or a file of the app.
const server = /^\/(app\/shop|es_ES|report|web|website)\//;

export default {
  '/': {
    target: `http://localhost:${process.env.PORT ?? 8100}`,
    bypass: ({ method, url }) => (method === 'GET' && !server.test(url) ? url : undefined),
  },
};
