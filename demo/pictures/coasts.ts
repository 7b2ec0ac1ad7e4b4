/*
 * Composes seaside pictures on the same canvas of 720 by 360, and offers `sailboat` and `reef` for
 * use elsewhere. Scenes above the surface begin with the sky, then add distant land, water and the
 * foreground, since later parts cover earlier ones. The heights given to sky, island and water
 * differ by at most two, which forms the horizon. Small helpers draw around a local origin and
 * take their own random choices on each call, so the order of the calls decides which values they
 * get.
 */
import { haze, hills, mountain, palm, ridge, sky, water } from './nature';
import { mix, Motif, Scene } from './scene';
import { box, disc, gradient, group, line, path, repeat, svg } from './svg';

/** A strip of land on the horizon. */
const island = ({ paint, random }: Scene, y: number): string =>
  path(paint('#3f7f78', 0.4), svg`M${random.between(60, 330)} ${y}q60-38 110-24t90 6t120 18z`);

/**
 * `x` and `y` mark the middle of the deck, and everything scales around it, including the wake.
 * With `y` 284 and `size` 1.75 the sail reaches up to 284 - 161 = 123 and the hull down to 315.5.
 */
export const sailboat = ({ paint, random }: Scene, x: number, y: number, size: number): string =>
  group(
    svg`translate(${x} ${y}) scale(${size})`,
    path(paint('#ffffff'), 'M-3-6V-92Q-48-44-46-6z'),
    path(paint(random.pick(['#e8604c', '#f2b544', '#2f8f9d', '#ffffff'])), 'M4-6V-84Q40-40 38-6z'),
    path(paint('#7a4630'), 'M-50 0H48L34 18H-36z'),
    line('#fff', 3, 'M-70 20h40m12 5h60', 'opacity=".6"'),
  );

/** Wet sand. */
const shore = ({ paint }: Scene): string =>
  line('#fff', 9, 'M-10 292Q180 252 400 286T730 264', 'opacity=".75"') +
  path(paint('#d9b27c'), 'M0 296Q180 258 400 292T720 270V360H0z') +
  path(paint('#f3dcae'), 'M0 312Q190 274 400 308T720 290V360H0z');

/**
 * The foot of the pole stands at `x`, `y`, and the seat beside it tilts with the same group. The
 * canopy follows the pole to cover its top, and the white panel follows the canopy.
 */
const parasol = ({ paint, random }: Scene, x: number, y: number): string => {
  // One choice for the canopy and the strip on the seat, so they match.
  const colour = paint(random.pick(['#e4574f', '#f0a531', '#2a93a6', '#d9568a']));
  return group(
    svg`translate(${x} ${y}) rotate(-9)`,
    line(paint('#7d5a3f'), 4, 'M0 0v-74'),
    path(colour, 'M-56-64Q-44-104 0-106Q44-104 56-64z'),
    path(paint('#ffffff'), 'M-22-64Q-20-96 0-106Q20-96 22-64z'),
    path(paint('#fff7e8'), 'M16 2l62-18l5 7l-62 18zM74-14l24-22l7 5l-22 24z'),
    path(colour, 'M30-2l38-11l4 6l-38 11z'),
  );
};

/**
 * The boat is optional, and the empty string in its place adds nothing to the joined markup. The
 * water comes after the island and hides its base, one unit below the waterline. Parasol and palms
 * come after the sand they stand on.
 */
export const beach: Motif = (scene) =>
  [
    sky(scene, 205),
    island(scene, 206),
    water(scene, 205),
    scene.random.chance() ? sailboat(scene, scene.random.between(390, 440), 228, 0.45) : '',
    shore(scene),
    parasol(scene, 300, 326),
    palm(scene, 560, 336, 210, -92),
    palm(scene, 622, 344, 165, -20),
  ].join('');

