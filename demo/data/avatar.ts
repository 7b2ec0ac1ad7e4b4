import { existsSync, readFileSync } from 'node:fs';

const read = new Map<number, string | false>();

/**
 * Returns a user's portrait in base64, or false. It is the picture of the user's partner as a photo, because the app
 * expects a PNG here and can't show an SVG.
 */
export function avatar(id: number): string | false {
  const file = `demo/pictures/faces/${id}.jpg`;
  const picture = read.get(id) ?? (existsSync(file) && readFileSync(file, 'base64'));
  read.set(id, picture);
  return picture;
}
