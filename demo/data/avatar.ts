import { existsSync, readFileSync } from 'node:fs';

const read = new Map<number, string | false>();

/**
 * The face of a user in base64, false for those without one. It is what the partner's picture shows, as a photo: the app
 * takes it for a PNG, and would not draw an SVG.
 */
export function avatar(id: number): string | false {
  const file = `demo/pictures/faces/${id}.jpg`;
  const picture = read.get(id) ?? (existsSync(file) && readFileSync(file, 'base64'));
  read.set(id, picture);
  return picture;
}
