import { Database, Domain, ModelDefinition, Row, Values } from '../orm/types';
import { addressees, agentsOf } from './clients';
import { isCustomer, many, one } from './models';
import { cents, daysFromNow, hoursFromNow } from './values';

/** The subtype of messages that people write. */
export const COMMENT = 1;
/** The subtype of notes for colleagues. */
export const NOTE = 2;

/** Who gets each message about a record without being chosen as recipient. */
export const followers: ModelDefinition = {
  name: 'mail.followers',
  fields: {
    res_model: { type: 'value' },
    res_id: { type: 'number' },
    partner_id: one('res.partner'),
    channel_id: one('mail.channel'),
    subtype_ids: { ...many('mail.message.subtype'), default: [COMMENT, NOTE] },
  },
};

export const followersOf = (db: Database, res_model: string, res_id: number): number[] => {
  const domain = Object.entries({ res_model, res_id }).map(([field, value]) => [field, '=', value]);
  return db
    .model('mail.followers')
    .searchRead(domain, ['partner_id'])
    .map(({ partner_id }) => (partner_id as [number])[0]);
};

export function follow(db: Database, res_model: string, res_id: number, partners: number[]): void {
  const known = followersOf(db, res_model, res_id);
  for (const partner_id of new Set(partners)) {
    if (partner_id && !known.includes(partner_id)) db.model('mail.followers').create({ res_model, res_id, partner_id });
  }
}

/** From these states on, the client of a record follows it. */
const followedStates: Record<string, string[]> = { 'sale.order': ['sale', 'done'], 'account.invoice': ['open'] };

/** The messages about a record. Those about a day of a recurrent meeting belong to its series. */
const about = (model: string, { id, series_id }: Row): Domain => [
  ['model', '=', model],
  ['res_id', '=', series_id || id],
];

/**
 * Adds messages to a model. The field `recipients` holds the partners whom the server suggests as recipients. Without
 * any, it suggests the address in `email_from`, which leads have, but as in Odoo no partner for it. It doesn't suggest
 * followers.
 */
export const withMessages = (definition: ModelDefinition, recipients: string): ModelDefinition => ({
  ...definition,
  fields: {
    ...definition.fields,
    message_ids: {
      // Only the ids. As a relation, it would let everybody who sees the record read the messages, too.
      type: 'value',
      compute: (row, db) => db.model('mail.message').search(about(definition.name, row), { order: 'id desc' }),
    },
    message_needaction: {
      type: 'value',
      compute: (row, db) =>
        db.model('mail.message').count([...about(definition.name, row), ['needaction', '=', true]]) > 0,
    },
  },
  onWrite: (row, written, db) => {
    const { name, onWrite } = definition;
    if (followedStates[name]?.includes(String(written['state'])))
      follow(db, name, row.id, [row['partner_id'] as number]);
    return onWrite?.(row, written, db) ?? {};
  },
  methods: {
    ...definition.methods,
    /** Finds the partners of e-mail addresses. A new address gets the name from the record. */
    message_partner_info_from_emails: ({ db, args: [ids, emails] }) => {
      const [{ contact_name }] = db.model(definition.name).read(ids as number[], ['contact_name']);
      return (emails as string[]).map((email) => ({
        partner_id: db.model('res.partner').search([['email', '=ilike', email]])[0] ?? false,
        full_name: contact_name ? `${contact_name} <${email}>` : email,
      }));
    },
    message_get_suggested_recipients: ({ db, session, args: [ids] }) => {
      const records = db.model(definition.name).read(ids as number[], [recipients, 'email_from', 'agency_id']);
      return Object.fromEntries(
        records.map((record) => {
          if (isCustomer(db, session)) {
            const agents = addressees(db, agentsOf(db, [record['agency_id']].flat()[0]));
            return [record.id, agents.map((agent) => [...agent, 'Agencia'])];
          }
          // A many-to-one is an id and a name, and the name finds no partner.
          const partners = addressees(db, [record[recipients]].flat() as number[]);
          const { id, email_from } = record;
          if (!partners.length && email_from) return [id, [[false, email_from, 'Correo del cliente']]];
          const known = followersOf(db, definition.name, id);
          const suggested = partners.filter(([partner]) => !known.includes(partner));
          return [id, suggested.map((partner) => [...partner, 'Participante'])];
        }),
      );
    },
  },
});

