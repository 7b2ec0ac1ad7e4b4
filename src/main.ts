import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/shell/app-component';
import { appConfig } from './app/shell/app-config';
import './app/shell/first-icons';

// Nearly every start leads to the home page: its files come while the app gets ready.
void import('./app/shell/tabs-page');
void import('./app/home/home-page');

bootstrapApplication(AppComponent, appConfig).catch((error) => console.error(error));
