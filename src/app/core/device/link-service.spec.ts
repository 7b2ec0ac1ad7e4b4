/*
 * Feeds contact fields as people write them through `LinkService` and compares the address that
 * reaches `window.open`. In a browser, web pages and system links such as "tel:" both end in that
 * call, so a single spy covers all operations. It is called before the first `await`, so the tests
 * needn't wait for anything.
 */
import { LinkService } from './link-service';

describe('LinkService', () => {
  const links = new LinkService();

  it.each([
    ['openLink_Web', 'vostrel.example/a?b=1', 'https://vostrel.example/a?b=1'],
    ['openLink_Web', 'http://vostrel.example', 'http://vostrel.example/'],
    ['openLink_Web', 'httpbin.example', 'https://httpbin.example/'],
    ['openLink_Web', ' Http://hotel.example/año nuevo', 'http://hotel.example/a%C3%B1o%20nuevo'],
    ['openLink_Web', 'javascript:alert(1)', 'https://javascript:alert(1)'],
    ['openLink_Mail', 'ana@vostrel.example', 'mailto:ana@vostrel.example'],
    ['openLink_Mail', '"Hotel Brisa, Cancún" <b&b@año.example>', 'mailto:b&b@a%C3%B1o.example'],
    ['openLink_Mail', "'a@x.example' <a@x.example>; b_1@y-z.example.", 'mailto:a@x.example,b_1@y-z.example'],
    ['openLink_Phone', '+53 7 833-1234', 'tel:+5378331234'],
    ['openLink_Phone', '93/215 30 47', 'tel:932153047'],
    ['openLink_Phone', '+49 2241/123456', 'tel:+492241123456'],
    ['openLink_Phone', 'Tel. + 34 912…345…678', 'tel:+34912345678'],
    ['openLink_Phone', '\u202a(+34) 912\u00a0345\u2011678\u202c', 'tel:+34912345678'],
    ['openLink_Phone', '+52 1 55 1234 5678 +52 1 55 8765 4321', 'tel:+5215512345678'],
    ['openLink_Phone', '55 1234 5678 / 55 8765 4321 ext. 3', 'tel:5512345678'],
    ['openLink_Phone', '(55) 1234–5678 ext. 3', 'tel:5512345678'],
    ['openLink_Phone', '(55) 1234 - 5678 (55) 8765 - 4321', 'tel:5512345678'],
    ['openLink_Phone', '912 345 678 - 600 111 222', 'tel:912345678'],
    ['openLink_Phone', '24 h: 600 111 222', 'tel:600111222'],
    ['openLink_Phone', '7-4321', 'tel:74321'],
    ['openLink_Phone', '*222', 'tel:*222'],
    ['openLink_Phone', 'Emergencias 112 (ext. 3)', 'tel:112'],
    ['openLink_Whatsapp', '+53 (7) 833-1234', 'https://api.whatsapp.com/send?phone=5378331234'],
    ['openLink_Whatsapp', '5378331234', 'https://api.whatsapp.com/send?phone=5378331234'],
    ['openLink_Whatsapp', '00 34 600 111 222; 912 345 678', 'https://api.whatsapp.com/send?phone=34600111222'],
  ] as const)('%s of "%s" opens %s, and nothing for an empty field', (operation, value, url) => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    links[operation](value);
    // Must add no call, or the list below would have two entries.
    links[operation](false);
    expect(open.mock.calls.map(([opened]) => opened)).toEqual([url]);
    open.mockRestore();
  });

  it.each([
    [' @hotel.brisa ', 'https://social.example/hotel.brisa'],
    ['Hotel Brisa', 'https://social.example/Hotel%20Brisa'],
    ['social.example/brisa', 'https://social.example/brisa'],
    ['www.brisa.example', 'https://www.brisa.example/'],
    ['brisa.COM', 'https://brisa.com/'],
  ])('"%s" in the field of a social network opens %s', (value, url) => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    links.openLink_SocialNetworkLink(value, 'https://social.example/');
    expect(open.mock.lastCall?.[0]).toBe(url);
    open.mockRestore();
  });
});
