import { anyOf } from '../../core/server/domains';
import { Domain } from '../../core/server/records';
import { CodeCriterion } from './code-criterion';

/** A choice among yes/no fields of the records, whose names are the codes. One of the chosen fields must be set. */
export class FlagCriterion extends CodeCriterion {
  override readonly multiple = true;

  constructor(caption: string, icon: string, codes: readonly string[]) {
    super(caption, icon, [], codes);
  }

  override domain(): Domain {
    // The server expects this text in place of `true`.
    return anyOf(this.chosen().map(({ id }) => [id, '=', 'True']));
  }
}
