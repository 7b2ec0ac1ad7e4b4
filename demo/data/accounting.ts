import { ModelDefinition } from '../orm/types';

export const accountingModels: ModelDefinition[] = [];
