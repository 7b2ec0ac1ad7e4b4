// What `npm run phone` hands to Capacitor's command line, which reads its settings from this file alone.
module.exports = JSON.parse(process.env.CAPACITOR_CONFIG ?? '{}');
