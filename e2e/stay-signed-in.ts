import { createCipheriv, createHash, randomBytes } from 'node:crypto';
import { Page } from '@playwright/test';
import { common } from '../src/environments/common';

/** Stores the login data that the app keeps of a signed-in user. */
export async function staySignedIn(page: Page, login: string): Promise<void> {
  const session = { user: login, pass: encrypt(login), agency_ids: '[8,3]' };
  await page.addInitScript((texts) => Object.assign(localStorage, texts), session);
}

/** Encrypts like `openssl enc -aes-256-cbc -md md5 -a`. */
function encrypt(text: string): string {
  const hash = (...parts: Buffer[]) => createHash('md5').update(Buffer.concat(parts)).digest();
  const salt = randomBytes(8);
  const secret = Buffer.concat([Buffer.from(common.passwordPassphrase), salt]);
  const first = hash(secret);
  const second = hash(first, secret);
  const cipher = createCipheriv('aes-256-cbc', Buffer.concat([first, second]), hash(second, secret));
  return Buffer.concat([Buffer.from('Salted__'), salt, cipher.update(text), cipher.final()]).toString('base64');
}
