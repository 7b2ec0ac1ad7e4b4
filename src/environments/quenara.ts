/*
 * Completes the shared settings for one edition; a key set below the spreads overrides theirs.
 */
import { AppEnvironment } from '../app/core/settings/app-environment';
import { brandLinks, common } from './common';

export const environment: AppEnvironment = {
  ...common,
  ...brandLinks('quenara.example'),
  editionName: 'Quenara',
  appId: 'example.quenara.app',
  localDatabaseName: 'quenara',
};
