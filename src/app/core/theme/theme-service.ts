/*
 * Holds the current theme in a signal and brings the stored flag, the body's class and the phone's
 * status bar into line with it. Every change passes through `setAppTheme()`, so these can't drift
 * apart.
 */
import { inject, Injectable, signal } from '@angular/core';
import { environment } from '../../../environments/environment';
import { isPhone } from '../device/app';
import { colourStatusBar } from '../device/status-bar';
import { LocalConfigService } from '../settings/local-config-service';

const storedFlag = 'app-theme-darkmode';

/** Switches between the light and the dark theme and remembers the choice. */
@Injectable({ providedIn: 'root' })
export class ThemeService {
  private readonly localConfig = inject(LocalConfigService);
  readonly darkMode = signal(false);

  initTheme(): boolean {
    this.setAppTheme(this.getAppTheme());
    return this.darkMode();
  }

  /**
   * Replaces the stored choice too, so the next `initTheme()` also gives light.
   */
  initThemeLight(): boolean {
    this.setAppTheme(false);
    return this.darkMode();
  }

  toggleAppTheme(): void {
    this.setAppTheme(!this.darkMode());
  }

  /**
   * Reads the stored choice, not the signal; false when nothing is stored.
   */
  getAppTheme(): boolean {
    return this.localConfig.getFlag(storedFlag);
  }

  setAppTheme(dark: boolean): void {
    this.darkMode.set(dark);
    this.localConfig.setFlag(storedFlag, dark);
    // On a phone, settings are stored where index.html can't read them.
    if (isPhone()) localStorage.setItem(storedFlag, dark ? '1' : '0');
    document.body.classList.toggle('dark', dark);
    void colourStatusBar(dark ? environment.darkThemeColor : environment.lightThemeColor);
  }
}
