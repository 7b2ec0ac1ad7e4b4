/** A number, or a text for one day of a recurrent meeting: "11-20270118090000" is a day of meeting 11. */
export type RecordId = number | string;

/** Reads the id in an address; 0 if there is none. */
export const toRecordId = (text = ''): RecordId => (/^\d+-\d+$/.test(text) ? text : parseInt(text, 10) || 0);
