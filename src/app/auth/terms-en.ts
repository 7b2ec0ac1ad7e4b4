/*
 * Renders the English terms from an HTML template, which can insert the environment's edition name
 * through brand.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { environment } from '../../environments/environment';

@Component({
  selector: 'app-terms-en',
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './terms-en.html',
  styleUrl: './terms.css',
})
export class TermsEn {
  protected readonly brand = environment.editionName;
}
