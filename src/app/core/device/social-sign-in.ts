/** Proves to our server who has signed in with a provider. The names are those that the server expects. */
export type SocialProof = { access_token: string } | { id_token: string; email: string; user: string };

/*
 * Placeholders until the business has app ids from the three providers. Each function shows a confirmation instead of
 * the provider's dialog and returns an invented token, which only the demo server accepts. To go live, call the
 * provider's plugin instead. All resolve with undefined when the user cancels, and reject when the sign-in fails.
 */

/** Needs the permissions "public_profile" and "email". */
export async function signInWithFacebook(): Promise<SocialProof | undefined> {
  return confirm('Facebook') ? { access_token: 'invented' } : undefined;
}

export async function signInWithGoogle(): Promise<SocialProof | undefined> {
  return confirm('Google') ? { access_token: 'invented' } : undefined;
}

/** Apple sends name and mail address only at the first sign-in, so they are passed on to the server. */
export async function signInWithApple(): Promise<SocialProof | undefined> {
  if (!confirm('Apple')) return undefined;
  const name = { firstName: 'Adriana', lastName: 'Cruz' };
  return { id_token: 'invented', email: 'adriana.cruz@correo.example', user: JSON.stringify({ name }) };
}
