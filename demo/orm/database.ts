import { Table } from './table';
import { Database, ModelDefinition } from './types';

/** Creates an in-memory database with the initial records of each model. */
export function createDatabase(definitions: ModelDefinition[]): Database {
  const tables = new Map<string, Table>();
  const db = {
    model(name: string): Table {
      const table = tables.get(name);
      if (!table) {
        throw new Error(`There is no model "${name}".`);
      }
      return table;
    },
  };
  for (const definition of definitions) {
    if (tables.has(definition.name)) {
      throw new Error(`The model "${definition.name}" is defined twice.`);
    }
    tables.set(definition.name, new Table(definition, db));
  }
  for (const table of tables.values()) {
    table.load();
  }
  return db;
}
