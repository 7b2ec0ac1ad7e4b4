import { LinkService } from './link-service';

describe('LinkService', () => {
  const links = new LinkService();

  it.each([
    ['openLink_Web', 'vostrel.example/a?b=1', 'https://vostrel.example/a?b=1'],
    ['openLink_Web', 'http://vostrel.example', 'http://vostrel.example'],
    ['openLink_Web', 'httpbin.example', 'https://httpbin.example'],
    ['openLink_Web', 'javascript:alert(1)', 'https://javascript:alert(1)'],
    ['openLink_Mail', 'ana@vostrel.example', 'mailto:ana@vostrel.example'],
    ['openLink_Phone', '+53 7 833-1234', 'tel:+537833-1234'],
    ['openLink_Whatsapp', '+53 (7) 833-1234', 'https://api.whatsapp.com/send?phone=5378331234'],
    ['openLink_Whatsapp', '5378331234', 'https://api.whatsapp.com/send?phone=5378331234'],
  ] as const)('%s of "%s" opens %s, and nothing for an empty field', (operation, value, url) => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    links[operation](value);
    links[operation](false);
    expect(open.mock.calls.map(([opened]) => opened)).toEqual([url]);
    open.mockRestore();
  });
});
