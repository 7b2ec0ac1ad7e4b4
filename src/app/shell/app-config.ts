import { LocationStrategy } from '@angular/common';
import { ApplicationConfig, inject, provideAppInitializer, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideRouter, RouteReuseStrategy, withDisabledInitialNavigation } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { setAssetPath as setIonicAssetPath } from '@ionic/core/components';
import { provideTranslateLoader, provideTranslateService, TranslateService } from '@ngx-translate/core';
import { setAssetPath } from 'ionicons/components';
import { firstValueFrom } from 'rxjs';
import { isIphone } from '../core/device/app';
import { AppTranslations } from '../core/language/translations';
import { OneEntryLocation } from '../core/navigation/one-entry-location';
import { PageNavController } from '../core/navigation/page-nav-controller';
import { PageReuseStrategy } from '../core/navigation/page-reuse-strategy';
import { LocalConfigService } from '../core/settings/local-config-service';
import { ThemeService } from '../core/theme/theme-service';
import { routes } from './app-routes';

// Icon files are loaded by name from the folder "svg" below this path.
setAssetPath(document.baseURI);
setIonicAssetPath(document.baseURI);

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideRouter(
      routes,
      // `AppComponent` opens the first page.
      withDisabledInitialNavigation(),
    ),
    { provide: LocationStrategy, useClass: OneEntryLocation },
    { provide: RouteReuseStrategy, useClass: PageReuseStrategy },
    // `useSetInputAPI` passes `componentProps` to dialogs and popovers as inputs.
    provideIonicAngular({
      useSetInputAPI: true,
      hardwareBackButton: true,
      // An iPhone's page becomes lower by itself. Elsewhere, fields would hide their text while the keyboard opens.
      scrollPadding: !isIphone(),
    }),
    { provide: NavController, useExisting: PageNavController },
    provideTranslateService({ loader: provideTranslateLoader(AppTranslations) }),
    provideAppInitializer(startWithSettings),
  ],
};

/** Loads settings, language and theme before the first page is rendered. */
async function startWithSettings(): Promise<void> {
  const localConfig = inject(LocalConfigService);
  const theme = inject(ThemeService);
  const translate = inject(TranslateService);
  await localConfig.load();
  localConfig.setLang(localConfig.getLang());
  theme.initTheme();
  await firstValueFrom(translate.use(localConfig.getLang()));
}
