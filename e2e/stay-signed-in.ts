import { execFileSync } from 'node:child_process';
import { Page } from '@playwright/test';
import { common } from '../src/environments/common';

/** Stores the login data that the app keeps of a signed-in user. */
export async function staySignedIn(page: Page, login: string): Promise<void> {
  const args = ['enc', '-aes-256-cbc', '-md', 'md5', '-a', '-pass', `pass:${common.passwordPassphrase}`];
  const pass = execFileSync('openssl', args, { input: login, encoding: 'utf8', stdio: ['pipe', 'pipe', 'ignore'] });
  const session = { user: login, pass, agency_ids: '[8,3]' };
  await page.addInitScript((texts) => Object.assign(localStorage, texts), session);
}
