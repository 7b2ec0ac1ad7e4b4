import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/shell/app-component';
import { appConfig } from './app/shell/app-config';
import { environment } from './environments/environment';
import './app/shared/pictures/first-icons';
// Nearly every start leads to the home page: it comes with the app.
import './app/home/home-page';
import './app/shell/tabs-page';

document.title = environment.editionName;
bootstrapApplication(AppComponent, appConfig).catch((error) => console.error(error));
