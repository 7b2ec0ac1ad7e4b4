import { inject, Injectable } from '@angular/core';
import { filter } from 'rxjs';
import { timeSince } from '../../core/async/time-since';
import { OdooService } from '../../core/server/odoo-service';
import { isRefusal } from '../../core/server/server-error';
import { waitToRetry } from '../../core/server/wait-to-retry';
import { UserService } from '../../core/session/user-service';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { BookedLine, CartOrder, firstOf, OnepageDataService } from './onepage-data-service';

interface OrderNotes {
  /**
   * The note for the order in the checkout. It begins with `facts`, which the user can't change there. `sentFor` is the
   * order with which this text was sent last, `writtenAt` the time of its last change.
   */
  draft: { order: number; template?: number; facts?: string; text: string; sentFor?: number; writtenAt?: number };
  /** Notes that the server hasn't received yet, by order. */
  unsent: Record<number, string>;
}

/** In milliseconds. */
const week = 7 * 24 * 60 * 60 * 1000;

/** Stores the notes that users write for their orders until the server has received them. */
@Injectable({ providedIn: 'root' })
export class OrderNoteService {
  private readonly odoo = inject(OdooService);
  private readonly GetDataOnepage = inject(OnepageDataService);
  private readonly localConfig = inject(LocalConfigService);
  private readonly users = inject(UserService);

  /** Stored on the phone for each user. */
  private get notes(): OrderNotes {
    const stored = this.localConfig.getObject<OrderNotes>(keyOf(this.odoo.getContext().uid));
    return stored ?? { draft: { order: 0, text: '' }, unsent: {} };
  }

  private set notes(notes: OrderNotes) {
    this.localConfig.setObject(keyOf(this.odoo.getContext().uid), notes);
  }

  /** What the note for the order in the checkout begins with. */
  get facts(): string {
    return this.notes.draft.facts ?? '';
  }

  /**
   * Starts the note for the order in the checkout. Returns the text that the user wrote earlier for the same offer, or in
   * the last week for the same order. Without new `facts`, those of the same order and offer stay.
   */
  begin({ id: order, website_order_line }: CartOrder, facts?: string): string {
    const { product_tmpl_id }: Partial<BookedLine> = firstOf(website_order_line) ?? {};
    const template = product_tmpl_id ? product_tmpl_id[0] : undefined;
    const { draft, unsent } = this.notes;
    const isSameOffer = (draft.template ?? template) === template;
    const isSameOrder = draft.order === order;
    // The note of an earlier order, which may be paid, is only proposed for the same offer.
    const isOwn = isSameOrder && (draft.sentFor ?? order) === order;
    // The server may keep an unpaid order for months, until another trip.
    const isNew = timeSince(draft.writtenAt ?? 0) < week;
    const text = isSameOffer || (isOwn && isNew) ? draft.text : '';
    if (isSameOffer && isSameOrder) facts ??= draft.facts;
    this.notes = { draft: { ...draft, order, template, facts, text }, unsent };
    return text;
  }

  write(text: string): void {
    const { draft, unsent } = this.notes;
    // A note that is changed here is no longer that of an earlier order.
    const sentFor = draft.sentFor === draft.order ? draft.order : undefined;
    this.notes = { draft: { ...draft, text, sentFor, writtenAt: Date.now() }, unsent };
  }

  /** Deletes the note in the checkout, but not those that are still to be sent. */
  clear(): void {
    this.notes = { draft: { order: 0, text: '' }, unsent: this.notes.unsent };
  }

  /** Sends the note of an order that is paid, or may be. An empty note only replaces one that was sent before. */
  async send(order: number): Promise<void> {
    const { draft, unsent } = this.notes;
    const note = [draft.facts, draft.text].filter(Boolean).join('\n\n');
    if (draft.order !== order || (!note && draft.sentFor !== order)) return;
    this.notes = { draft: { ...draft, sentFor: order }, unsent: { ...unsent, [order]: note } };
    await this.deliver(order);
  }

  /** Call once: each later sign-in then sends the notes that could not be sent before. */
  sendAtSignIn(): void {
    this.users
      .getUserState()
      .pipe(filter(Boolean))
      .subscribe(() => {
        for (const order of Object.keys(this.notes.unsent).map(Number)) {
          // The server refuses the note of an order that no longer exists.
          this.deliver(order).catch((error) => isRefusal(error) && this.forget(order));
        }
      });
  }

  /** Sends the newest note of an order. Repeats it after a connection failure, unless the user has changed by then. */
  private async deliver(order_id: number, failures = 0): Promise<void> {
    const { uid } = this.odoo.getContext();
    const note = this.notes.unsent[order_id];
    if (note === undefined) return;
    try {
      await this.GetDataOnepage.setOnepageObservation({ note, order_id });
      if (this.notes.unsent[order_id] === note) this.forget(order_id);
    } catch (error) {
      if (isRefusal(error) || failures === 3) throw error;
      await waitToRetry(failures);
      if (this.users.isLogin() && this.odoo.getContext().uid === uid) await this.deliver(order_id, failures + 1);
    }
  }

  private forget(order: number): void {
    const { draft, unsent } = this.notes;
    delete unsent[order];
    this.notes = { draft, unsent };
  }
}

/** `LocalConfigService` encrypts what is stored under this key. */
const keyOf = (uid = 0) => `objectordernotes${uid}`;
