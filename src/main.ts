import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/shell/app-component';
import { appConfig } from './app/shell/app-config';
import './app/shared/first-icons';
// Nearly every start leads to the home page: it comes with the app.
import './app/home/home-page';
import './app/shell/tabs-page';

bootstrapApplication(AppComponent, appConfig).catch((error) => console.error(error));
