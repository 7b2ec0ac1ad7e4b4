import { Database, Domain, FieldList, MethodCall, ModelDefinition, Row, Values } from '../orm/types';
import { OdooFault } from '../server/types';
import { withMessages } from './discussions';
import { partnerOf } from './mail';
import { many, named, one, oneOf } from './models';
import { daysFromNow } from './values';

const time = (hours: number): string => new Date(hours * 3_600_000).toISOString().slice(11, 19);

const timed = (day: number, hour: number, duration: number): Values => {
  const [start, stop] = [hour, hour + duration].map((hours) => `${daysFromNow(day)} ${time(hours)}`);
  return { start, stop, start_datetime: start, stop_datetime: stop, duration };
};

/** Starts at noon UTC, which is on the same day from Mexico to Spain. */
const allDay = (first: number, last: number): Values => ({
  allday: true,
  start: `${daysFromNow(first)} 12:00:00`,
  stop: `${daysFromNow(last)} 12:00:00`,
  start_date: daysFromNow(first),
  stop_date: daysFromNow(last),
});

const [valeria, carmen, school, aurora, bruno, secretary] = [10, 15, 951, 952, 957, 977];

const rows: [name: string, opportunity: number | false, guests: number[], when: Values, more?: Values][] = [
  [
    'Llamada de presentación',
    31,
    [valeria, bruno],
    timed(1, 16, 0.5),
    {
      location: 'Videollamada',
      alarm_ids: [1, 2],
      categ_ids: [1],
      description: '<p>Llevar <b>dos presupuestos</b>.</p>',
    },
  ],
  ['Visita a la bodega', 31, [valeria, carmen, bruno], allDay(6, 7), { location: 'Salta', categ_ids: [2] }],
  ['Reunión de padres', 21, [carmen, aurora], timed(-5, 21, 1.5), { privacy: 'confidential', user_id: 12 }],
  ['Firma del contrato', false, [valeria, school], timed(9, 15, 1), { show_as: 'free' }],
  // Enough meetings for more than one page.
  ...Array.from({ length: 16 }, (_, week): (typeof rows)[number] => [
    `Seguimiento del congreso, semana ${week + 1}`,
    28,
    [valeria, secretary],
    timed(7 * week - 30, 17, 0.75),
  ]),
];

/** The first meeting of a series. */
const SERIES = 101;

const series = Array.from({ length: 4 }, (_, week) => ({
  id: SERIES + week,
  series_id: SERIES,
  name: 'Repaso semanal del viaje de incentivo',
  recurrency: true,
  opportunity_id: 24,
  partner_ids: [carmen],
  alarm_ids: [2],
  user_id: 12,
  ...timed(2 + 7 * week, 14, 0.5),
}));

const meetings = (db: Database) => db.model('calendar.event');

/** The id in requests. The days of a series have texts as ids, such as "101-20270118140000". */
const sentId = ({ id, series_id, start }: Row): number | string =>
  series_id ? `${series_id}-${String(start).replace(/\D/g, '')}` : id;

/** Returns the meetings with this value, also those that were deleted from their series. */
const findAll = (db: Database, field: 'sent_id' | 'series', value: unknown): number[] =>
  meetings(db).search([
    [field, '=', value],
    ['active', 'in', [true, false]],
  ]);

/** Returns a meeting by the id in a request. */
const find = (db: Database, id: number | string, fields?: FieldList): Row[] =>
  meetings(db).read(typeof id === 'string' ? findAll(db, 'sent_id', id) : [id], fields);

/** A changed or deleted day leaves its series and becomes a meeting of its own, with a new id and no reminders. */
function detach(db: Database, day: Row, values: Values): void {
  const origin = { recurrent_id: day['series_id'], recurrent_id_date: day['start'] };
  const own = { active: true, attendee_ids: [], alarm_ids: [], series_id: false, recurrency: false };
  meetings(db).create({ ...day, ...origin, ...own, ...values });
  meetings(db).write([day.id], { active: false });
}

