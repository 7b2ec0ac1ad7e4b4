/** What proves to our server who has signed in at a provider, named as its exchange takes it. */
export type SocialProof = { access_token: string } | { id_token: string; email: string; user: string };

/*
 * Stand-ins, on the phone too, until the business has its app ids at the three providers: each asks in place of the
 * provider's own dialog and hands over an invented token, which only the demo server takes. A provider's plugin
 * replaces the body of its function. All answer undefined when the user cancels, and reject when the sign-in fails.
 */

/** Needs the permissions "public_profile" and "email". */
export async function signInWithFacebook(): Promise<SocialProof | undefined> {
  return confirm('Facebook') ? { access_token: 'invented' } : undefined;
}

export async function signInWithGoogle(): Promise<SocialProof | undefined> {
  return confirm('Google') ? { access_token: 'invented' } : undefined;
}

/** Apple tells name and address only at the first sign-in, so they go along. */
export async function signInWithApple(): Promise<SocialProof | undefined> {
  if (!confirm('Apple')) return undefined;
  const name = { firstName: 'Adriana', lastName: 'Cruz' };
  return { id_token: 'invented', email: 'adriana.cruz@correo.example', user: JSON.stringify({ name }) };
}
