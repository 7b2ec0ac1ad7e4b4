/*
 * Gives this edition its own host, app id and local database on top of `common`.
 */
import { AppEnvironment } from '../app/core/settings/app-environment';
import { brandLinks, common } from './common';

export const environment: AppEnvironment = {
  ...common,
  ...brandLinks('tornavi.example'),
  editionName: 'Tornavi',
  appId: 'example.tornavi.app',
  localDatabaseName: 'tornavi',
};
