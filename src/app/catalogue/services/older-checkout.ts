import { LocalConfigService } from '../../core/settings/local-config-service';

interface OlderCheckout {
  /** 0 once the order has left the cart and its note has been sent. */
  id: number;
  template?: number;
  note: string;
  /** Whether a payment was sent, and whether the order has left the cart since. */
  state: 'unpaid' | 'open' | 'gone';
}

/** What earlier versions of the app have stored of a user's last order: its payment and its note. */
export function readOlderCheckout(localConfig: LocalConfigService, uid = 0) {
  const { id, template, note, state } =
    localConfig.getObject<OlderCheckout>(`objectcheckout${uid}`) ?? readFirstVersion(localConfig, uid);
  return {
    sent: { id: state === 'unpaid' ? 0 : id, isOpen: state === 'open' },
    notes: {
      draft: { order: id, template, text: note },
      unsent: (state === 'gone' && id && note ? { [id]: note } : {}) as Record<number, string>,
    },
  };
}

/** The first versions kept one order and one note for all who used the phone. */
function readFirstVersion(localConfig: LocalConfigService, uid: number): OlderCheckout {
  const order = localConfig.getObject<{ id: number; uid?: number; isOpen: boolean }>('objectsentorder');
  if (order?.uid !== uid) return { id: 0, note: '', state: 'unpaid' };
  const note = localConfig.getObject<string>('objectordernote') ?? '';
  return { id: order.id, note, state: order.isOpen ? 'open' : 'unpaid' };
}
