export interface EmbeddedVideo {
  /** The address of the player, for a frame. */
  player: string;
  /** The address of the video's page. */
  page: string;
}

const youtube = (id: string) => `https://www.youtube.com/watch?v=${id}`;

/** For each player that the website's editor inserts, returns the address of a video's page. */
const players = new Map([
  ['www.youtube.com/embed/', youtube],
  ['www.youtube-nocookie.com/embed/', youtube],
  ['player.vimeo.com/video/', (id) => `https://vimeo.com/${id}`],
  ['www.dailymotion.com/embed/video/', (id) => `https://www.dailymotion.com/video/${id}`],
  ['player.youku.com/embed/', (id) => `https://v.youku.com/v_show/id_${id}.html`],
]);

/** The video of a frame. Undefined for any other page, which could use the app's plugins from its frame. */
export function findVideo(frameAddress: string): EmbeddedVideo | undefined {
  const [, player, id, query = ''] = /^(?:https:)?\/\/([\w./-]+\/)([\w=-]+)(\?.*)?$/.exec(frameAddress.trim()) ?? [];
  const getPage = players.get(player);
  return getPage && { player: `https://${player}${id}${query}`, page: getPage(id) };
}
