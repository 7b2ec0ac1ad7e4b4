/*
 * Renders the Spanish terms from an HTML template, which can insert the environment's edition name
 * through brand.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { environment } from '../../environments/environment';

@Component({
  selector: 'app-terms-es',
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './terms-es.html',
  styleUrl: './terms.css',
})
export class TermsEs {
  protected readonly brand = environment.editionName;
}
