/*
 * Checks which frame addresses `findVideo` turns into a video, and that it refuses lookalikes of
 * the known players.
 */
import { findVideo } from './embedded-video';

// Each pair holds the address of a frame and the video page expected for it.
it.each([
  ['//www.youtube.com/embed/xY-4_z?rel=0&autoplay=0', 'https://www.youtube.com/watch?v=xY-4_z'],
  ['https://www.youtube-nocookie.com/embed/xY-4_z', 'https://www.youtube.com/watch?v=xY-4_z'],
  ['//player.vimeo.com/video/76979871', 'https://vimeo.com/76979871'],
  ['//www.dailymotion.com/embed/video/x7tgad0', 'https://www.dailymotion.com/video/x7tgad0'],
  ['//player.youku.com/embed/XMTI3NA==', 'https://v.youku.com/v_show/id_XMTI3NA==.html'],
])('shows the video of %s', (address, page) => {
  // The player keeps its query, and an address that starts with `//` gets `https:`.
  expect(findVideo(address)).toEqual({ player: address.replace(/^\/\//, 'https://'), page });
});

// The known host must come first and be followed directly by the player's path and one id.
it.each([
  '//elsewhere.example/embed/1',
  '//www.youtube.com.elsewhere.example/embed/1',
  '//www.youtube.com@elsewhere.example/embed/1',
  '//elsewhere.example/www.youtube.com/embed/1',
  '//elsewhere.example\\www.youtube.com/embed/1',
  '//www.youtube.com/redirect?q=//elsewhere.example',
  '//www.youtube.com/embed/../redirect?q=//elsewhere.example',
  'http://www.youtube.com/embed/1',
  'javascript://www.youtube.com/embed/1',
  '/embed/1',
  '',
])('shows no frame for "%s"', (address) => expect(findVideo(address)).toBeUndefined());
