import { ModelDefinition } from '../orm/types';

export const reservationModels: ModelDefinition[] = [];
