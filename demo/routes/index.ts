import { LongPoll } from '../server/long-poll';
import { Sessions } from '../server/sessions';
import { Routes } from '../server/types';
import { catalogueRoutes } from './catalogue';
import { datasetRoutes } from './dataset';
import { mailRoutes } from './mail';
import { peopleRoutes } from './people';
import { pictureRoutes } from './pictures';
import { sessionRoutes } from './session';
import { shopRoutes } from './shop';

export function registerRoutes(routes: Routes, sessions: Sessions, longPoll: LongPoll): void {
  sessionRoutes(routes, sessions);
  datasetRoutes(routes);
  mailRoutes(routes, longPoll);
  peopleRoutes(routes);
  catalogueRoutes(routes);
  shopRoutes(routes);
  pictureRoutes(routes);
}
