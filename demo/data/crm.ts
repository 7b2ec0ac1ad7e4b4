/*
 * Defines leads, the small tables around them, and the two wizards that turn leads into
 * opportunities or mark them as lost. A wizard stores the user's choices in its own record, while
 * the leads it acts on come from the call's context. Its action reads both and then writes to
 * crm.lead. Stages drive the probability through the lead's onWrite, and probability and active
 * together decide whether a lead counts as closed.
 */
import { Database, Domain, MethodCall, ModelDefinition, Row, Values } from '../orm/types';
import { withMessages } from './discussions';
import { leadRecords, tags, WON } from './leads';
import { countOf, done, many, named, one, oneOf } from './models';
import { daysFromNow, hoursFromNow } from './values';

/** The ids of the leads that a wizard was opened for. */
const chosen = ({ kwargs }: MethodCall) => kwargs.context['active_ids'] as number[];

/** Fields that an opportunity takes over from its lead. */
const inheritedFields = ['partner_id', 'user_id', 'team_id'];

/** Like the real server, finds a contact by e-mail, or without one by any similar name. */
function findContact(db: Database, { email_from, partner_name, contact_name }: Row): number | undefined {
  // The company's name wins over the person's, so a lead with both is looked up as the company.
  const name = partner_name || contact_name;
  // With nothing to search for there is no match, and the conversion wizard then proposes to
  // create a contact.
  if (!email_from && !name) return undefined;
  // An e-mail that finds nobody doesn't fall back to the name. Of several matches the first one
  // counts.
  return db.model('res.partner').search([email_from ? ['email', '=', email_from] : ['name', 'ilike', name]])[0];
}

/** Fields that a new contact takes over from a lead. */
const contactFields = 'phone mobile title function street street2 zip city state_id country_id user_id'.split(' ');

/** Creates a contact for a lead, and one for its company. Like on the real server, both get the lead's data and notes. */
function createContact(db: Database, lead: Row): number | false {
  const { partner_name, contact_name, email_from: email, description: comment } = lead;
  const partners = db.model('res.partner');
  const shared = Object.fromEntries(contactFields.map((name) => [name, lead[name]]));
  const values = { ...shared, email, comment, customer: true };
  // The company has to exist before the person, who needs its id as parent. Without a company name
  // this is false, and the person gets no parent.
  const parent_id = !!partner_name && partners.create({ ...values, name: partner_name, is_company: true });
  // Returns the person if there is one, otherwise the company. A lead with neither name creates
  // nothing and yields false.
  return contact_name ? partners.create({ ...values, name: contact_name, parent_id }) : parent_id;
}

/** The day and the text for a new activity. Like the real server, leaves out empty ones, which the form sends as such. */
function proposeAction(db: Database, id: unknown): Values {
  const [activity] = db.model('crm.activity').read([id as number], ['description', 'days']);
  // An unknown or cleared activity is read as an empty one, so the result has no fields. "Llamada"
  // gives its description as title and a date 2 days from now, while "Correo electrónico" gives
  // neither.
  const { description, days } = activity ?? {};
  return {
    ...(!!description && { title_action: description }),
    ...(!!days && { date_action: daysFromNow(days as number) }),
  };
}

