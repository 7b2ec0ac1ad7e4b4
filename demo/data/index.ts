import { ModelDefinition } from '../orm/types';
import { catalogueModels } from './catalogue';
import { composer } from './composer';
import { crmModels } from './crm';
import { mailModels } from './mail';
import { meetingModels } from './meetings';
import { peopleModels } from './people';

export const definitions: ModelDefinition[] = [
  ...peopleModels,
  ...mailModels,
  ...catalogueModels,
  ...crmModels,
  ...meetingModels,
  composer,
];
