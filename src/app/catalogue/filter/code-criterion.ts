import { AppListQuery } from '../services/catalogue-query';
import { ChoiceCriterion } from './choice-criterion';

interface CodeOption {
  id: string;
  name: string;
}

/** A choice among fixed codes of the server. */
export class CodeCriterion extends ChoiceCriterion<CodeOption> {
  readonly entries: () => readonly CodeOption[];

  constructor(
    readonly caption: string,
    readonly icon: string,
    /** The query parameters that get the chosen code. */
    private readonly keys: readonly string[],
    codes: readonly string[],
    /** A code's translation key is this prefix and the code. */
    labelPrefix = 'PELARIN_PRODUCT_TXN_',
  ) {
    super();
    const options = codes.map((id) => this.named({ id }, `${labelPrefix}${id}`));
    this.entries = () => options;
  }

  override query(): AppListQuery {
    const [option] = this.chosen();
    return option ? Object.fromEntries(this.keys.map((key) => [key, option.id])) : {};
  }
}
