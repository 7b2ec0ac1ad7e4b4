import { escape } from '../data/values';
import { Row } from '../orm/types';
import { drawPicture } from '../pictures/draw-picture';
import { Download, OdooFault, RouteCall, Routes } from '../server/types';

const transports: Record<string, string> = {
  flight: 'flight',
  transport_regular: 'regular',
  transport_rental: 'rental_car',
  transport_shared_transfer: 'transfer',
  transport_exclusive_transfer: 'transfer',
};

function kindOf({ is_company, service_type, product_type }: Row): string | undefined {
  return is_company ? 'company' : (transports[product_type as string] ?? (service_type as string) ?? undefined);
}

function picture({ db, path, address }: RouteCall): Download {
  const { model, id, field, size = '' } = path;
  const fields = ['display_name', 'is_company', 'service_type', 'product_type', 'website_url'];
  // Spanish names choose the motif.
  const [record] = db.inLanguage('es_ES', () =>
    db.model(model).read([Number(id)], [...fields, 'datas', 'image', field, { product_tmpl_id: fields }]),
  );
  const [offer] = (record?.['product_tmpl_id'] ?? []) as Row[];
  // A variant looks like its offer, but rooms have pictures of their own.
  const drawn = offer && offer['service_type'] !== 'lodging' ? { model: 'product.template', id: offer.id } : { model };
  // An uploaded photo. Other fields may hold texts that the user may not read.
  const uploaded = record?.['datas'] || (field.includes('image') && record?.[field]);
  const photo = uploaded || (field.startsWith('image') && record?.['image']);
  if (typeof photo === 'string') return { type: 'image/jpeg', content: Buffer.from(photo, 'base64') };
  // The app's scanner opens the record itself, any other one its shared page.
  const link = address + (record?.['website_url'] ? `/website/share${record['website_url']}` : '');
  const [width, height] = size.split('x').map(Number);
  const content =
    record &&
    drawPicture({
      id: record.id,
      ...drawn,
      field,
      name: field === 'qr_code' ? link : String(record['display_name']),
      kind: kindOf(offer ?? record),
      width,
      height,
    });
  if (!content) {
    throw new OdooFault('', 'missing_error');
  }
  return { type: 'image/svg+xml', content };
}

/** The models whose records can be shared, by the start of their `website_url`. */
const sharedModels: Record<string, string> = {
  'shop/product': 'product.template',
  destiny: 'travel.destiny',
  place: 'travel.place',
  agency: 'travel.agency',
  partners: 'res.partner',
};

/** The page that a shared link opens. The name in the link depends on the language of the user who shared it. */
function sharedPage({ db, path }: RouteCall): Download {
  const [, start, id] = /^(.+)\/.*-(\d+)$/.exec(path['*']) ?? [];
  const model = sharedModels[start];
  const [record] = model ? db.model(model).read([Number(id)], ['name', 'description', 'comment']) : [];
  if (!record) throw new OdooFault('', 'missing_error');
  const name = escape(record['name']);
  const content = `<!doctype html>
<meta name="viewport" content="width=device-width">
<title>${name}</title>
<h1>${name}</h1>
<img src="/web/image/${model}/${id}/image" alt="" style="max-width: 100%">
<p>${escape(record['description'] || record['comment'] || '')}</p>`;
  return { type: 'text/html; charset=utf-8', content };
}

export function pictureRoutes(routes: Routes): void {
  routes.get('/web/image/:model/:id/:field', picture);
  routes.get('/web/image/:model/:id/:field/:size', picture);
  routes.get('/website/share/*', sharedPage);
}
