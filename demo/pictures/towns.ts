/*
 * Draws views of towns and coasts as strings of SVG shapes, listed from the background to the
 * foreground because later shapes cover earlier ones. The motifs take a scene and colour most
 * things with its paint, where a larger distance fades a colour towards the horizon. Rows of
 * houses and towers come from small inner functions that place one item or one row by numbers.
 * Sizes and colours are drawn from the scene's random numbers in the order of the code, so a
 * changed order gives other pictures for the same seed.
 */
import { mountain, palm, sky, tree, water } from './nature';
import { createScene, mix, Motif, Scene } from './scene';
import { box, disc, gradient, group, line, path, repeat, svg } from './svg';

/**
 * Houses step through this list by 3. With eight colours that reaches each one before any repeats;
 * a length divisible by 3 would leave most of them out.
 */
const walls = ['#f2b63f', '#e9745a', '#4fb0a8', '#f4e2c4', '#e58fa0', '#5c93c9', '#f08f45', '#9cc27a'];

const bunting = ({ paint }: Scene): string =>
  line(paint('#5a4a4a'), 1.5, 'M0 70Q180 132 360 76T720 84') +
  ['#e8504c', '#f4b93e', '#2f9d94', '#e06c9f']
    .map((colour, first) =>
      path(
        paint(colour),
        repeat(6, (index) => {
          // The 24 flags are spread evenly, the colours taking turns. The third flag of the second
          // colour is at 9.5 / 24 = 0.396, which gives x = 285.
          const at = (index * 4 + first + 0.5) / 24;
          // The cord consists of two curves of equal width, so the position is turned into a share
          // of its own half.
          const half = at < 0.5 ? at * 2 : at * 2 - 1;
          // A straight slope plus a bow that is zero at both ends, close to the cord's curve: it
          // hangs in the first half and arches in the second. For 0.396 the share is 0.79 and y =
          // 70 + 4.75 + 17.15, about 92.
          const y = at < 0.5 ? 70 + half * 6 + 104 * half * (1 - half) : 76 + half * 8 - 104 * half * (1 - half);
          return svg`M${at * 720} ${y}h22l-3 26l-8-6l-8 6z`;
        }),
      ),
    )
    .join('');

/** Painted fronts with balconies around a square, the church behind them. */
export const oldTown: Motif = (scene) => {
  const { paint, random } = scene;
  const first = Math.floor(random.between(0, walls.length));
  const front = (index: number): string => {
    // Seven fronts of 104 run from -4 to 724, so they cover the sheet's full width.
    const x = index * 104 - 4;
    // The table needs an entry for each front; a missing one would make the height NaN.
    const top = [150, 172, 138, 186, 146, 166, 152][index] + random.between(-8, 8);
    // Starting at 2, the steps give colours 2, 5, 0, 3, 6, 1 and 4, so no two fronts share one.
    const colour = paint(walls[(first + index * 3) % walls.length]);
    return [
      box(colour, x, top, 104, 320 - top),
      path(paint('#b4583c'), svg`M${x - 4} ${top}l8-14h96l8 14z`),
      path(paint('#fff6e6'), svg`M${x} ${top}h104v6h-104zM${x} 236h104v5h-104z`),
      svg`<use href="#bay" x="${x + 14}" y="${top + 20}"/><use href="#bay" x="${x + 60}" y="${top + 20}"/>`,
      path(paint(index % 2 ? '#7a4630' : '#2f6b68'), svg`M${x + 36} 320v-50q16-18 32 0v50z`),
    ].join('');
  };
  // The bay is defined once, in this scene's light, and each front places it twice by its id. The
  // church comes before the fronts and is slightly faded; the lowest front, in the middle, has its
  // top between 178 and 194 and so hides the church's lower edge at 200.
  return [
    sky(scene, 260),
    '<defs><g id="bay">',
    path(paint('#fff6e6'), 'M-4-4h38v48h-38z'),
    path(scene.glass, 'M1 1h28v40h-28z'),
    line(paint('#3b3f4a'), 2, 'M-6 44h42M-6 30h42M-4 30v14m8-14v14m8-14v14m8-14v14m8-14v14m8-14v14'),
    '</g></defs>',
    path(paint('#f3dfba', 0.1), 'M312 200V104h96v96z'),
    path(paint('#d99a5c', 0.1), 'M306 104h108l-6-10h-96zM326 94V64h68v30z'),
    path(paint('#c4583f', 0.05), 'M320 64Q326 32 360 28Q394 32 400 64z'),
    path(paint('#5b4a45'), 'M348 94V78q12-14 24 0v16zM346 140v-20q14-16 28 0v20z'),
    line(paint('#5b4a45'), 3, 'M360 28V14M354 19H366'),
    repeat(7, front),
    path(paint('#d8c3a0'), 'M0 318H720V360H0z'),
    line(
      paint('#a78f70'),
      2,
      'M0 332H720M60 318l-20 42m160-42l-12 42m172-42v42m172-42l12 42m128-42l20 42',
      'opacity=".5"',
    ),
    tree(scene, 214, 334, 66),
    tree(scene, 520, 334, 60),
  ].join('');
};

