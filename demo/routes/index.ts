/*
 * Passes one route table to all groups of routes, which add their entries to it. The sessions go
 * only to the session routes, and the long poll only to the mail routes. Flights, origins and
 * votes are not called here because catalogueRoutes already registers them.
 */
import { LongPoll } from '../server/long-poll';
import { Sessions } from '../server/sessions';
import { Routes } from '../server/types';
import { accountRoutes } from './account';
import { bookingRoutes } from './booking';
import { catalogueRoutes } from './catalogue';
import { contactRoutes } from './contact';
import { datasetRoutes } from './dataset';
import { mailRoutes } from './mail';
import { peopleRoutes } from './people';
import { pictureRoutes } from './pictures';
import { reportRoutes } from './reports';
import { sessionRoutes } from './session';
import { shopRoutes } from './shop';
import { wallRoutes } from './wall';

export function registerRoutes(routes: Routes, sessions: Sessions, longPoll: LongPoll): void {
  sessionRoutes(routes, sessions);
  datasetRoutes(routes);
  mailRoutes(routes, longPoll);
  peopleRoutes(routes);
  catalogueRoutes(routes);
  shopRoutes(routes);
  bookingRoutes(routes);
  accountRoutes(routes);
  contactRoutes(routes);
  pictureRoutes(routes);
  wallRoutes(routes);
  reportRoutes(routes);
}
