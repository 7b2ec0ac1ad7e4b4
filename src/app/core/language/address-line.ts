/*
 * Turns an address record, whose fields may be false or missing, into text for display.
 */
import { Many2onePair } from '../server/records';

export interface Address {
  street: string | false;
  street2: string | false;
  city?: string | false;
  state_id: Many2onePair | false;
  zip?: string | false;
  country_id: Many2onePair | false;
}

/** The known parts of an address in one line. */
export function addressLine({ street, street2, city, state_id, zip, country_id }: Address): string {
  // An empty part stays falsy, gets no comma and is filtered out below: 'Calle 1', false, 'Quito'
  // and the country 'Ecuador' give 'Calle 1, Quito, Ecuador'.
  const parts = [street, street2, city, state_id && state_id[1], zip].map((part) => part && `${part},`);
  return [...parts, country_id && country_id[1]].filter(Boolean).join(' ');
}
