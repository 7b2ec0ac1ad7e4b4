/*
 * Fills in what `common` leaves to each edition; the type annotation reports missing required
 * settings.
 */
import { AppEnvironment } from '../app/core/settings/app-environment';
import { brandLinks, common } from './common';

export const environment: AppEnvironment = {
  ...common,
  ...brandLinks('tirelda.example'),
  editionName: 'Tirelda',
  appId: 'example.tirelda.app',
  localDatabaseName: 'tirelda',
};
