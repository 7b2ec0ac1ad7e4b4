import { signal } from '@angular/core';
import { FilterCriterion } from './filter-criterion';

/** A part of the name, typed by the user. */
export class NameCriterion extends FilterCriterion {
  readonly caption = 'CRM_EDIT_LABEL_NAME_PH';
  readonly text = signal('');

  override names(): readonly string[] {
    return this.text() ? [this.text()] : [];
  }

  override clear(): void {
    this.text.set('');
  }
}
