/*
 * Checks the addresses that `PictureService` builds for pictures on the server, and how it takes
 * data URLs apart. No test takes a photo or renews a picture, so no address ends in "?unique=".
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { environment } from '../../../environments/environment';
import { PictureService } from './picture-service';

describe('PictureService', () => {
  let pictures: PictureService;
  const server = environment.defaultServer;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    pictures = TestBed.inject(PictureService);
  });

  // Expects sizes unchanged, which holds only while the test browser has a `devicePixelRatio` of
  // at most 1.
  it('builds the addresses of pictures on the server', () => {
    const image = `${server}/web/image/res.partner/7`;
    expect(pictures.getImageURL(7, 'res.partner')).toBe(`${image}/image`);
    expect(pictures.getImageURL(7, 'res.partner', 'image_small', 48, 48)).toBe(`${image}/image_small/48x48`);
    expect(pictures.getImageURL(7, 'res.partner', 'image', 0, 400)).toBe(`${image}/image/0x400`);

    const cover = '/web/image/travel.agency/3/cover_image';
    expect(pictures.repairCoverImageUrl(`URL(${cover})`)).toBe(server + cover);
    expect(pictures.repairCoverImageUrl('')).toBe(false);
  });

  // Sizes grow by 1.5: 84 becomes 126, and 205 becomes 307.5, rounded to 308. `image_medium` is
  // requested without a size.
  it.each([
    ['image', 84, 84, 'image/126x126'],
    // The server only knows whole numbers.
    ['image', 0, 205, 'image/0x308'],
    ['image_small', 64, 64, 'image_medium'],
    ['image_medium', 0, 150, 'image_medium'],
  ])('requests more pixels on a phone: %s at %sx%s becomes %s', (field, width, height, end) => {
    vi.stubGlobal('devicePixelRatio', 3);
    const image = pictures.getImageURL(7, 'res.partner', field, width, height);
    // Comes before the check, so that a failure doesn't leave the ratio to later tests.
    vi.unstubAllGlobals();
    expect(image).toBe(`${server}/web/image/res.partner/7/${end}`);
  });

  it.each(['@evil.example/1', '//evil.example/1', '\\\\evil.example/1', 'https://evil.example/1', '.evil.example/1'])(
    'looks for %s on the server only',
    (path) => expect(new URL(pictures.getPathURL(path)).origin).toBe(new URL(server).origin),
  );

  // The mark counts only after the first character, so the last text stays whole.
  it('extracts the base64 bytes of a data URL', () => {
    const texts = ['data:image/png;base64,iVBOR', 'iVBOR', 'base64,iVBOR'];
    expect(texts.map((text) => pictures.subStringBase64(text))).toEqual(['iVBOR', 'iVBOR', 'base64,iVBOR']);
  });
});
