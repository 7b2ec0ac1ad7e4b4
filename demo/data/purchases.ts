import { ModelDefinition } from '../orm/types';

export const purchaseModels: ModelDefinition[] = [];
