/*
 * Signs users in and up, resets passwords and handles social sign-in. The handlers share two maps
 * that live as long as the routes: accepted hashes by login, and open reset tokens. Sign-up, reset
 * and social sign-in change these maps but start no session; that happens only when authentication
 * finds the hash of the sent password in the list for its login. Sign-up and reset return a
 * refusal as translated text instead of throwing it.
 */
import { randomUUID, scryptSync } from 'node:crypto';
import { accounts } from '../data/people';
import { Database, Row } from '../orm/types';
import { Sessions } from '../server/sessions';
import { RouteCall, Routes } from '../server/types';

/** Uses a low cost, because each start of the app signs in and the hashes never leave the memory. */
const hash = (login: string, password: string): string =>
  scryptSync(password, login, 32, { cost: 2048 }).toString('hex');

/**
 * Hashed once when the module loads. Each `Map` built from this shares the inner arrays, so a
 * login's list must be replaced and not changed in place, or one server's new passwords would
 * reach another.
 */
const accountKeys = accounts.map(({ login, password }): [string, string[]] => [login, [hash(login, password)]]);

/** The providers' tokens are not checked; each provider signs in one invented person. */
const providers = [
  { name: 'Facebook', state: 'facebook', login: 'marina.escudero@correo.example' },
  { name: 'Google', state: 'google', login: 'pablo.navarrete@correo.example' },
  { name: 'Apple', state: 'apple', login: 'adriana.cruz@correo.example' },
];

const findUser = (db: Database, login: string): Row | undefined =>
  db.model('res.users').searchRead([['login', '=', login]], ['lang', 'tz', 'company_id', 'partner_id'])[0];

/** Whose password to reset. As in Odoo, an e-mail address counts only if it is no login name, and has a single user. */
function findOwner(db: Database, name: string): Row | undefined {
  const users = db.model('res.users');
  // Asking for `partner_id` with its `email` gives a list of partner rows instead of a pair of id
  // and name; `resetPassword` relies on that form.
  const find = (field: string) => users.searchRead([[field, '=', name]], ['login', { partner_id: ['email'] }]);
  const byLogin = find('login');
  const found = byLogin.length ? byLogin : find('partner_id.email');
  return found.length === 1 ? found[0] : undefined;
}

export function sessionRoutes(routes: Routes, sessions: Sessions): void {
  /** Hashed passwords and social sign-in tokens by login, outside the database so that no request can read them. */
  const keys = new Map(accountKeys);
  const resetTokens = new Map<string, string>();

  const guests = { guests: true };

  routes.rpc(
    '/web/session/app/authenticate',
    ({ db, params }) => {
      const { login = '', password = '' } = params as Record<string, string>;
      const user = findUser(db, login);
      // A login needs both a user row and a stored hash. An unknown login and a wrong password get
      // the same answer. The list can hold several hashes, because social sign-in adds tokens next
      // to the password.
      if (!user || !keys.get(login)?.includes(hash(login, password))) return { uid: false };
      const { id: uid, lang, tz, company_id, partner_id } = user;
      // With sessions in cookies, `createRoutes` takes `session_id` from this result to set the
      // cookie, so the name must stay.
      return {
        uid,
        username: login,
        company_id: (company_id as [number, string])[0],
        partner_id: (partner_id as [number, string])[0],
        user_context: { lang, tz, uid },
        session_id: sessions.start(uid).id,
      };
    },
    guests,
  );

  routes.rpc('/web/webclient/version_info', () => ({ server_version: '10.0' }), guests);
  routes.rpc('/web/session/get_session_info', ({ session: { uid } }) => ({ uid }));

  /** Returns 1, or why the request was refused. */
  const answer =
    (act: (call: RouteCall) => 1 | string) =>
    (call: RouteCall): 1 | string => {
      const result = act(call);
      return result === 1 ? 1 : call.db.translate(result);
    };

  const signUp = ({ db, session, params }: RouteCall): 1 | string => {
    const { login, name, password, confirm_password, accepted_legal_terms } = params as Record<string, string>;
    if (!login || !name || !password) return 'Faltan datos.';
    if (password !== confirm_password) return 'Las contraseñas no coinciden.';
    if (!accepted_legal_terms) return 'Debe aceptar los términos y condiciones.';
    if (findUser(db, login)) return 'Ya existe una cuenta con este correo.';
    const partner_id = db.model('res.partner').create({ name, email: login, customer: true });
    // The account gets the language that is set on the website.
    db.model('res.users').create({ login, partner_id, lang: session.data['lang'] ?? 'es_ES' });
    keys.set(login, [hash(login, password)]);
    return 1;
  };
  routes.rpc('/web/app/signup', answer(signUp), guests);

  const resetPassword = ({ db, params, address }: RouteCall): 1 | string => {
    const { login, token, password, confirm_password } = params as Record<string, string>;
    if (!token) {
      const user = findOwner(db, login);
      if (!user) return 'No hay ninguna cuenta con este correo.';
      const newToken = randomUUID();
      // Stores the login and not the name that was typed, which may be an e-mail address: the
      // login is the key of `keys` and the salt of the hash.
      resetTokens.set(newToken, user['login'] as string);
      const [{ email }] = user['partner_id'] as Row[];
      const link = `${address}/reset-password?token=${newToken}`;
      db.model('mail.mail').create({ email_to: email, body: link });
      sessions.onResetLink?.(link);
      return 1;
    }
    const owner = resetTokens.get(token);
    if (!owner) return 'El enlace ya no es válido. Solicite uno nuevo.';
    if (!password || password !== confirm_password) return 'Las contraseñas no coinciden.';
    // Deleted only after the passwords were checked, so a mistyped confirmation leaves the link
    // usable, while a successful reset uses it up.
    resetTokens.delete(token);
    // Replaces the whole list, so earlier social sign-in tokens stop working together with the old
    // password.
    keys.set(owner, [hash(owner, password)]);
    return 1;
  };
  routes.rpc('/web/app/reset_password', answer(resetPassword), guests);
  routes.rpc('/web/app/token_user', ({ params }) => ({ login: resetTokens.get(String(params['token'])) }), guests);

  routes.rpc('/web/app/oauth/providers', () => providers.map(({ name, state }) => ({ name, state })), guests);
  routes.rpc(
    '/web/app/oauth/signin',
    ({ params }) => {
      const { state, access_token, id_token } = params as Record<string, string>;
      const provider = providers.find((one) => one.state === state);
      if (!provider || !(access_token || id_token)) return { error: 'No se pudo verificar la cuenta.' };
      const { login } = provider;
      const token = randomUUID();
      // Adds to the list instead of replacing it, so the password and earlier tokens keep working.
      // The returned token then counts as a password for this login.
      keys.set(login, [...(keys.get(login) ?? []), hash(login, token)]);
      return { login, access_token: token };
    },
    guests,
  );
}
