import { Directive, effect, ElementRef, inject } from '@angular/core';
// eslint-disable-next-line @typescript-eslint/no-restricted-imports
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { TranslateService } from '@ngx-translate/core';

/** Names the field and its clear button for screen readers: the kit does so in English only, and has no option for it. */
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

/** To be imported in place of the kit's search bar alone. */
export const SearchBar = [IonSearchbar, SearchBarLabels] as const;