const lead: ModelDefinition = {
  name: 'crm.lead',
  order: 'create_date desc',
  fields: {
    type: { ...oneOf('lead', 'opportunity'), default: 'lead' },
    active: { type: 'value', default: true },
    priority: { ...oneOf('0', '1', '2', '3'), default: '0' },
    create_date: { type: 'datetime', default: () => hoursFromNow(0) },
    date_conversion: { type: 'datetime' },
    date_deadline: { type: 'date' },
    date_action: { type: 'date' },
    probability: { type: 'number', mean: true },
    planned_revenue: { type: 'number' },
    date_closed: {
      type: 'datetime',
      // A lead that is active at 70 percent gets false. One that is archived, or has reached 100,
      // gets its creation date.
      compute: ({ active, probability, create_date }) => (!active || probability === 100) && create_date,
    },
    sale_number: countOf('sale.order', (id) => [
      ['opportunity_id', '=', id],
      ['state', 'in', ['draft', 'sent']],
    ]),
    sale_amount_total: {
      type: 'number',
      // Sums the untaxed amounts of orders past the quotation stage, so an order leaves
      // sale_number and enters this total once it is confirmed. Orders of 100 and 250 give 350,
      // cancelled ones add nothing, and no orders give 0.
      compute: ({ id }, db) => {
        const sold: Domain = [
          ['opportunity_id', '=', id],
          ['state', 'not in', ['draft', 'sent', 'cancel']],
        ];
        const orders = db.model('sale.order').searchRead(sold, ['amount_untaxed']);
        return orders.reduce((sum, { amount_untaxed }) => sum + Number(amount_untaxed), 0);
      },
    },
    meeting_count: countOf('calendar.event', (id) => [['opportunity_id', '=', id]]),
    partner_id: one('res.partner'),
    supervisory: one('res.partner'),
    title: one('res.partner.title'),
    country_id: one('res.country'),
    state_id: one('res.country.state'),
    company_id: { ...one('res.company'), default: 1 },
    agency_id: one('travel.agency'),
    user_id: one('res.users'),
    team_id: one('crm.team'),
    stage_id: { ...one('crm.stage'), default: 1 },
    tag_ids: many('crm.lead.tag'),
    next_activity_id: one('crm.activity'),
    lost_reason: one('crm.lost.reason'),
    campaign_id: one('utm.campaign'),
    source_id: one('utm.source'),
    medium_id: one('utm.medium'),
  },
  // A new lead belongs to the current user and takes that user's agency and team. The user's
  // record must exist, since its fields are destructured directly.
  defaults: ({ db, session }) => {
    const [{ agency_id, sale_team_id }] = db.model('res.users').read([session.uid], ['agency_id', 'sale_team_id']);
    return { user_id: session.uid, agency_id, team_id: sale_team_id };
  },
  /** A new stage sets its own probability. */
  onWrite: (_, { stage_id, probability }, db) => {
    // Wrapping and flattening accepts a bare id as well as a list.
    const [stage] = db.model('crm.stage').read([stage_id].flat() as number[], ['probability']);
    // A probability in the same write wins over the stage's. The test is for undefined, so an
    // explicit 0 is kept too.
    return stage && probability === undefined ? { probability: stage['probability'] } : {};
  },
  methods: {
    onchange: ({ db, args: [, values, field] }) => {
      // The changed field decides the answer: a next activity proposes a title and a date, while
      // any other field refreshes the contact data from the partner.
      if (field === 'next_activity_id') return { value: proposeAction(db, (values as Values)[field]) };
      const fields = ['email', 'phone', 'mobile', 'function'];
      const [partner] = db.model('res.partner').read([(values as Values)['partner_id'] as number], fields);
      // Without a partner no values go back, so the answer doesn't replace contact data already in
      // the form.
      if (!partner) return { value: {} };
      // The partner's email goes to the lead's email_from. The other rename is needed because
      // "function" is a reserved word and can't name a variable.
      const { email: email_from, phone, mobile, function: job } = partner;
      return { value: { email_from, phone, mobile, function: job } };
    },
    action_set_won: ({ db, args: [ids] }) => {
      // Writes only the stage. The probability of 100 follows from that stage through onWrite.
      db.model('crm.lead').write(ids as number[], { stage_id: WON });
      return true;
    },
  },
  records: leadRecords,
};

