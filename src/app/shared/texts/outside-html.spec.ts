/*
 * Renders the component with a stubbed link service and server address, then reads the host
 * element that `show` returns: its text, its markup, the links left in it and what a click does.
 * The stub `openLink_Web` is shared by all tests, so `show` clears its calls first.
 */
import { TestBed } from '@angular/core/testing';
import { LinkService } from '../../core/device/link-service';
import { LocalConfigService } from '../../core/settings/local-config-service';
import { OutsideHtml } from './outside-html';

describe('OutsideHtml', () => {
  const openLink_Web = vi.fn();

  async function show(html: string, { server = 'http://office.example', follow = undefined as unknown } = {}) {
    openLink_Web.mockClear();
    // Angular warns on the console in development mode when its sanitizer removes something, as it
    // does in several cases.
    vi.spyOn(console, 'warn').mockReturnValue();
    TestBed.configureTestingModule({
      providers: [
        { provide: LinkService, useValue: { openLink_Web } },
        { provide: LocalConfigService, useValue: { getServer: () => server } },
      ],
    });
    const fixture = TestBed.createComponent(OutsideHtml);
    fixture.componentRef.setInput('html', html);
    fixture.componentRef.setInput('follow', follow);
    await fixture.whenStable();
    return fixture.nativeElement as HTMLElement;
  }

  it.each([
    ['Ana <ana@correo.example>\n  2 <3 & 4> 1\n<b', 'Ana <ana@correo.example>\n  2 <3 & 4> 1\n<b'],
    ['/web?a=1&copy=2', '/web?a=1&copy=2'],
    ['2 &lt; 3', '2 < 3'],
  ])('shows the plain text %j as it was typed', async (text, shown) => {
    const box = await show(text);
    expect(box.textContent).toBe(shown);
    expect(box.style.whiteSpace).toBe('pre-wrap');
  });

  // `//b.test/x` becomes https although the server has http. An invalid address, a bare # and a
  // blob each lose their href. The last two cases show which `&nbsp;` stay: those before a digit,
  // even with a tag between, and those with no text before them in the paragraph.
  it.each([
    ['<img src="/web/image/7" srcset="/2x 2x">', '<img src="http://office.example/web/image/7">'],
    ['<A HREF="//b.test/x">x</A>', '<a href="https://b.test/x">x</a>'],
    ['<img src="data:image/png;base64,AA">', '<img src="data:image/png;base64,AA">'],
    ['<p class="ion-page" id="x" style="position: fixed">Hi</p>', '<p>Hi</p>'],
    ['<p>a<video src="/x" poster="/y"></video><audio><source src="/z"></audio>b</p>', '<p>ab</p>'],
    ['<a href="http://[">a</a><a href="#">b</a><a href="blob:null/1">c</a>', '<a>a</a><a>b</a><a>c</a>'],
    ['<a href="mailto:ana@correo.example">a</a>', '<a href="mailto:ana@correo.example">a</a>'],
    ['<p>a<i style="DISPLAY: none">b</i><i hidden>c</i><img src="/x" style="width:1px"></p>', '<p>a</p>'],
    ['<b style="text-decoration:red line-through">$ 9</b>', '<b class="crossed-out">$ 9</b>'],
    ['<svg style="text-decoration: line-through"><text>a</text></svg><br>', 'a<br>'],
    ['<p>a&nbsp;b&nbsp;<i>c</i></p>', '<p>a b <i>c</i></p>'],
    ['<p>$&nbsp;9, $&nbsp;<b>8</b></p><p>\n&nbsp;</p>', '<p>$&nbsp;9, $&nbsp;<b>8</b></p><p>\n&nbsp;</p>'],
  ])('cleans %s', async (markup, shown) => {
    expect((await show(markup)).innerHTML).toBe(shown);
  });

  it.each(['https://office.example', 'https://www.office.example'])('follows links to %s', async (server) => {
    const addresses = ['/a', 'http://office.example', 'https://www.office.example', 'https://shop.office.example'];
    const markup = addresses.map((address) => `<a href="${address}">x</a>`).join('');
    const links = [...(await show(markup, { server, follow: vi.fn() })).querySelectorAll('a')];
    expect(links.map((link) => link.hasAttribute('href'))).toEqual([true, true, true, false]);
  });

  it('opens links outside the app', async () => {
    const box = await show('<a href="/web#id=3"><b>sale</b></a>');
    const click = new MouseEvent('click', { bubbles: true, cancelable: true });
    // The click lands on the `b` inside the link, so the handler must look upwards for the href.
    // Without `cancelable`, `defaultPrevented` would stay false.
    box.querySelector('b')!.dispatchEvent(click);
    expect(click.defaultPrevented).toBe(true);
    expect(openLink_Web).toHaveBeenCalledWith('http://office.example/web#id=3');
  });
});
