import { computed, inject, signal } from '@angular/core';
import { LatestLoad, overtaken } from '../../core/async/latest-load';
import { OdooService } from '../../core/server/odoo-service';
import { isAnswered, isRolledBack, unlessRefused } from '../../core/server/server-error';
import { ChatChanges } from '../../core/session/bus-listener';
import { CommunicationService } from '../../core/session/communication-service';
import { UserService } from '../../core/session/user-service';
import { ListedChannel } from './channel-row';

type Slots = Record<string, ListedChannel[] | false | undefined>;

/** How many last messages are loaded apart from all others, so that the first rows are complete sooner. */
const firstPreviews = 50;

const timeOf = ({ last_message }: ListedChannel) =>
  (last_message && Date.parse(`${last_message.date}`.replace(' ', 'T'))) || 0;

/** Whether Odoo itself has sent the error: an error page says nothing about the conversations. */
const isRefused = (error: unknown) => isAnswered(error) && isRolledBack(error);

/** The current user's conversations with people and in channels. Keeps them up to date while a page shows them. */
export class ChannelList {
  private readonly odoo = inject(OdooService);
  private readonly users = inject(UserService);
  private readonly communication = inject(CommunicationService);

  readonly channels = signal<readonly ListedChannel[]>([]);
  /** False until the first list has loaded: there are only conversations with new messages until then. */
  readonly isComplete = signal(false);
  readonly hasFailed = signal(false);

  /** The time of the last message, by conversation id. */
  private readonly times = signal<ReadonlyMap<number, number>>(new Map());
  readonly messenger_datas = computed(() => {
    const chats = this.channels().filter(({ channel_type }) => channel_type === 'chat');
    const times = this.times();
    const sorted = chats.filter(({ id }) => times.has(id)).sort((a, b) => times.get(b.id)! - times.get(a.id)!);
    // A conversation whose last message could not be loaded keeps its place.
    return chats.map((chat) => (times.has(chat.id) ? sorted.shift()! : chat));
  });
  readonly groups_datas = computed(() => this.channels().filter((entry) => entry.channel_type !== 'chat'));

  private readonly loads = new LatestLoad();
  private readonly changeLoads = new LatestLoad();
  /** While another page covers the list, poll events load nothing: it reloads when its page is entered again. */
  isShown = false;
  /** Ids of the conversations without new messages since their preview was requested. */
  private readonly previewed = new Set<number>();
  /**
   * Conversations that have changed since the newest request for the list. True if a new message puts them on the list,
   * false if the user has read them, perhaps after removing them from the list.
   */
  private readonly changes = new Map<number, boolean>();

  constructor(
    /** The visible conversations. Their last messages load first. */
    private readonly getShown: () => readonly ListedChannel[],
  ) {}

  /** Call this when the page is entered, before the list loads. */
  show(): void {
    this.isShown = true;
    this.previewed.clear();
  }

  hide(): void {
    this.isShown = false;
    this.loads.drop();
    this.changeLoads.drop();
  }

  /** Loads what has changed according to a poll event. */
  update({ channels, seen }: ChatChanges): void {
    if (!channels) this.previewed.clear();
    channels?.forEach((id) => this.previewed.delete(id));
    seen?.forEach((id) => this.changes.set(id, this.changes.get(id) ?? false));
    channels?.forEach((id) => this.changes.set(id, true));
    const hasList = this.isComplete() || this.loads.isRunning();
    // The list is expensive. If it has failed, it must not load again while nothing changes.
    const needsList = !seen || (!hasList && this.changes.size);
    void (needsList ? this.loadMessenger() : this.loadChanges());
  }

  /** Shows the conversations at once, then loads the last messages that are missing or may have changed. */
  async loadMessenger(): Promise<void> {
    this.hasFailed.set(false);
    this.changes.clear();
    try {
      const info = await this.loads.run(() => this.users.getUserChatInfo());
      if (info === overtaken) return;
      const slots = Object(info.channel_slots) as Slots;
      const [chats, channels, groups] = ['direct_message', 'channel', 'private_group'].map(
        (name) => slots[`channel_${name}`] || [],
      );
      const before = new Map(this.channels().map((channel) => [channel.id, channel]));
      const entries = [...[...chats].reverse(), ...channels, ...groups.map((group) => ({ ...group, isPrivate: true }))];
      this.channels.set(entries.map((entry) => ({ ...entry, last_message: before.get(entry.id)?.last_message })));
      this.isComplete.set(true);
      // Rows that were requested before the list are older. The list in turn may be older than the latest changes.
      this.changeLoads.drop();
      if (this.changes.size) void this.loadChanges();
      const isOutdated = ({ id, last_message, message_unread_counter }: ListedChannel) =>
        last_message === undefined ||
        !this.previewed.has(id) ||
        // A notification may have got lost.
        message_unread_counter !== before.get(id)?.message_unread_counter;
      await this.loadLastMessages(isOutdated);
    } catch (error) {
      this.hasFailed.set(true);
      void this.communication.requestReload(error);
    }
  }