export const lighthouse: Motif = (scene) => {
  const { paint, dark, random } = scene;
  // One red is listed twice, so it holds two of the three entries and turns up more often than the
  // blue.
  const stripe = paint(random.pick(['#d8493f', '#d8493f', '#256b93']));
  // The stripes follow the taper of the tower: at y 244 its left edge is near 350, at 208 near
  // 353, so a new outline needs new stripes. The lantern shows `scene.glass` in the dark. The
  // beams start from it at 382, 74 and appear only in the dark or with the sun below 0.2.
  return [
    sky(scene, 220),
    island(scene, 221),
    water(scene, 220, '#17698f', '#5eb3cc'),
    path(paint('#6f6a63'), 'M250 360Q262 300 320 284L420 270Q560 262 720 232V360z'),
    path(paint('#6aa15c'), 'M300 292Q330 272 420 262Q560 254 720 218V246Q560 272 430 280Q350 286 300 292'),
    path(paint('#57534f'), 'M250 360L300 306L336 332L390 290L450 336L530 292L600 334L720 268V360z', 'opacity=".6"'),
    line('#fff', 6, 'M196 340q18-10 34 0t34-4', 'opacity=".7"'),
    path(paint('#f4ede0'), 'M446 266v-38h70v32z'),
    path(paint('#c2553f'), 'M436 230l18-24h56l16 24z'),
    path(paint('#4d6a80'), 'M462 238h12v14h-12zm26 0h12v13h-12z'),
    path(paint('#fffaf0'), 'M348 272l12-172h44l12 172z'),
    path(stripe, 'M350 244l3-36h58l3 36zm5-68l2-36h50l2 36z'),
    path(mix(scene.tint, '#1f3763', 0.7), 'M388 100h16l12 172h-28z', 'opacity=".18"'),
    path(paint('#33475b'), 'M350 92h64v9h-64zM360 60q22-26 44 0z'),
    box(dark ? scene.glass : paint('#bfe3ea'), 364, 60, 36, 32),
    dark || scene.sunHeight < 0.2 ? path('#fff3bf', 'M382 74L0 20V120zM382 74L720 30V118z', 'opacity=".25"') : '',
  ].join('');
};

/**
 * Draws a stepped temple on a cliff above the sea. Its tiers are 156, 124 and 92 wide, centred on
 * x 430. The shaded side and the lines at 206 and 184 repeat these steps, so all three paths must
 * change together.
 */
export const ruins: Motif = (scene) => {
  const { paint } = scene;
  const stone = paint('#d8cbb0');
  const shade = paint('#9b8f7c');
  return [
    sky(scene, 215),
    water(scene, 214, '#12a3ae', '#63d3d0'),
    path(paint('#f4e3bd'), 'M60 360Q150 312 300 322L420 360z'),
    path(paint('#a89a83'), 'M250 330L276 250L330 226H720V360H280z'),
    path(paint('#857a69'), 'M250 330l40-26l18 30l34-50l26 40l40-34l30 46l60-44l40 40l60-30l60 20l62-20v58H280z'),
    path(paint('#4f9258'), 'M262 250Q330 214 420 222T720 204V240Q560 246 440 242T262 250'),
    palm(scene, 606, 226, 120, 18),
    palm(scene, 300, 240, 84, -22),
    path(stone, 'M352 228v-22h16v-22h16v-20h92v20h16v22h16v22z'),
    path(shade, 'M476 164v20h16v22h16v22h-36v-64z', 'opacity=".6"'),
    path(stone, 'M386 164v-38h84v38zM380 126v-10h96v10z'),
    path(paint('#4c4338'), 'M418 164v-26h20v26z'),
    line(shade, 3, 'M352 206h156M368 184h124M404 228v-60m48 60v-60', 'opacity=".7"'),
  ].join('');
};

/**
 * The small boat goes to 210 or 540, clear of the large hull, which spans 272 to 444.
 */
export const sailing: Motif = (scene) =>
  [
    sky(scene, 225),
    island(scene, 226),
    water(scene, 225, '#0f6f95', '#5bbfd0'),
    sailboat(scene, 360, 284, 1.75),
    sailboat(scene, scene.random.chance() ? 210 : 540, 238, 0.4),
  ].join('');

