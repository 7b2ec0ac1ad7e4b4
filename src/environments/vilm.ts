/*
 * Settings of one edition, whose server and store links all derive from one host.
 */
import { AppEnvironment } from '../app/core/settings/app-environment';
import { brandLinks, common } from './common';

export const environment: AppEnvironment = {
  ...common,
  ...brandLinks('vilm.example'),
  editionName: 'Vilm',
  appId: 'example.vilm.app',
  localDatabaseName: 'vilm',
};
