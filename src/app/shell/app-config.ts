import { ApplicationConfig, inject, provideAppInitializer, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideRouter, RouteReuseStrategy } from '@angular/router';
import { IonicRouteStrategy, provideIonicAngular } from '@ionic/angular';
import { provideTranslateLoader, provideTranslateService, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { DeviceStorage } from '../core/device/storage';
import { AppTranslations } from '../core/language/translations';
import { LocalConfigService } from '../core/settings/local-config-service';
import { ThemeService } from '../core/theme/theme-service';
import { routes } from './app-routes';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideRouter(routes),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideIonicAngular(),
    provideTranslateService({ loader: provideTranslateLoader(AppTranslations) }),
    provideAppInitializer(startWithSettings),
  ],
};

/** Settings, language and theme are there before the first page is drawn. */
async function startWithSettings(): Promise<void> {
  const storage = inject(DeviceStorage);
  const localConfig = inject(LocalConfigService);
  const theme = inject(ThemeService);
  const translate = inject(TranslateService);
  await storage.load();
  localConfig.setLang(localConfig.getLang());
  theme.initTheme();
  await firstValueFrom(translate.use(localConfig.getLang()));
}
