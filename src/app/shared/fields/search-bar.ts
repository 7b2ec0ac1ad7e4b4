import { Directive, effect, ElementRef, inject } from '@angular/core';
// eslint-disable-next-line @typescript-eslint/no-restricted-imports
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { TranslateService } from '@ngx-translate/core';

/** Translates the labels for screen readers of the field and its clear button. Ionic has them only in English. */
@Directive({ selector: 'ion-searchbar' })
export class SearchBarLabels {
  constructor() {
    const translate = inject(TranslateService);
    const bar = inject<ElementRef<HTMLIonSearchbarElement>>(ElementRef).nativeElement;
    effect(async () => {
      translate.currentLang();
      const field = await bar.getInputElement();
      field.ariaLabel = translate.instant('COMUN_SEARCH');
      bar.querySelector('.searchbar-clear-button')!.ariaLabel = translate.instant('COMUN_CLEAN');
    });
  }
}

/** Import this instead of `IonSearchbar`. */
export const SearchBar = [IonSearchbar, SearchBarLabels] as const;
