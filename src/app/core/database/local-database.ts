/*
 * Opens the database once and shares it with all callers.
 */
import type { Dexie } from 'dexie';
import { environment } from '../../../environments/environment';

/**
 * Holds the promise and not the database, so that calls during the opening share it too.
 */
let database: Promise<Dexie> | undefined;

/** The app's database on the phone. Its library is large, so it is loaded on first use. */
export function localDatabase(): Promise<Dexie> {
  return (database ??= open());
}

async function open(): Promise<Dexie> {
  const { Dexie } = await import('dexie');
  const db = new Dexie(environment.localDatabaseName);
  // The first name is the key, which `++` counts up; the others are indexes. A row may have more
  // fields than these.
  db.version(1).stores({
    users:
      '++id, uid, username, image, company_id, partner_id, display_name, userMail, userChat, grups, companys, patientFavorite',
    odooData:
      '++id, odooServer, odooDB, odooUser, requestType, model, method, args, kwargs, domain, fields, sort, offset, limit, ' +
      'requestData, syncdate, [odooServer+odooDB+odooUser+model+method+args+kwargs+domain+fields+sort+offset+limit]',
    notificationPush: '++id, title, body, type, idevent, date, read',
    offlineData: '++id, odooServer, odooDB, odooUser, model, method, args, kwargs, idRecord, createdate, attempts',
    offlineIdRecord: '++id, idRecordOffline, idRecordOnline',
  });
  // Dexie keeps the tables of version 1, so only the new one is listed.
  db.version(2).stores({ multiInstances: '++id, title, user, password, server, imagen' });
  return db;
}