  /** Loads only the rows of the conversations that have changed. */
  private async loadChanges(): Promise<void> {
    if (!this.changes.size) return;
    const changes = new Map(this.changes);
    const request = () =>
      this.odoo.callList<ListedChannel & { public: string }>('mail.channel', 'channel_info', [[...changes.keys()]]);
    try {
      const answer = await this.changeLoads.run(() => unlessRefused(request()));
      if (answer === overtaken) return;
      // The server refuses all rows because of a single one, such as a group that the user has left on another phone.
      if (!answer || answer.length < changes.size) return await this.loadMessenger();
      // A list that is still on its way may be older.
      if (!this.loads.isRunning()) this.changes.clear();
      const loaded = new Map(answer.map((channel) => [channel.id, channel]));
      const rows = this.channels().map((row) => ({ ...row, ...loaded.get(row.id) }));
      const known = new Set(rows.map(({ id }) => id));
      const added = answer
        .filter(({ id, channel_type }) => !known.has(id) && changes.get(id) && /^(chat|channel)$/.test(channel_type))
        .map((row) => ({ ...row, isPrivate: row.channel_type !== 'chat' && row.public === 'private' }));
      added.forEach(({ id }) => this.previewed.delete(id));
      this.channels.set([...added, ...rows]);
      await this.loadLastMessages(({ id }) => !this.previewed.has(id));
    } catch (error) {
      void this.communication.requestReload(error);
    }
  }

  /** Loads the last messages of some rows, those of the first rows and of all others at the same time. */
  private async loadLastMessages(isOutdated: (row: ListedChannel) => boolean): Promise<void> {
    // The visible rows come first, those at the top before the others.
    const rows = [this.getShown(), this.messenger_datas(), this.groups_datas()].flat();
    const ids = [...new Set(rows.filter(isOutdated).map(({ id }) => id))];
    const parts = [ids.slice(0, firstPreviews), ids.slice(firstPreviews)].filter(({ length }) => length);
    await Promise.all(parts.map((part) => this.loadPreviews(part)));
    // Sorts the rows only now, or each loaded message could move a row that the user is about to tap.
    const known = this.channels().filter(({ last_message }) => last_message !== undefined);
    this.times.set(new Map(known.map((channel) => [channel.id, timeOf(channel)])));
  }

  /** Loads the last messages of conversations into their rows, unless these have newer ones already. */
  private async loadPreviews(ids: readonly number[]): Promise<void> {
    const request = () => this.fetchPreviews(ids);
    let changes: Map<number, Partial<ListedChannel>>;
    ids.forEach((id) => this.previewed.add(id));
    try {
      // After anything but a refusal, the request is repeated once, because it concerns many rows.
      const previews = await request().catch((error) => (isRefused(error) ? Promise.reject(error) : request()));
      // Conversations without messages have no preview.
      const messages = new Map(previews.map(({ id, last_message }) => [id, last_message]));
      changes = new Map(ids.map((id) => [id, { last_message: messages.get(id) || false }]));
    } catch (error) {
      if (ids.length > 1 && isRefused(error)) {
        if (!this.isShown) return;
        // The server refuses all of them because of a single one.
        const middle = ids.length >> 1;
        await this.loadPreviews(ids.slice(0, middle));
        return this.loadPreviews(ids.slice(middle));
      }
      ids.forEach((id) => this.previewed.delete(id));
      changes = new Map(ids.map((id) => [id, { hasFailed: true }]));
      // A reload would load all conversations, and the server would refuse this one again.
      if (!isRefused(error)) void this.communication.requestReload(error);
    }
    this.channels.update((channels) =>
      channels.map((channel) => {
        const change = changes.get(channel.id);
        const { last_message: shown } = channel;
        const isNewer = change?.last_message && shown && change.last_message.id! >= shown.id!;
        return change && (!shown || isNewer) ? { ...channel, ...change } : channel;
      }),
    );
  }

  private async fetchPreviews(ids: readonly number[], isRepeated = false): Promise<ListedChannel[]> {
    const previews = await this.odoo.callList<ListedChannel>('mail.channel', 'channel_fetch_preview', [ids]);
    const missing = ids.filter((id) => !previews.some((preview) => preview.id === id));
    if (isRepeated || !previews.length || !missing.length) return previews;
    // They have no messages, or share the last one with another conversation: Odoo then returns only one of the two.
    return [...previews, ...(await this.fetchPreviews(missing, true).catch(() => []))];
  }
}