/** The general methods that know the days of a series by their own ids. */
const dayMethods = {
  search_read: ({ db, kwargs: { domain, fields, order, offset, limit } }: MethodCall) => {
    const page = { order: (order || undefined) as string, offset: offset as number, limit: limit as number };
    // All days of a series match its id.
    const terms = ((domain || []) as Domain).map((term) =>
      Array.isArray(term) && term[0] === 'id' ? ['series', ...term.slice(1)] : term,
    );
    return meetings(db)
      .searchRead(terms, [...(fields as FieldList), 'sent_id'], page)
      .map(({ sent_id, ...meeting }) => ({ ...meeting, id: sent_id }));
  },
  /** Like Odoo 10, crashes for deleted meetings. Other models leave deleted records out. */
  read: ({ db, args }: MethodCall) => {
    const [ids, fields] = args as [(number | string)[], FieldList?];
    return ids.map((id) => {
      const [meeting] = find(db, id, fields);
      if (!meeting) throw new OdooFault("'NoneType' object is not subscriptable", 'internal_error');
      return { ...meeting, id };
    });
  },
  /** Like Odoo, changes a day alone only if its times or `active` are sent. Otherwise the whole series changes. */
  write: ({ db, args }: MethodCall) => {
    const [ids, values] = args as [(number | string)[], Values];
    const isAlone = ['start', 'stop', 'active'].some((name) => name in values) && values['recurrency'] !== false;
    for (const id of ids) {
      const [meeting] = find(db, id);
      if (!meeting) throw new OdooFault(`The series of ${id} does not exist.`, 'internal_error');
      if (meeting.id !== id && isAlone) detach(db, meeting, values);
      else meetings(db).write(findAll(db, 'series', meeting['series']), values);
    }
    return true;
  },
  unlink: ({ db, args }: MethodCall) => {
    for (const id of args[0] as (number | string)[]) {
      if (typeof id === 'number') meetings(db).unlink(findAll(db, 'series', id));
      else find(db, id).forEach((day) => detach(db, day, { active: false }));
    }
    return true;
  },
};

/** Replaces the attendees of a meeting by its partners, each with their own reply. */
function invite({ id, partner_ids }: Row, db: Database): Values {
  const before = db.model('calendar.attendee').search([['event_id', '=', id]]);
  const guests = partner_ids as number[];
  return { attendee_ids: [...before.map((old) => [2, old]), ...guests.map((partner_id) => [0, 0, { partner_id }])] };
}

const meeting: ModelDefinition = {
  name: 'calendar.event',
  order: 'start desc',
  fields: {
    recurrent_id: { type: 'number' },
    recurrent_id_date: { type: 'datetime' },
    start: { type: 'datetime' },
    stop: { type: 'datetime' },
    start_datetime: { type: 'datetime' },
    stop_datetime: { type: 'datetime' },
    start_date: { type: 'date' },
    stop_date: { type: 'date' },
    duration: { type: 'number' },
    privacy: { ...oneOf('public', 'private', 'confidential'), default: 'public' },
    show_as: { ...oneOf('free', 'busy'), default: 'busy' },
    user_id: one('res.users'),
    opportunity_id: one('crm.lead'),
    partner_ids: many('res.partner'),
    attendee_ids: { type: 'one2many', model: 'calendar.attendee', inverse: 'event_id' },
    categ_ids: many('calendar.event.type'),
    alarm_ids: many('calendar.alarm'),
    sent_id: { type: 'value', compute: sentId },
    series: { type: 'value', compute: ({ id, series_id }) => series_id || id },
  },
  defaults: ({ db, session }) => ({
    user_id: session.uid,
    partner_ids: [[6, false, [partnerOf(db, session.uid)]]],
  }),
  onWrite: (row, { partner_ids }, db) => ({
    // The app also sends an all-day end for a meeting with times.
    ...(!row['allday'] && { start_date: false, stop_date: false }),
    ...(partner_ids !== undefined && invite(row, db)),
  }),
  methods: dayMethods,
  records: [
    ...rows.map(([name, opportunity_id, partner_ids, when, more]) => ({
      name,
      opportunity_id,
      partner_ids,
      user_id: 7,
      ...when,
      ...more,
    })),
    ...series,
  ],
};

export const meetingModels: ModelDefinition[] = [
  {
    name: 'calendar.attendee',
    fields: {
      event_id: one('calendar.event'),
      partner_id: one('res.partner'),
      state: { type: 'value', default: 'needsAction' },
      email: {
        type: 'value',
        compute: ({ partner_id }, db) => db.model('res.partner').read([partner_id as number], ['email'])[0]?.['email'],
      },
    },
  },
  named('calendar.event.type', ['Llamada', 'Visita', 'Presentación'], 'staff'),
  named('calendar.alarm', ['15 minutos antes', '1 hora antes', '1 día antes, por correo'], 'staff'),
  withMessages(meeting, 'partner_ids'),
];
