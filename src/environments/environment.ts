import { AppEnvironment } from '../app/core/settings/app-environment';
import { environment as vostrel } from './vostrel';

/** For `npm start` and the tests, where the demo server also serves the app. */
export const environment: AppEnvironment = { ...vostrel, defaultServer: location.origin };
