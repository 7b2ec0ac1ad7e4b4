import { ModelDefinition } from '../orm/types';

export const invoiceModels: ModelDefinition[] = [];
