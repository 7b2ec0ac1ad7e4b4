/*
 * Adds this edition's host links, app id and database name to the shared settings.
 */
import { AppEnvironment } from '../app/core/settings/app-environment';
import { brandLinks, common } from './common';

export const environment: AppEnvironment = {
  ...common,
  ...brandLinks('pelarin.example'),
  editionName: 'pelarin',
  appId: 'example.pelarin.app',
  localDatabaseName: 'pelarin',
};