/** A logged change. Odoo sends numbers unrounded, times in UTC, and also fields that have kept their values. */
type Change = [field: string, type: string, before: string | number, after: string | number];

const [valeria, carmen, aurora, bruno, ismael, jimena] = [10, 15, 952, 957, 987, 992];

const wishes = `<p>Buenos días:</p><p>Somos <b>dieciocho personas</b>. Nos importa sobre todo:</p>
  <ul><li>Salir un jueves</li><li>Cenar juntos la primera noche</li></ul><p>¿Qué fechas quedan libres?</p>`;
const qualified: Change[] = [
  ['Etapa', 'many2one', 'Nueva', 'Calificada'],
  ['Ingreso esperado', 'float', 0, 6300],
];
const sold: Change[] = [
  ['Estado', 'selection', 'Presupuesto', 'Pedido de venta'],
  ['Total', 'monetary', cents(483.84), cents(483.84)],
  ['Comercial', 'many2one', 'Carmen Ibarra', ''],
  ['Supervisor', 'many2one', '', ''],
];
const moved: Change[] = [
  ['Lugar', 'char', 'Oficina', 'Videollamada'],
  ['Inicio', 'datetime', `${daysFromNow(1)} 15:00:00`, `${daysFromNow(1)} 16:00:00`],
];

const rows: [model: string, id: number, author: number, hoursAgo: number, body: string, changes?: Change[]][] = [
  ['crm.lead', 31, valeria, 410, '<p>Oportunidad creada</p>'],
  ['crm.lead', 31, bruno, 300, wishes],
  ['crm.lead', 31, valeria, 220, '', qualified],
  ['crm.lead', 31, carmen, 30, '<p>Hablé con el hotel: guarda las habitaciones hasta el viernes.</p>'],
  ['crm.lead', 101, valeria, 0.2, '<p>Iniciativa creada</p>'],
  ['crm.lead', 101, aurora, 0.1, '<p>¿Quedan plazas para la segunda semana?</p>'],
  ['sale.order', 7, aurora, 90, '<p>El próximo curso seremos dos grupos. ¿Mantienen el precio?</p>'],
  ['account.invoice', 80, carmen, 26, '<p>Aurora la paga <b>en dos plazos</b>: la mitad ahora y el resto luego.</p>'],
  ['sale.order', 49, valeria, 168, '', sold],
  ['sale.order', 49, aurora, 2, '<p>¿Podemos llegar <b>después de medianoche</b>?</p>'],
  ['purchase.order', 110, jimena, 4, '<p>El velero sale media hora antes, por la marea.</p>'],
  ['purchase.order', 111, ismael, 3, '<p>¿Para qué noche es la habitación?</p>'],
  ['calendar.event', 1, carmen, 20, '', moved],
  ['res.partner', 9, carmen, 50, '<p>Ha preguntado por Salta para la próxima primavera.</p>'],
  ['res.partner', 986, ismael, 28, '<p>Desde hoy reservamos también en Valparaíso.</p>'],
  ['product.template', 75, carmen, 75, '<p>La clínica pide dos días de aviso.</p>'],
  ['account.invoice', 256, carmen, 1, '<p>Se paga a fin de mes, como las anteriores.</p>'],
];

/** Messages about records. Those from customers are unread for Valeria. */
export const recordMessages = rows.map(([model, res_id, author_id, hoursAgo, body, changes = []]): Values => ({
  ...{ model, res_id, author_id, body, message_type: 'comment', subtype_id: COMMENT },
  date: hoursFromNow(-hoursAgo),
  create_date: hoursFromNow(-hoursAgo),
  tracking_value_ids: changes.map(([changed_field, field_type, old_value, new_value]) => ({
    ...{ changed_field, field_type, old_value, new_value },
  })),
  unread_partner_ids: author_id > 900 ? [valeria] : [],
}));