export const crmModels: ModelDefinition[] = [
  named('utm.campaign', ['Feria de primavera', 'Boletín de otoño'], 'staff'),
  named('utm.source', ['Buscador', 'Recomendación', 'Redes sociales'], 'staff'),
  named('utm.medium', ['Página web', 'Teléfono', 'Oficina'], 'staff'),
  named('crm.lost.reason', ['Precio', 'Eligió otra agencia', 'Fechas sin plazas', 'Ya no viaja'], 'staff'),
  {
    name: 'crm.team',
    translated: ['name'],
    fields: { website_ids: { type: 'value', compute: ({ id }) => id === 1 && [1] } },
    records: ['Ventas por la web', 'Equipo principal', 'Grupos y empresas'].map((name) => ({ name, use_leads: true })),
  },
  {
    name: 'crm.stage',
    translated: ['name'],
    order: 'sequence',
    fields: { team_id: one('crm.team'), probability: { type: 'number' } },
    records: [
      { id: 1, sequence: 1, name: 'Nueva', probability: 10 },
      { id: 2, sequence: 2, name: 'Calificada', probability: 30 },
      { id: 3, sequence: 3, name: 'Visita de grupo', probability: 50, team_id: 3 },
      { id: 4, sequence: 4, name: 'Propuesta', probability: 70 },
      { id: WON, sequence: 5, name: 'Ganada', probability: 100 },
    ],
  },
  {
    name: 'crm.activity',
    translated: ['name', 'description'],
    fields: { team_id: one('crm.team') },
    records: [
      { name: 'Llamada', description: 'Preguntar por las fechas', days: 2 },
      { name: 'Correo electrónico' },
      { name: 'Enviar propuesta', description: 'Propuesta con precios por persona', days: 5 },
      { name: 'Visita al colegio o a la empresa', team_id: 3 },
      { name: 'Revisión con el equipo principal', team_id: 2 },
    ],
  },
  {
    name: 'crm.lead.tag',
    translated: ['name'],
    fields: { supervisory: one('res.partner') },
    records: tags.map((name, index) => ({ name, color: index + 1 })),
  },
  withMessages(lead, 'partner_id'),
  {
    name: 'crm.lead2opportunity.partner',
    fields: {
      name: oneOf('convert', 'merge'),
      action: oneOf('create', 'exist', 'nothing'),
      partner_id: one('res.partner'),
      user_id: one('res.users'),
      team_id: one('crm.team'),
      opportunity_ids: many('crm.lead'),
    },
    // Prepares the wizard from the single lead in active_id, which must exist. The lead's own
    // partner comes first, then a contact found by its data. If either is there, the action is
    // "exist", otherwise "create".
    defaults: ({ db, context }) => {
      const [lead] = db.model('crm.lead').read([context['active_id'] as number]);
      const { user_id, team_id } = lead;
      const partner_id = lead['partner_id'] || findContact(db, lead);
      return { partner_id, user_id, team_id, name: 'convert', action: partner_id ? 'exist' : 'create' };
    },
    methods: {
      action_apply: (call) => {
        const { db, args } = call;
        // Separates the action, which only steers this method, from the values that are copied to
        // the leads.
        const [{ action, ...values }] = db
          .model('crm.lead2opportunity.partner')
          .read(args[0] as number[], ['action', ...inheritedFields]);
        // Like the real server, skips archived leads without an error.
        const leads = db.model('crm.lead').read(chosen(call));
        // A partner chosen in the wizard goes to all these leads. Without one, each lead keeps its
        // own partner, or gets a new contact if the action is "create". With "nothing", a lead
        // without a partner ends up with false.
        for (const lead of leads.filter(({ active }) => active)) {
          const partner_id =
            values['partner_id'] || lead['partner_id'] || (action === 'create' && createContact(db, lead));
          // An amount that was never written becomes 0, as on the real server.
          const { planned_revenue } = lead;
          const converted = { type: 'opportunity', date_conversion: hoursFromNow(0), planned_revenue };
          // The partner worked out above must follow the wizard's values, or an empty partner_id
          // from the wizard would replace it.
          db.model('crm.lead').write([lead.id], { ...values, partner_id, ...converted });
        }
        return done;
      },
    },
  },
  {
    name: 'crm.lead.lost',
    fields: { lost_reason_id: one('crm.lost.reason') },
    methods: {
      action_lost_reason_apply: (call) => {
        const [{ lost_reason_id }] = call.db.model('crm.lead.lost').read(call.args[0] as number[], ['lost_reason_id']);
        // One write closes all chosen leads with the same reason. Setting active to false is also
        // what gives them a closing date, as their probability is 0 and not 100.
        call.db.model('crm.lead').write(chosen(call), { active: false, probability: 0, lost_reason: lost_reason_id });
        return done;
      },
    },
  },
];