export const whales: Motif = (scene) => {
  const { paint } = scene;
  // The lighter path shares the right edge of the tail and must follow its changes. Foam comes
  // last to hide the straight cut at y 300, where the tail meets the water.
  return [
    sky(scene, 200),
    ridge(scene, paint('#55809a', 0.5), 202, 46),
    water(scene, 200, '#125d83', '#5aa9c4'),
    path(
      paint('#24435c'),
      'M344 300Q352 236 348 200Q330 168 262 150Q300 134 334 142Q354 148 362 168Q372 146 394 138Q432 128 466 142Q398 164 380 200Q376 244 396 300z',
    ),
    path(
      paint('#6d93a8'),
      'M358 300Q366 236 363 196Q370 176 440 146Q392 170 380 200Q376 244 396 300z',
      'opacity=".55"',
    ),
    line('#fff', 7, 'M290 304q34-14 60-4t50 0t52 4', 'opacity=".8"'),
    path('#fff', 'M316 300q6-26 18-34q-2 18 6 34zm78 0q10-22 22-26q-6 14-2 26z', 'opacity=".7"'),
    line('#fff', 4, 'M220 322h70m160 8h90m-220 14h80', 'opacity=".4"'),
  ].join('');
};

/**
 * The shape has its eye on the left, so a scale of 1.4 makes it face left and -1.4 mirrors it to
 * the right. Only the horizontal scale changes sign, which keeps the fish upright and in place.
 */
const fish = ({ paint, random }: Scene, x: number, y: number): string =>
  group(
    svg`translate(${x} ${y}) scale(${random.chance() ? 1.4 : -1.4} 1.4)`,
    path(paint(random.pick(['#ffb338', '#ff7a59', '#ffe07a', '#f2f7ff'])), 'M-18 0Q0-16 20 0L32-10V10L20 0Q0 16-18 0'),
    disc('#16324a', -8, -2, 2),
  );

/** Corals below the surface, with an optional drawing in front. */
export const reef = (scene: Scene, swimmer = ''): string => {
  const { random } = scene;
  // Each `m` returns to the trunk for the next branch. With random values of 70 and 40 the
  // branches start at y 330, 310 and 320, on a trunk from 280 to 350. The lowest values, 60 and
  // 30, still put the last one at 340; much smaller ones would detach it from the trunk.
  const coral = (x: number, colour: string): string =>
    line(
      colour,
      11,
      svg`M${x} 350v-${random.between(60, 90)}m0 50q-26-4-28-40m28 20q24-6 26-${random.between(30, 50)}m-26 50q-40 0-46-24`,
    );
  // The swimmer lies between the far hills and the fish, and an empty one adds nothing. Seven fish
  // stand 78 apart from x 130 to 598 at random depths. The near hills and the corals then cover
  // whatever swims low.
  return [
    gradient('sea', '#8be4e4', '#1ba3bd', '#0a4f7d'),
    box('url(#sea)', 0, 0, 720, 360),
    path('#fff', 'M250 0L130 360H250L310 0zM380 0L350 360H440L430 0zM500 0L590 360H660L550 0z', 'opacity=".12"'),
    hills(scene, '#1a6d8c', 290, 50),
    swimmer,
    repeat(7, (index) => fish(scene, 130 + index * 78, random.between(60, 250))),
    hills(scene, '#0d4a6b', 326, 34),
    coral(180, '#f0647c'),
    coral(300, '#ffa24d'),
    coral(440, '#c777d9'),
    coral(590, '#f0647c'),
    line('#fff', 2, 'M330 90a5 5 0 1 0 1 0m16-26a7 7 0 1 0 1 0m-4-34a4 4 0 1 0 1 0', 'opacity=".7"'),
  ].join('');
};

/** Hills, painted houses and ships below. */
export const bay: Motif = (scene) =>
  [
    sky(scene, 190),
    mountain(scene, scene.paint('#5d8a94', 0.4), 250, 200, 420, 90),
    mountain(scene, scene.paint('#4f7f83', 0.3), 520, 200, 380, 70),
    haze(scene, 130, 70),
    water(scene, 196, '#0f8aa3', '#66cbd1'),
    sailboat(scene, 330, 232, 0.6),
    sailboat(scene, 450, 262, 0.9),
    path(scene.paint('#2f7a53'), 'M0 230Q120 224 190 290T330 360H0zM720 250Q620 250 570 310T500 360H720z'),
    palm(scene, 150, 330, 150, 46),
    palm(scene, 620, 350, 140, -30),
  ].join('');
