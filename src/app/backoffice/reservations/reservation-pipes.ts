/*
 * Maps the codes that the server stores to the keys of translated texts. Each class supplies only
 * its `labels`, and the shared base class provides `transform`. Other classes also create these
 * pipes with `new`, to call `transform` in code or to hand the pipe to `stateBadge`.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { ServiceType } from '../../catalogue/services/catalogue-records';
import { StatusPipe } from '../common/view/status-pipes';

@Pipe({ name: 'serviceType' })
export class ServiceTypePipe extends StatusPipe implements PipeTransform {
  /**
   * `satisfies` makes the compiler demand a label for each `ServiceType` and still allows further
   * codes. A type added to the catalogue therefore doesn't compile until it has a label here.
   */
  protected readonly labels = new Map(
    Object.entries({
      activity: 'PELARIN_HOME_ACTIVITY_LABEL',
      assistance: 'PELARIN_HOME_ASSIST_LABEL',
      tour: 'PELARIN_DESTINY_LABEL_TOUR',
      rent_house: 'PELARIN_RENTHOUSE',
      transport: 'PELARIN_MENU17',
      lodging: 'PELARIN_HOME_LODGING_LABEL',
      complementary: 'CRM_COMPLEMENTARY',
      package: 'PELARIN_HOME_PACK2_LABEL',
      excursion: 'PELARIN_HOME_EXCURSION_LABEL',
      flight: 'PELARIN_FLIGHT',
      transfer: 'PELARIN_TRANSFER',
      destiny: 'PELARIN_PRODUCT_LABEL_DESTINY',
      place: 'PELARIN_DESTINY_LABEL_PLACES',
    } satisfies Record<ServiceType, string> & Record<string, string>),
  );
}

/** The meal plan of a room. */
@Pipe({ name: 'serviceRegimeFee' })
export class ServiceRegimeFeePipe extends StatusPipe implements PipeTransform {
  /**
   * An empty field arrives as `false`, which has no entry. The view page then shows '--'.
   */
  protected readonly labels = new Map([
    ['service_regime_cp', 'CRM_SERVICE_REGIME_STATUS_CP'],
    ['service_regime_ap', 'CRM_SERVICE_REGIME_STATUS_AP'],
    ['service_regime_map', 'CRM_SERVICE_REGIME_STATUS_MAP'],
  ]);
}

@Pipe({ name: 'eventRegistrationStatus' })
export class EventRegistrationStatusPipe extends StatusPipe implements PipeTransform {
  protected readonly labels = new Map([
    ['draft', 'CRM_EVENT_REGISTRATION_STATUS_DRAFT'],
    ['cancel', 'CRM_EVENT_REGISTRATION_STATUS_CANCEL'],
    ['open', 'CRM_EVENT_REGISTRATION_STATUS_OPEN'],
    ['done', 'CRM_EVENT_REGISTRATION_STATUS_DONE'],
  ]);
}
