import { AppEnvironment } from '../app/core/settings/app-environment';
import { environment as vostrel } from './vostrel';

/** `npm start` and the tests: the page comes from the server that it talks to. */
export const environment: AppEnvironment = { ...vostrel, defaultServer: location.origin };
