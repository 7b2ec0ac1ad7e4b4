import { bootstrapApplication } from '@angular/platform-browser';
import { setAssetPath as setKitAssetPath } from '@ionic/core/components';
import { setAssetPath } from 'ionicons/components';
import { AppComponent } from './app/shell/app-component';
import { appConfig } from './app/shell/app-config';

// Icons are found by their names in the folder "svg".
setAssetPath(document.baseURI);
setKitAssetPath(document.baseURI);

bootstrapApplication(AppComponent, appConfig).catch((error) => console.error(error));