/**
 * The bunting goes on top and draws no random numbers, so the square is the same as oldTown would
 * give.
 */
export const fiesta: Motif = (scene) => oldTown(scene) + bunting(scene);

/** Walls above the sea, with a sentry box at the corner. */
export const fortress: Motif = (scene) => {
  const { paint } = scene;
  // Three tones of one stone: the wall's face, the parts in the light and the sides in shadow.
  const [stone, light, shade] = [paint('#cfae84'), paint('#e6cda6'), paint('#8f7358')];
  // Nine battlements, one every 46, reach 730 and so run off the right edge. The sentry box
  // follows the wall because it overlaps its corner, and a half-transparent shade over its right
  // part makes it look round.
  return [
    sky(scene, 225),
    water(scene, 224, '#137f9e', '#69c6d0'),
    path(paint('#5f9a6b'), 'M470 170Q560 130 720 138V220H470z'),
    palm(scene, 560, 176, 120, 16),
    palm(scene, 640, 180, 140, -18),
    path(stone, 'M330 172H720V360H270z'),
    path(shade, 'M330 172L270 360H190L296 172z'),
    path(light, repeat(9, (index) => svg`M${334 + index * 46} 174v-24h28v24z`) + 'M288 172H720v12H286z'),
    line(
      shade,
      2,
      'M324 214H720M312 250H720M300 288H720M288 324H720M380 184v30m70-30v30m90-30v30m-190 0v36m84-36v36m96-36v36m-220 0v38m90-38v38m100-38v38m-240 0v36m110-36v36m96-36v36',
      'opacity=".4"',
    ),
    path(light, 'M274 182V112H350V182L330 206H294z'),
    path(shade, 'M318 112H350V182L330 206H318z', 'opacity=".45"'),
    path(paint('#c4623f'), 'M264 114Q276 74 312 68Q348 74 360 114z'),
    disc(paint('#f0cf8a'), 312, 64, 6),
    path(paint('#4c3f3a'), 'M304 160V134q8-10 16 0v26z'),
    path(paint('#3b3f4a'), 'M452 168l-58-12v-14l62 2q14 12-4 24'),
    disc(paint('#6b4a33'), 452, 166, 11),
    path(paint('#6f665c'), 'M150 360q20-34 50-26q16-20 40 2q30-10 46 24z'),
    line('#fff', 6, 'M120 350q20-12 36-2t30-6', 'opacity=".7"'),
  ].join('');
};

/** Houses in all colours that climb from the harbour. */
export const hillside: Motif = (scene) => {
  const { paint, random } = scene;
  const street = (y: number, size: number, from: number): string => {
    // Enough houses to pass the right edge: from 400 with a size of 34 that is 330 / 34, rounded
    // up to 10. They are kept in a list because walls, roofs and windows must agree on the same
    // random heights.
    const houses = Array.from({ length: Math.ceil((730 - from) / size) }, (_, index) => {
      const height = size * random.between(0.8, 1.15);
      // y is the top of the wall. Each house stands 12% of its width higher than the one before,
      // so the street climbs to the right.
      return { x: from + index * size, y: y - index * size * 0.12 - height, height };
    });
    const first = Math.floor(random.between(0, walls.length));
    // Houses of the same colour share one path. The distance falls with size, from about 0.15 at
    // 34 to 0.01 at 64, so small streets look hazier; above 66 it would turn negative. Walls reach
    // 14 below the ground line. The windows are lines of no length, which the square ends turn
    // into squares.
    return [
      ...walls.map((_, index) =>
        path(
          paint(walls[(first + index * 3) % walls.length], 0.3 - size / 220),
          houses
            .filter((_, place) => place % walls.length === index)
            .map((house) => svg`M${house.x} ${house.y}h${size - 2}v${house.height + 14}h${2 - size}z`)
            .join(''),
        ),
      ),
      path(
        paint('#a9553b'),
        houses.map(({ x, y }) => svg`M${x - 3} ${y}l9-${size / 4}h${size - 14}l9 ${size / 4}z`).join(''),
      ),
      svg`<path stroke="${scene.glass}" stroke-width="${size / 5}" stroke-linecap="square" d="${houses.map(({ x, y }) => svg`M${x + size * 0.27} ${y + size * 0.34}h0m${size * 0.42} 0h0`)}"/>`,
    ].join('');
  };
  // The streets go from the top down, with larger houses each time, so that a nearer street covers
  // the feet of the one behind it.
  return [
    sky(scene, 215),
    water(scene, 212, '#1b7698', '#6fc0d2'),
    path(paint('#6f8f6a', 0.15), 'M200 250Q330 120 480 96T720 60V360H120z'),
    street(176, 34, 400),
    street(218, 42, 322),
    street(268, 52, 250),
    street(328, 64, 150),
    path(paint('#4f7d55'), 'M0 330Q140 300 260 334T520 346T720 330V360H0z'),
    path(paint('#c9473f'), 'M40 286h96l-14 20H56z'),
    path(paint('#f6efe2'), 'M62 286v-16h44v16zM70 270v-12h18v12z'),
  ].join('');
};

