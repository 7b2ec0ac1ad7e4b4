import { createApplication } from '@angular/platform-browser';
import { OdooService } from '../../src/app/core/server/odoo-service';
import { CommunicationService } from '../../src/app/core/session/communication-service';
import { UserService } from '../../src/app/core/session/user-service';
import { LocalConfigService } from '../../src/app/core/settings/local-config-service';
import { appConfig } from '../../src/app/shell/app-config';

const services = {
  odoo: OdooService,
  users: UserService,
  communication: CommunicationService,
  localConfig: LocalConfigService,
};

export type Services = { [name in keyof typeof services]: InstanceType<(typeof services)[name]> };

/** The app without its pages: tests talk to the services as pages do, in a real browser. */
createApplication(appConfig).then(({ injector }) => {
  const instances = Object.entries(services).map(([name, type]) => [name, injector.get<unknown>(type)]);
  Object.assign(globalThis, { services: Object.fromEntries(instances) });
});
