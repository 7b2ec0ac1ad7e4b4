import { ModelDefinition } from '../orm/types';

export const paymentModels: ModelDefinition[] = [];