/** Towers and their lights on the water; they only shine after sunset. */
export const skyline: Motif = ({ random }) => {
  // Only the random numbers of the given scene are used: this one is always at dusk or night.
  const scene = createScene(random, ['dusk', 'night']);
  const { paint } = scene;
  const towers = (colour: string, low: number, high: number, lights: string): string => {
    // Filled while the shapes are made, so the markup for the lights must be put together after
    // that.
    let lit = '';
    const shape = repeat(15, (index) => {
      const x = index * 50 - random.between(4, 14);
      const width = random.between(40, 56);
      // 1 for the tower in the middle and 0.22 for the outermost, so the heights are multiplied by
      // 1.2 and about 0.66: the skyline peaks at the centre.
      const middle = 1 - Math.abs(index - 7) / 9;
      const top = 268 - random.between(low, high) * (0.5 + middle * 0.7);
      // A column of lights every 11, clear of both walls: a tower 50 wide gets four, at 9, 20, 31
      // and 42.
      for (let column = x + 9; column < x + width - 6; column += 11) lit += svg`M${column} ${top + 12}V262`;
      const spire = random.chance(0.3) ? svg`M${x + width / 2 - 1} ${top}v-24h2v24z` : '';
      return svg`M${x} 270V${top}h${width}V270z${spire}`;
    });
    // The dashes are windows 5 high in steps of 13. Gaps of 21 and 34 skip one and two steps, so
    // some windows stay dark.
    return (
      path(colour, shape) +
      svg`<path stroke="${lights}" stroke-width="4" stroke-dasharray="5 8 5 21 5 34 5 8" d="${lit}"/>`
    );
  };
  // The far row is taller and faded, so it shows above the darker near row. The dots along the
  // bank are lines of no length with round ends.
  return [
    sky(scene, 268),
    towers(paint('#7a86b8', 0.3), 110, 170, '#ffe2a0'),
    towers(paint('#3c4a7c'), 50, 120, '#ffc766'),
    gradient('bank', mix(scene.sky[2], '#26406f', 0.45), '#0d1a3f'),
    box('url(#bank)', 0, 268, 720, 92),
    svg`<path stroke="#ffd27d" stroke-width="5" stroke-dasharray="10 6 3 9" opacity=".5" d="${repeat(22, (index) => svg`M${index * 33 + random.between(0, 20)} 276v${random.between(20, 70)}`)}"/>`,
    path('#0c1534', 'M0 264H720v8H0z'),
    line(
      '#ffe9b5',
      5,
      repeat(19, (index) => svg`M${index * 40} 266h0`),
    ),
  ].join('');
};

/** The promenade by the sea. */
export const promenade: Motif = (scene) => {
  const { paint, random } = scene;
  // Drawn around its foot and then moved into place. Lit lamps use their colour unpainted, so the
  // evening tint doesn't dim them.
  const lamp = (x: number): string =>
    group(
      svg`translate(${x} 322)`,
      line(paint('#2f4858'), 4, 'M0 0V-100M-14-92H14'),
      disc(scene.dark ? '#ffe9a8' : paint('#fff8e4'), -14, -82, 8),
      disc(scene.dark ? '#ffe9a8' : paint('#fff8e4'), 14, -82, 8),
    );
  // Stands on y = 222 and grows upwards. The windows are one dashed line that leaves 7 of wall on
  // either side.
  const tower = (x: number, width: number, height: number): string =>
    box(paint(random.pick(['#f5e8d2', '#e9b7a0', '#cfe0de', '#f2cf8e']), 0.2), x, 222 - height, width, height) +
    svg`<path stroke="${paint('#6d93a8', 0.2)}" stroke-width="${width - 14}" stroke-dasharray="6 9" d="M${x + width / 2} ${230 - height}V216"/>`;
  return [
    sky(scene, 215),
    mountain(scene, paint('#6f9a94', 0.45), 560, 220, 420, 80),
    water(scene, 214, '#1793b0', '#6dd0d6'),
    repeat(6, (index) => tower(440 + index * 48, 42, random.between(34, 110))),
    path(paint('#5f9a6b'), 'M400 224q20-16 44-8t60-2t70 2t60-2t90 0v14z'),
    path(paint('#f3dcae'), 'M720 220H420Q560 236 500 270T180 324H720z'),
    line('#fff', 5, 'M420 220Q554 238 494 270T170 322', 'opacity=".8"'),
    path(paint('#e9dcc6'), 'M0 318H720V360H0z'),
    path(
      paint('#c98a62'),
      repeat(13, (index) => svg`M${index * 60} 338q15-12 30 0t30 0v10q-15 12-30 0t-30 0z`),
      'opacity=".7"',
    ),
    line(paint('#ffffff'), 5, 'M0 296H720M0 318H720'),
    svg`<path stroke="${paint('#ffffff')}" stroke-width="20" stroke-dasharray="5 25" d="M0 307H720"/>`,
    palm(scene, 580, 324, 190, -26),
    palm(scene, 150, 324, 160, 30),
    lamp(300),
    lamp(440),
  ].join('');
};
