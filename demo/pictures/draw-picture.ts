import { code, flag, logo, payment } from './marks';
import { chooseMotif } from './motifs';
import { portrait } from './people';
import { Random } from './random';
import { createScene, HEIGHT, WIDTH } from './scene';

export interface PictureRequest {
  model: string;
  id: number;
  field: string;
  /** Selects a fitting motif. For a QR code, its text. */
  name?: string;
  /**
   * For a product: lodging, package, tour, activity, assistance, transport, transfer, regular, rental_car, rent_house
   * or flight. For a partner: company, which gets a logo instead of a portrait.
   */
  kind?: string;
  width?: number;
  height?: number;
}

/** All records of these models up to the given id have a picture. */
const complete: Record<string, number> = {
  'res.users': 9,
  'res.partner': 19,
  'travel.destiny': 12,
  'res.country': Infinity,
  'ir.attachment': Infinity,
  'product.template': Infinity,
};

/** Some records have no picture, so that the app's placeholders can be seen. */
export const hasPicture = ({ model, id }: Pick<PictureRequest, 'model' | 'id'>): boolean =>
  id % 10 !== 9 || id <= (complete[model] ?? 0);

type Drawing = [width: number, height: number, content: string];

function draw({ model, id, field, name, kind }: PictureRequest): Drawing {
  const random = new Random(`${model}/${id}`);
  if (field === 'qr_code') return code(name);
  if (field !== 'cover_image') {
    if (model === 'travel.agency' || kind === 'company') return [200, 200, logo(random, name)];
    if (model === 'res.partner' || model === 'res.users') return [200, 200, portrait(random, name)];
    if (model === 'res.country') return [60, 40, flag(random, id)];
    if (model === 'payment.acquirer') return [120, 80, payment(random, name)];
  }
  const bedroom = model === 'rent.house.room' || (model === 'product.product' && kind === 'lodging');
  const motif = chooseMotif(random, name, bedroom ? 'room' : kind);
  const scene = motif(createScene(random));
  return [WIDTH, HEIGHT, random.chance() ? scene : `<g transform="matrix(-1 0 0 1 ${WIDTH} 0)">${scene}</g>`];
}

/** Returns the record's picture as SVG, which is the same at every start, or undefined for a record without one. */
export function drawPicture(request: PictureRequest): string | undefined {
  if (request.field !== 'qr_code' && !hasPicture(request)) return undefined;
  const [sheetWidth, sheetHeight, content] = draw(request);
  const ratio = sheetWidth / sheetHeight;
  const height = request.height || (request.width ? request.width / ratio : 360);
  const width = request.width || height * ratio;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${Math.round(width)}" height="${Math.round(height)}" viewBox="0 0 ${sheetWidth} ${sheetHeight}" preserveAspectRatio="xMidYMid slice">${content}</svg>`;
}
