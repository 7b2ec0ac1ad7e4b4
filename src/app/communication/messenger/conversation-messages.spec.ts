/*
 * Checks how the list merges messages fetched from the server with those written on the phone.
 * Each test starts with ids 4 and 6 fetched and Ana as the own user, then writes, fetches and
 * confirms in different orders. The result is read through `shown` or by looking up a sent message
 * by its key.
 */
import { ChatMessage, ConversationMessages } from './conversation-messages';

describe('ConversationMessages', () => {
  const [ana, luis]: [number, string][] = [
    [9, 'Ana'],
    [12, 'Luis'],
  ];
  const message = (id: number, author_id: ChatMessage['author_id'], text = `${id}`): ChatMessage => {
    return { id, author_id, body: `<p>${text}</p>`, date: '2024-05-01 10:00:00' };
  };
  const write = (text: string) => messages.write({ body: text, date: '2024-05-01 10:00:00' });
  const send = (text: string) => {
    const key = write(text);
    messages.start(key);
    return key;
  };
  const shown = () => messages.all().map(({ body }) => String(body).replace(/<\/?p>/g, ''));
  let messages: ConversationMessages;

  beforeEach(() => {
    messages = new ConversationMessages(
      () => ana[0],
      () => undefined,
    );
    messages.replace([message(6, ana), message(4, luis)]);
  });

  it('shows each message once in the order of the server, whether it is fetched or confirmed first', () => {
    const first = send('a');
    // Message 8 is by Ana and above 6, the newest id when sending started, so it may be the
    // pending one and stays hidden.
    messages.add([message(8, ana, 'a'), message(7, luis)]);
    expect(shown()).toEqual(['4', '6', '7', 'a']);
    expect(messages.all().at(-1)?.status).toBe('pending');

    messages.confirm(first, 8);
    const second = send('b');
    messages.add([message(9, luis), message(7, luis), message(8, ana, 'a')]);
    messages.confirm(second, 10);
    expect(shown()).toEqual(['4', '6', '7', 'a', '9', 'b']);
    expect(messages.newest).toBe(9);
  });

  it('finds a sent message whose response was lost, even after another one with the same text', () => {
    messages.add([message(7, ana, 'x &lt; y')]);
    // Only the first is started. The second gets its lower bound from `start` once 8 is confirmed,
    // so 8 can't match it.
    const [first, second] = [send('x &lt; y'), write('x &lt; y')];
    expect(messages.findArrived(first)).toBeUndefined();
    messages.add([message(8, ana, 'x &lt; y')]);
    expect(messages.findArrived(first)).toBe(8);
    messages.confirm(first, 8);
    messages.start(second);
    expect(messages.findArrived(second)).toBeUndefined();
    messages.add([message(9, ana, 'x &lt; y')]);
    expect(messages.findArrived(second)).toBe(9);
  });

  it('recognises a sent message although the server stores some encoded characters decoded', () => {
    // `%25` isn't among the decoded characters, so `%2520` stays the same on both sides.
    const sent = send('https://vostrel.example/a%20b%5B1%5D?c=%24%7B%7C%7D%2520 %20');
    messages.add([message(7, ana, 'https://vostrel.example/a b[1]?c=${|}%2520  ')]);
    expect(messages.findArrived(sent)).toBe(7);
  });

  it('tells a message from an equal one that was confirmed before, but is fetched only later', () => {
    messages.confirm(send('ok'), 8);
    const second = send('ok');
    // This drops the confirmed 8 from the written messages. Only the bound of the second one, 8
    // instead of 6, still rules it out.
    messages.replace([message(8, ana, 'ok'), message(7, luis)]);
    expect(messages.findArrived(second)).toBeUndefined();
  });

  it('keeps sent messages that are missing in the newest response, and refused ones, at the end', () => {
    const sent = send('sent');
    messages.confirm(sent, 20);
    const refused = send('refused');
    messages.giveUp(refused);
    // Id 11 is above 6, so 4 and 6 go because of the possible gap; 20 is above 12 and stays.
    messages.replace([message(12, luis), message(11, ana)]);
    expect(shown()).toEqual(['11', '12', 'sent', 'refused']);
    messages.replace([message(20, ana, 'sent'), message(21, luis)]);
    expect(shown()).toEqual(['sent', '21', 'refused']);
  });
});
