/*
 * Joins the model definitions of each subject into one exported list.
 */
import { ModelDefinition } from '../orm/types';
import { accountingModels } from './accounting';
import { catalogueModels } from './catalogue';
import { channelModels } from './channels';
import { composer } from './composer';
import { crmModels } from './crm';
import { eventModels } from './events';
import { invoiceModels } from './invoices';
import { journalModels } from './journals';
import { mailModels } from './mail';
import { meetingModels } from './meetings';
import { orderModels } from './orders';
import { paymentModels } from './payments';
import { peopleModels } from './people';
import { purchaseModels } from './purchases';
import { reservationModels } from './reservations';
import { wallModels } from './wall';

/**
 * A group of models is part of the list only when it is spread here; importing it isn't enough.
 * The groups are arrays and need the spread, while composer is a single definition and goes in as
 * it is.
 */
export const definitions: ModelDefinition[] = [
  ...peopleModels,
  ...mailModels,
  ...channelModels,
  ...catalogueModels,
  ...crmModels,
  ...orderModels,
  ...journalModels,
  ...invoiceModels,
  ...paymentModels,
  ...purchaseModels,
  ...reservationModels,
  ...accountingModels,
  ...eventModels,
  ...meetingModels,
  ...wallModels,
  composer,
];
