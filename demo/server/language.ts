import { RouteCall } from './types';

/**
 * The language of a response: that of the request's context. Requests to the website have none and get the language
 * that was last chosen there, or the user's.
 */
export function languageOf({ db, session, params }: Pick<RouteCall, 'db' | 'session' | 'params'>): string {
  const { context, kwargs } = params as { context?: { lang?: string }; kwargs?: { context?: { lang?: string } } };
  const [user] = db.model('res.users').read([session.uid], ['lang']);
  return String(kwargs?.context?.lang ?? context?.lang ?? session.data['lang'] ?? user?.['lang'] ?? 'es_ES');
}
