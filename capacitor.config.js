// Capacitor's command line reads its settings only from this file; `npm run phone` passes them in the environment.
module.exports = JSON.parse(process.env.CAPACITOR_CONFIG ?? '{}');
