import { ModelDefinition } from '../orm/types';
import { agencyModels } from './agencies';
import { flightModels, routes } from './flights';
import { geographyModels } from './geography';
import { lodgings, rooms } from './lodgings';
import { offerModels } from './offers';
import { regionalTours } from './regions';
import { rentHouseModels, rentHouses } from './rent-houses';
import { stageModel, tours } from './tours';
import { transportModels, transports } from './transport';

/** The models of the catalogue. The staff of its agencies are users, which are in people.ts. */
export const catalogueModels: ModelDefinition[] = [
  ...geographyModels,
  ...agencyModels,
  ...offerModels([...lodgings, ...tours, ...regionalTours, ...rentHouses, ...transports, ...routes], rooms),
  stageModel,
  ...transportModels,
  ...rentHouseModels,
  ...flightModels,
  {
    name: 'product.pricelist',
    translated: ['name'],
    access: 'public',
    records: [
      { id: 1, name: 'Tarifa pública (USD)' },
      { id: 4, name: 'Tarifa Europa (EUR)' },
      { id: 7, name: 'Tarifa México (MXN)' },
    ],
  },
];
