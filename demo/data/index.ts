import { ModelDefinition } from '../orm/types';
import { catalogueModels } from './catalogue';
import { mailModels } from './mail';
import { peopleModels } from './people';

export const definitions: ModelDefinition[] = [...peopleModels, ...mailModels, ...catalogueModels];
