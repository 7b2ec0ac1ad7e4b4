/*
 * Offers six fixed orders, of which several may be chosen at once. ListQuickFilter passes the
 * chosen ones on to the page.
 */
import { ChoiceCriterion } from './choice-criterion';
import type { OrderByOption } from './list-quick-filter';

/** How the list is ordered: by the first order chosen, where that leaves a tie by the next. */
export class OrderCriterion extends ChoiceCriterion<OrderByOption> {
  readonly caption = 'COMUN_ORDER';
  readonly icon = 'swap-vertical-outline';
  override readonly keyField = 'value';
  override readonly multiple = true;
  override readonly searchable = false;
  protected override readonly nothing = 'COMUN_GROUPSBY_NONE';

  /**
   * The values serve as keys and must stay distinct. DESC applies only to the field right before
   * it: "dislikes, likes DESC" puts the fewest dislikes first and, among equals, the most likes.
   */
  private readonly orders: readonly OrderByOption[] = [
    this.named({ value: 1, orderby: 'name' }, 'CRM_ORDERBY_LABEL_NAMEAZ'),
    this.named({ value: 2, orderby: 'name DESC' }, 'CRM_ORDERBY_LABEL_NAMEZA'),
    this.named({ value: 3, orderby: 'dislikes, likes DESC' }, 'LAWFIRMS_ORDERBY_LABEL_MORELIKED'),
    this.named({ value: 4, orderby: 'likes,dislikes DESC' }, 'LAWFIRMS_ORDERBY_LABEL_LESSLIKED'),
    this.named({ value: 5, orderby: 'views DESC' }, 'LAWFIRMS_ORDERBY_LABEL_MORESEEN'),
    this.named({ value: 6, orderby: 'views' }, 'LAWFIRMS_ORDERBY_LABEL_LESSSEEN'),
  ];
  readonly entries = () => this.orders;
}
