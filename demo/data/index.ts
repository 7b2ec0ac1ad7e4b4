import { ModelDefinition } from '../orm/types';
import { catalogueModels } from './catalogue';
import { channelModel } from './channels';
import { composer } from './composer';
import { crmModels } from './crm';
import { eventModels } from './events';
import { mailModels } from './mail';
import { meetingModels } from './meetings';
import { orderModels } from './orders';
import { peopleModels } from './people';
import { wallModels } from './wall';

export const definitions: ModelDefinition[] = [
  ...peopleModels,
  ...mailModels,
  channelModel,
  ...catalogueModels,
  ...crmModels,
  ...orderModels,
  ...eventModels,
  ...meetingModels,
  ...wallModels,
  composer,
];
