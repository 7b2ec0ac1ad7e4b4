import { RouteCall } from './types';

/**
 * The language of a response: that of the request's context. Requests to the website have none and get the language
 * that was last chosen there, or the user's. `onchange` has its context in the last argument, and responds in English
 * without one.
 */
export function languageOf({ db, session, params }: Pick<RouteCall, 'db' | 'session' | 'params'>): string {
  const { context, kwargs, method, args } = params as {
    context?: { lang?: string };
    kwargs?: { context?: { lang?: string } };
    method?: string;
    args?: { lang?: string }[];
  };
  if (method === 'onchange') return args?.at(-1)?.lang || 'en_US';
  const [user] = db.model('res.users').read([session.uid], ['lang']);
  return String(kwargs?.context?.lang ?? context?.lang ?? session.data['lang'] ?? user?.['lang'] ?? 'es_ES');
}
