/*
 * Sets up one table per model and the `db` object through which they reach each other. That object
 * also holds the current language, which tables consult as they read and write.
 */
import { Table } from './table';
import { Database, ModelDefinition } from './types';

/** Creates an in-memory database with the initial records of each model. `toEnglish` translates their Spanish texts. */
export function createDatabase(
  definitions: ModelDefinition[],
  toEnglish: (text: string) => string = (text) => text,
): Database {
  const tables = new Map<string, Table>();
  const db = {
    lang: 'es_ES',
    model(name: string): Table {
      const table = tables.get(name);
      if (!table) {
        throw new Error(`There is no model "${name}".`);
      }
      return table;
    },
    // The language is reset as soon as `act` returns or throws, so `act` must finish its work
    // synchronously.
    inLanguage<T>(lang: string, act: () => T): T {
      const before = db.lang;
      db.lang = lang;
      try {
        return act();
      } finally {
        db.lang = before;
      }
    },
    translate: (text: string) => (db.lang.startsWith('en') ? toEnglish(text) : text),
  };
  for (const definition of definitions) {
    if (tables.has(definition.name)) {
      throw new Error(`The model "${definition.name}" is defined twice.`);
    }
    tables.set(definition.name, new Table(definition, db));
  }
  // Loading waits until the tables exist, because records with lists look up other models.
  for (const table of tables.values()) {
    table.load();
  }
  return db;
}
