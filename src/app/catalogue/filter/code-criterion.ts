import { AppListQuery } from '../services/catalogue-query';
import { ChoiceCriterion } from './choice-criterion';

interface CodeOption {
  id: string;
  name: string;
}

/** One of a few codes that the server knows. */
export class CodeCriterion extends ChoiceCriterion<CodeOption> {
  readonly entries: () => readonly CodeOption[];

  constructor(
    readonly caption: string,
    readonly icon: string,
    /** By each of them the server takes the chosen code. */
    private readonly keys: readonly string[],
    codes: readonly string[],
    /** What the keys of their names begin with. */
    names = 'PELARIN_PRODUCT_TXN_',
  ) {
    super();
    const options = codes.map((id) => this.named({ id }, `${names}${id}`));
    this.entries = () => options;
  }

  override query(): AppListQuery {
    const [option] = this.chosen();
    return option ? Object.fromEntries(this.keys.map((key) => [key, option.id])) : {};
  }
}
