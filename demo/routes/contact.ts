/*
 * Turns two kinds of contact request into CRM leads through one shared helper, which supplies the
 * team and the agency unless the values name others.
 */
import { partnerOf } from '../data/mail';
import { Values } from '../orm/types';
import { RouteCall, Routes } from '../server/types';

/** The forms name no agency, so all leads go to the brand's own. */
const lead = ({ db }: RouteCall, values: Values): number =>
  db.model('crm.lead').create({ team_id: 1, agency_id: 8, ...values });

/** Messages from the contact forms become leads. */
export function contactRoutes(routes: Routes): void {
  routes.form('/website_form/crm.lead', (call) => {
    const { contact_name, email_from, description } = call.params;
    // Blank texts count as missing too. The reply then names the fields and no lead is created.
    const missing = Object.entries({ contact_name, email_from, description }).filter(([, value]) => !value);
    if (missing.length) return { error_fields: missing.map(([name]) => name) };
    return { id: lead(call, { name: `Mensaje de ${contact_name}`, contact_name, email_from, description }) };
  });
  routes.rpc('/website_agency/crm/contact', (call) => {
    const { subject, comment } = call.params;
    const partner_id = partnerOf(call.db, call.session.uid);
    // The sender's name and email come from the partner of the session, not from the request.
    const [{ name, email }] = call.db.model('res.partner').read([partner_id], ['name', 'email']);
    return !!lead(call, { name: subject, description: comment, partner_id, contact_name: name, email_from: email });
  });
}
