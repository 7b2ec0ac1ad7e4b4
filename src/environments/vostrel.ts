/*
 * Settings of one edition, which `environment.ts` reuses with `defaultServer` replaced by the
 * page's origin.
 */
import { AppEnvironment } from '../app/core/settings/app-environment';
import { brandLinks, common } from './common';

export const environment: AppEnvironment = {
  ...common,
  ...brandLinks('vostrel.example'),
  editionName: 'Vostrel',
  appId: 'example.vostrel.app',
  localDatabaseName: 'vostrel',
};
