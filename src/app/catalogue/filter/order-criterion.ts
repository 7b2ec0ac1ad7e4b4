import { ChoiceCriterion } from './choice-criterion';

/** A way to order a list. */
export interface OrderByOption {
  value: number;
  name: string;
  /** The server's sorting expression. */
  orderby: string;
}

/** The order of a list. Further chosen orders apply to records that are equal in the first one. */
export class OrderCriterion extends ChoiceCriterion<OrderByOption> {
  readonly caption = 'COMUN_ORDER';
  readonly icon = 'swap-vertical-outline';
  override readonly keyField = 'value';
  override readonly multiple = true;
  override readonly searchable = false;
  protected override readonly emptyLabel = 'COMUN_GROUPSBY_NONE';

  readonly entries: () => readonly OrderByOption[];

  constructor() {
    super();
    const orders = [
      this.named({ value: 1, orderby: 'name' }, 'CRM_ORDERBY_LABEL_NAMEAZ'),
      this.named({ value: 2, orderby: 'name DESC' }, 'CRM_ORDERBY_LABEL_NAMEZA'),
      this.named({ value: 3, orderby: 'likes DESC,dislikes' }, 'LAWFIRMS_ORDERBY_LABEL_MORELIKED'),
      this.named({ value: 4, orderby: 'likes,dislikes DESC' }, 'LAWFIRMS_ORDERBY_LABEL_LESSLIKED'),
      this.named({ value: 5, orderby: 'views DESC' }, 'LAWFIRMS_ORDERBY_LABEL_MORESEEN'),
      this.named({ value: 6, orderby: 'views' }, 'LAWFIRMS_ORDERBY_LABEL_LESSSEEN'),
    ];
    this.entries = () => orders;
  }

  /** A new order removes the opposite one, which has the same first field. */
  override pick(orders: readonly OrderByOption[]): void {
    const fields = orders.map(({ orderby }) => /\w+/.exec(orderby)![0]);
    super.pick(orders.filter((_, index) => fields.lastIndexOf(fields[index]) === index));
  }
}
