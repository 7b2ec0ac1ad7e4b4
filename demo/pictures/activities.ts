/*
 * Draws activities as SVG markup on a canvas 720 wide and 360 high. Most motifs list their parts
 * in an array and join it, so the order of the array is the order of painting: backdrop first,
 * then figures, then details that cover them. Figures are drawn around a local origin, which a
 * translating group puts in place. Choices come from `scene.random`, and a constant holds a choice
 * that several shapes share. Motifs that take only `random` use their colours as written, while
 * most of the others pass them through `scene.paint`. A gradient's id must match the `url(#…)` of
 * the shape that it fills.
 */
import { reef } from './coasts';
import { peaks, vineyard } from './lands';
import { backdrops, mountain, ridge, sky, water } from './nature';
import { bust } from './people';
import { Motif, Scene } from './scene';
import { box, disc, gradient, group, line, path, repeat, svg } from './svg';

/**
 * `weaving` adds a sixth colour and counts modulo 6, so it relies on exactly five entries here: a
 * sixth would push its cream thread out of the bands, and a missing one would yield undefined.
 * `luggage` uses the length instead and adapts.
 */
const bright = ['#e4573d', '#f2a93b', '#2a9d94', '#3f78b5', '#c94f7c'];
/**
 * Most figures pass this through `paint` first; `diving` uses it as it stands, like its other
 * colours.
 */
const skin = '#b97a50';

/**
 * Hands the finished diver to `reef`, which places it behind the fish and the corals. The group's
 * origin lies at 360, 170, and the negative angle lifts the right side, where the head is: its
 * centre at 84, -6 ends up near 440, 144. Within the group the mask follows the head and the hood,
 * because it must cover both.
 */
export const diving: Motif = (scene) =>
  reef(
    scene,
    group(
      'translate(360 170) rotate(-14)',
      path('#f2c230', 'M-150 26L-206 6L-196 34zM-146 44L-206 50L-190 70z'),
      line('#17303f', 20, 'M-146 32L-60 12M-144 46L-60 20'),
      path('#1d3d52', 'M-70-4Q-10-26 62-16Q74 0 62 18Q-10 34-70 30z'),
      path('#f08a3c', 'M-44-34H24Q36-32 36-22T24-10H-44Q-54-12-54-22T-44-34'),
      line('#1d3d52', 14, 'M48 6Q70 40 108 42'),
      disc(skin, 116, 42, 8),
      disc(skin, 84, -6, 22),
      path('#17303f', 'M62-4Q62-32 88-30Q100-28 104-20L66-6z'),
      path('#bff0f4', 'M86-18l22-4l4 16l-22 6z', 'stroke="#f2c230" stroke-width="4"'),
      line('#17303f', 4, 'M30-24Q60-50 100 10'),
      line('#fff', 2.5, 'M120-20a7 7 0 1 0 1 0m14-34a9 9 0 1 0 1 0m-10-36a6 6 0 1 0 1 0'),
    ),
  );

/** A hiker with a rucksack. */
export const hiking: Motif = (scene) => {
  const { paint, random } = scene;
  // Painted once for the torso and the arm, which would otherwise get different colours. It is
  // drawn before `peaks` runs, so moving this line changes which random values the mountains get.
  const jacket = paint(random.pick(bright));
  return [
    peaks(scene),
    path(paint('#5a4a48'), 'M150 360Q240 318 330 310T440 306Q520 320 590 360z'),
    path(paint('#7fa566'), 'M180 346Q250 312 330 304T440 300Q500 308 560 342Q480 318 420 318T180 346'),
    group(
      'translate(372 306)',
      line(paint('#33425c'), 15, 'M-4-58L-22-30L-30-4M4-58L20-32L16-4'),
      line(paint('#5a3a2a'), 11, 'M-32-2h12M14-2h12'),
      path(paint('#f0c05a'), 'M-46-118Q-46-128-34-128H-16V-66H-36Q-46-68-46-78z'),
      path(jacket, 'M-20-128Q0-136 16-126L18-54H-18z'),
      line(jacket, 13, 'M8-116L34-90L50-96'),
      line(paint('#e9dcc6'), 4, 'M52-104L66 0'),
      disc(paint(skin), 4, -148, 16),
      path(paint('#e8d3a2'), 'M-22-152Q4-160 32-150Q22-156 18-160Q4-180-10-162z'),
    ),
  ].join('');
};

/**
 * Draws the paddler from back to front: the shadow on the water, the body, the hull that covers
 * the body's lower edge, then the paddle across both. The hull reaches 186 to each side of its
 * origin at x 360, so it spans about 174 to 546.
 */
export const kayak: Motif = (scene) => {
  const { paint, random } = scene;
  // The hull and both paddle blades share this colour.
  const colour = paint(random.pick(bright));
  // Sky, ridge and water get heights of 190 to 192, which makes them meet at one horizon. Change
  // these together, or a gap or an overlap appears behind the boat.
  return [
    sky(scene, 190),
    mountain(scene, paint('#5f88a0', 0.25), 250, 200, 420, 120, 0.2),
    ridge(scene, paint('#4f8f80', 0.25), 190, 56),
    water(scene, 192, '#13809c', '#72ccd2'),
    group(
      'translate(360 290) rotate(-3)',
      svg`<ellipse cy="16" rx="180" ry="12" fill="#0d4a63" opacity=".35"/>`,
      path(paint('#f6d36b'), 'M-22-12Q-26-62 0-66Q26-62 22-12z'),
      line(paint('#f6d36b'), 13, 'M-14-56L-44-36M14-56L40-48'),
      path(colour, 'M-186-8Q-100-18 0-14T186-12Q120 20 0 20T-186-8'),
      path('#fff', 'M-186-8Q-100 4 0 6T186-12Q120 10 0 11T-186-8', 'opacity=".5"'),
      line(paint('#3b3f4a'), 5, 'M-108-4L104-72'),
      path(colour, 'M-108-8q-34 2-40 20q26 8 46-10zM104-76q30-22 46-10q-8 22-42 20z'),
      disc(paint(skin), 0, -82, 16),
      path(paint('#e4573d'), 'M-18-84Q-16-104 0-104T18-84z'),
    ),
    line('#fff', 4, 'M160 320q30-10 60 0t60 0m130 8q30-10 60 0t60 0', 'opacity=".6"'),
  ].join('');
};

/**
 * Layers a breaking wave, its foam, the surfer and a strip of spray. The foam's upper edge repeats
 * the curves of the wave's crest from 200, 130 to 520, 160, so both paths must be edited together.
 */
export const surfing: Motif = (scene) => {
  const { paint, random } = scene;
  // The last path covers the foot of the wave. Its relative steps add up to 60 + 70 + 70 + 80 + 80
  // + 90 + 90 + 90 + 90 = 720, the full width, and their heights cancel out, so it ends at 330 as
  // it began. A changed step leaves a gap at the right or runs past the edge.
  return [
    sky(scene, 190),
    water(scene, 188, '#128aa0', '#7ad6d4'),
    gradient('wave', paint('#8ce8df'), paint('#1b9fb0'), paint('#0c6583')),
    path(
      'url(#wave)',
      'M0 250Q120 220 200 130Q270 50 390 66Q500 84 520 160Q470 110 410 130Q350 156 380 220Q420 290 720 280V360H0z',
    ),
    path(
      '#fff',
      'M200 130Q270 50 390 66Q500 84 520 160Q506 150 500 138Q496 156 480 136Q470 150 458 128Q444 140 436 122Q380 84 300 96Q240 104 200 130',
      'opacity=".92"',
    ),
    line('#fff', 4, 'M230 170Q280 120 350 124M210 220Q260 160 336 164M220 270Q280 210 356 220', 'opacity=".4"'),
    group(
      'translate(350 262) rotate(-12)',
      path(paint(random.pick(bright)), 'M-86 4Q0-14 90-6Q60 14 0 14T-86 4'),
      line(paint(skin), 13, 'M-34-2L-22-32L4-46M34-4L26-34L4-46'),
      line(paint('#27496b'), 20, 'M4-48L14-82'),
      line(paint(skin), 10, 'M12-84L-34-92M16-82L60-66'),
      disc(paint(skin), 22, -106, 14),
      path(paint('#3a2a24'), 'M8-106Q8-124 24-122T36-108Q20-114 8-106'),
    ),
    path('#fff', 'M0 360V330q30-20 60-4t70-4t70 8t80-6t80 8t90-6t90 6t90-8t90 6V360z', 'opacity=".7"'),
  ].join('');
};

/**
 * Builds the seated figure from the legs upwards: the torso covers the hips, the arms start at the
 * shoulders, and the hair comes last to lie on the head. The stroke of the legs reaches 12 below
 * the origin, to y 338, which is still on the mat between 319 and 345.
 */
export const yoga: Motif = (scene) => {
  const { paint, random } = scene;
  const cloth = paint(random.pick(bright));
  // The white line follows the edge of the sand two units higher, with 288, 260, 280 and 268
  // against 290, 262, 282 and 270. Move both paths together to keep the foam on the shore.
  return [
    sky(scene, 210),
    water(scene, 208),
    path(paint('#f3dcae'), 'M0 290Q200 262 400 282T720 270V360H0z'),
    line('#fff', 6, 'M0 288Q200 260 400 280T720 268', 'opacity=".7"'),
    svg`<ellipse cx="360" cy="332" rx="130" ry="13" fill="${paint('#8a5a9c')}"/>`,
    group(
      'translate(360 326)',
      line(paint('#33455a'), 24, 'M-12-20L-66-6L-6 0M12-20L66-6L6 0'),
      path(cloth, 'M-26-96Q0-106 26-96Q18-60 24-16H-24Q-18-60-26-96'),
      line(paint(skin), 13, 'M-24-92L-46-140L-2-184M24-92L46-140L2-184'),
      disc(paint(skin), 0, -126, 20),
      path(paint('#3a2a24'), 'M-20-124Q-22-150 0-148T20-124Q0-142-20-124M-9-150a9 9 0 1 1 18 0'),
    ),
  ].join('');
};

/** A wall and a table top, the background of crafts. */
const workshop = (wall: string, table: string): string =>
  gradient('wall', '#fff7e6', wall) +
  box('url(#wall)', 0, 0, 720, 270) +
  path(table, 'M0 262H720V360H0z') +
  line('#000', 2, 'M0 290H720M0 326H720', 'opacity=".12"');

/**
 * Paints the kitchen from the tiled wall to the food on the table. The utensils hang from a rail
 * at y 44: their handles have lengths of 60, 44, 52 and 40 and end at 104, 88, 96 and 84, exactly
 * where the heads begin. A new length needs a matching head.
 */
export const cooking: Motif = ({ random }) => {
  const pot = random.pick(bright);
  // Places leaf and highlight relative to the centre, so that a tomato can go anywhere. At 520,
  // 294 the leaf starts at 510, 277 and the highlight lies at 514, 288.
  const tomato = (x: number, y: number): string =>
    disc('#e2483a', x, y, 19) +
    path('#3f8a55', svg`M${x - 10} ${y - 17}l10 4l10-4l-6 8h-8z`) +
    disc('#fff', x - 6, y - 6, 4, 'opacity=".5"');
  // `workshop` must come first because its wall and table fill the whole canvas. The upright
  // joints of the tiles stand at 30, 90 and so on up to 690, and stop at 262, where the table
  // begins. The greens follow the rim of the pot to rise from behind nothing else.
  return [
    workshop('#f3cf9a', '#b97b4b'),
    line(
      '#e2b67c',
      2,
      'M0 60H720M0 120H720M0 180H720M0 240H720' + repeat(12, (index) => svg`M${index * 60 + 30} 0V262`),
      'opacity=".5"',
    ),
    line('#8a5a3a', 7, 'M150 44H570'),
    line('#6b7680', 5, 'M210 44v60m60-60v44m180-44v52m60-52v40'),
    path('#6b7680', 'M194 104h32v14q-16 26-32 0zM262 88h16v40h-16zM434 96a16 18 0 1 0 32 0zM498 84h24l4 40h-32z'),
    line('#fff', 9, 'M318 150q-18-20 0-40t0-40M360 140q-18-22 0-44t0-46M402 150q-18-20 0-40t0-40', 'opacity=".6"'),
    path(pot, 'M262 180H458V262Q456 296 424 296H296Q264 296 262 262z'),
    path('#fff', 'M276 190h20v66q0 20 10 28q-30 0-30-30z', 'opacity=".25"'),
    line('#3b3f4a', 10, 'M262 204H234M458 204H486'),
    path('#f6e2b8', 'M254 168H466V184H254z'),
    path('#3f8a55', 'M300 168q10-26 26-10q10-22 30-4q16-18 30 2q20-12 26 12z'),
    path('#e2483a', 'M338 168a14 14 0 0 1 28 0z'),
    path('#e3b981', 'M480 300H640L656 326H470z'),
    tomato(520, 294),
    tomato(562, 300),
    path('#f2c230', 'M590 306q34-30 50 0q-24 16-50 0'),
    tomato(206, 306),
    path('#f08a3c', 'M110 316L178 290Q190 298 182 308z'),
    line('#3f8a55', 5, 'M184 298l20-14m-18 16l24-4'),
  ].join('');
};

/** Guitar, notes and a string of lamps. */
export const music: Motif = ({ random }) => {
  const wall = random.pick(['#2f5d6b', '#7a3b4e', '#3f4f7d', '#a9552f']);
  // The lamps are segments of no length (`h0`), which SVG shows as dots only when the stroke has
  // round or square caps. Each pair of notes hangs on a stem that goes up 40, across 28 and down
  // 40. For 214, 150 the stems stand at x 214 and 242, and the heads lie 7 to their left, at 207,
  // 150 and 235, 142.
  return [
    gradient('wall', wall, '#2b2338'),
    box('url(#wall)', 0, 0, 720, 360),
    disc('#ffd98a', 360, 170, 190, 'opacity=".16"'),
    disc('#ffd98a', 360, 170, 130, 'opacity=".18"'),
    line('#1d1826', 3, 'M0 30Q180 100 360 44T720 40'),
    line('#ffe9a8', 13, 'M60 52h0M130 69h0M200 74h0M270 64h0M430 30h0M500 22h0M570 22h0M640 28h0'),
    path('#5b3a30', 'M0 306H720V360H0z'),
    group(
      'translate(360 214) rotate(24)',
      path('#6b4027', 'M-9-60V-206H9V-60zM-14-204L-11-238H11L14-204z'),
      path('#d98a3f', 'M0-78Q50-84 46-42Q42-16 54 4Q84 84 0 88Q-84 84-54 4Q-42-16-46-42Q-50-84 0-78'),
      path('#f2b765', 'M0-70Q42-76 38-42Q34-12 46 8Q70 76 0 80Q-70 76-46 8Q-34-12-38-42Q-42-76 0-70'),
      disc('#4a2a1c', 0, -8, 20),
      path('#6b4027', 'M-28 44H28V52H-28z'),
      line('#fff3d6', 1.2, 'M-6 48V-210M-2 48V-210M2 48V-210M6 48V-210'),
    ),
    ...[
      [214, 150],
      [520, 216],
      [250, 240],
      [470, 116],
    ].map(
      ([x, y]) =>
        line('#ffe9a8', 5, svg`M${x} ${y}v-40l28-8v40`) +
        disc('#ffe9a8', x - 7, y, 9) +
        disc('#ffe9a8', x + 21, y - 8, 9),
    ),
  ].join('');
};

/** Cloth on a loom. */
export const weaving: Motif = ({ random }) => {
  const threads = [...bright, '#f6ead2'];
  // A starting point from 0 to 5 shifts the whole sequence of bands. Should the draw ever reach 6,
  // the modulo below turns it into 0.
  const first = Math.floor(random.between(0, 6));
  // One thick dashed stroke makes all the upright threads: dashes of 2 with gaps of 5 become
  // strips 2 wide and 84 high, about 40 of them over a length of 278. They run from y 50 to 134,
  // so the cloth from 130 down and the bar drawn later hide their lower ends.
  return [
    workshop('#e9c9a0', '#a86f45'),
    path('#7a4a2e', 'M196 20h18v320h-18zM506 20h18v320h-18zM180 34H540v16H180zM180 300H540v16H180z'),
    svg`<path stroke="#fff7e6" stroke-width="84" stroke-dasharray="2 5" d="M222 92H500"/>`,
    repeat(8, (index) => {
      // The step equals the height of a band, so the bands touch without gaps. The last one starts
      // at 130 + 7 * 21 = 277 and ends at 298, just above the lower beam at 300.
      const y = 130 + index * 21;
      // An offset of 2 within 6 entries keeps the pattern from vanishing into its own band. With
      // `first` 4 and `index` 1 the band gets entry 5, the cream, and the pattern entry 7 % 6 = 1.
      const [colour, other] = [threads[(first + index) % 6], threads[(first + index + 2) % 6]];
      // Both patterns are 44 wide and return to their starting height, so they can be chained. Six
      // of them run from x 228 to 492, inside the band from 220 to 500.
      const pattern = index % 2 ? 'l11-14l11 14l11-14l11 14' : 'l11-8l11 8l11 8l11-8';
      // The starting heights keep the lines inside their band of 21: odd bands swing from 17 up to
      // 3, even ones from 10 to between 2 and 18, which leaves room for half of the stroke width
      // of 4.
      return (
        box(colour, 220, y, 280, 21) + line(other, 4, svg`M228 ${y + (index % 2 ? 17 : 10)}${repeat(6, () => pattern)}`)
      );
    }),
    path('#c98f56', 'M206 118H514v12H206z'),
    ...[110, 152, 570, 616].map(
      (x, index) =>
        disc(threads[index], x, 310, 24) +
        line('#fff', 2, svg`M${x - 16} 300q16 18 34 6m-36 6q16 16 34 6`, 'opacity=".5"'),
    ),
  ].join('');
};

/** Fresh prints on a line. */
export const printing: Motif = ({ random }) => {
  // Draws a print around the point where it hangs. `motif` uses the same local coordinates and
  // should stay on the coloured plate, from -38 to 38 across and 12 to 96 down. The caller's
  // colour is drawn before the tilt, since arguments are evaluated first.
  const sheet = (x: number, colour: string, motif: string): string =>
    group(
      svg`translate(${x} 62) rotate(${random.between(-4, 4)})`,
      path('#fffdf6', 'M-48 0H48V124H-48z'),
      box(colour, -38, 12, 76, 84),
      path('#fff6e0', motif),
      path('#c98f56', 'M-34-10h8v22h-8zM26-10h8v22h-8z'),
    );
  // The rope comes before the sheets, so their pegs lie over it. It sags to y 64 at the middle,
  // and the pegs cover 52 to 74 before tilting, so a rope or sheet moved by itself may lose
  // contact. The three colours are picked separately and can repeat.
  return [
    workshop('#bfdcd6', '#b07a4e'),
    line('#6b5a4a', 3, 'M0 58Q360 72 720 54'),
    sheet(230, random.pick(bright), 'M-30 90V60L-8 34L10 58L20 48L32 66V90z'),
    sheet(360, random.pick(bright), 'M-26 60a26 26 0 1 1 52 0zM-32 68H32V73H-32zM-24 80H24V85H-24z'),
    sheet(490, random.pick(bright), 'M-2 90V56Q-34 50-28 24Q-4 28 0 50Q4 22 28 20Q32 46 4 56V90z'),
    path('#3b3f4a', 'M290 244H430V264H290z'),
    path('#e4573d', 'M300 216Q300 204 314 204H406Q420 204 420 216T406 230H314Q300 230 300 216'),
    line('#7a4a2e', 8, 'M360 204V176M340 176H380'),
    path('#f6ead2', 'M150 250h50v56h-50zM520 256h60v50h-60z'),
    line('#c98f56', 6, 'M162 250l-10-50M176 250v-62M190 250l12-54'),
    path('#2a9d94', 'M528 256h44v14h-44z'),
  ].join('');
};

/** Two glasses of wine in front of vines. */
export const wine: Motif = (scene) => {
  // Stands a glass with its foot on y 330 and its stem at `x`. The wine comes after the
  // translucent glass and fills it from 150 above the foot to 100 above it, which is y 180 to 230;
  // the highlight comes last to shine over both.
  const glass = (x: number, colour: string): string =>
    group(
      svg`translate(${x} 330)`,
      path('#fff', 'M-34-190H34Q46-110 4-92V-8Q30-6 34 0H-34Q-30-6-4-8V-92Q-46-110-34-190', 'opacity=".5"'),
      path(colour, 'M-37-150H37Q36-106 0-100Q-36-106-37-150'),
      line('#fff', 4, 'M-24-178Q-28-140-18-122', 'opacity=".8"'),
    );
  // The vines lie behind everything, and the table from y 318 covers their lower part. The foot of
  // each glass and of the bottle is at 330, below that edge, so they stand on the table.
  return [
    vineyard(scene),
    path(scene.paint('#8a5636'), 'M0 318H720V360H0z'),
    line('#000', 2, 'M0 338H720', 'opacity=".2"'),
    path('#24453a', 'M262 330V190Q262 170 276 160V96H302V160Q316 170 316 190V330z'),
    path('#f6ead2', 'M262 220H316V280H262z'),
    path('#a8323c', 'M274 90H304V124H274zM276 240h26v5h-26zM270 254h38v4h-38z'),
    glass(378, '#8f1f3c'),
    glass(470, '#e9b84a'),
    path('#e3b981', 'M520 322h110l10 10H510z'),
    path('#f6cf5c', 'M540 322l20-30l50 18v12z'),
  ].join('');
};

/**
 * Draws an angler in a boat. The line starts at the tip of the rod, 176, -150, which is 526, 142
 * on the canvas, and ends in the water at 540, 316; a moved rod needs the same change there. Shirt
 * and boat are picked separately and may match.
 */
export const fishing: Motif = (scene) => {
  const { paint, random } = scene;
  return [
    sky(scene, 212),
    ridge(scene, paint('#5c8fa0', 0.45), 212, 50),
    water(scene, 210, '#146f92', '#79cbd3'),
    group(
      'translate(350 292)',
      line(paint('#6b4a33'), 4, 'M44-60L176-150'),
      line('#fff', 1.5, 'M176-150Q186-60 190 24', 'opacity=".8"'),
      path(paint(random.pick(bright)), 'M-28-26V-84Q0-100 28-84V-26z'),
      line(paint(skin), 11, 'M22-78L46-58'),
      disc(paint(skin), 0, -108, 17),
      path(paint('#f0d59a'), 'M-36-112Q0-126 36-112Q20-120 16-126Q0-142-16-126Q-20-120-36-112'),
      path(paint(random.pick(bright)), 'M-150-44Q-70-22 0-22T140-50Q128 24 90 26H-96Q-130 24-150-44'),
      path('#fff', 'M-150-44Q-70-22 0-22T140-50L138-38Q70-10 0-10T-146-30z', 'opacity=".7"'),
      line('#fff', 5, 'M-150 28q30-12 60 0t60 0t60 0t60 0', 'opacity=".7"'),
    ),
  ].join('');
};

/**
 * Sets a bicycle before a random landscape. The wheels come first, so the frame, whose ends meet
 * the axles at -92 and 92, lies over them, and the flowers come after the basket.
 */
export const cycling: Motif = (scene) => {
  const { paint, random } = scene;
  const colour = paint(random.pick(bright));
  // The spokes are one path of relative moves. The upright and level ones reach 58 from the axle,
  // and the diagonals go 41 both ways, which is also about 58, so all end inside the rim of radius
  // 60.
  const wheel = (x: number): string =>
    svg`<circle cx="${x}" cy="-62" r="60" fill="none" stroke="#2b3440" stroke-width="8"/>` +
    line('#c9d2d8', 1.5, svg`M${x}-120v116m-58-58h116m-99-41l82 82m0-82l-82 82`);
  // Picks a function from `backdrops` and calls it with the scene. The two paths after it cover
  // its lower part with a meadow and a road.
  return [
    random.pick(backdrops)(scene),
    path(paint('#7fb06a'), 'M0 270Q300 254 720 268V360H0z'),
    path(paint('#ecd6a6'), 'M0 318Q360 300 720 316V352Q360 336 0 354z'),
    group(
      'translate(360 336)',
      wheel(-92),
      wheel(92),
      line(colour, 9, 'M-92-62L-44-138H56L-4-62H-92M-4-62L-50-152M92-62L50-164'),
      line('#3a2a24', 11, 'M-70-156H-34'),
      line('#3b3f4a', 7, 'M50-164L44-178Q64-188 78-172'),
      disc('#3b3f4a', -4, -62, 13),
      path(paint('#c98f56'), 'M58-158H116L108-118H66z'),
      disc('#f4728a', 74, -164, 10) + disc('#ffd35c', 92, -168, 11) + disc('#f4728a', 108, -162, 8),
    ),
  ].join('');
};

/** A hummingbird at its flower. */
export const birdwatching: Motif = ({ random }) => {
  // The middle stop of the background gradient, between white and green.
  const back = random.pick(['#bfe3c8', '#f7dcc0', '#cfe3f2']);
  // Chooses one of five petal paths by index, so the count and the list must stay the same length.
  // All petals start at 0, 0, and the yellow disc covers the point where they meet. `size` scales
  // the disc too: at 1.15 its radius is about 12.7.
  const flower = (x: number, y: number, size: number, colour: string): string =>
    group(
      svg`translate(${x} ${y}) scale(${size})`,
      path(
        colour,
        repeat(
          5,
          (index) =>
            [
              'M0 0Q-30-24 0-56Q30-24 0 0',
              'M0 0Q14-36 54-18Q38 14 0 0',
              'M0 0Q38 6 32 46Q-2 38 0 0',
              'M0 0Q2 38-32 46Q-38 6 0 0',
              'M0 0Q-38 14-54-18Q-14-36 0 0',
            ][index],
        ),
      ),
      disc('#ffd35c', 0, 0, 11),
    );
  // The stems end about 10 below the centres of the flowers, which therefore come later and hide
  // the ends. One wing is drawn before the body and the other after it, which gives depth. The tip
  // of the beak lands near 453, 145, within reach of the petals around 484, 180, so the bird and
  // that flower belong together.
  return [
    gradient('air', '#ffffff', back, '#7fb98a'),
    box('url(#air)', 0, 0, 720, 360),
    line('#fff', 90, 'M110 80h0M600 60h0M520 260h0M230 300h0', 'opacity=".25"'),
    line('#3f8a55', 7, 'M500 360Q520 260 484 190M220 360Q190 300 160 280M600 360Q610 300 640 250'),
    path('#3f8a55', 'M508 300Q560 250 590 270Q560 310 508 300M214 340Q250 280 290 300Q270 340 214 340'),
    flower(484, 180, 1.15, '#f0556f'),
    flower(156, 270, 0.9, '#f08a3c'),
    flower(644, 240, 0.8, '#f0556f'),
    group(
      'translate(320 190) rotate(-8)',
      path('#8fd3d0', 'M-10-10Q-30-110-104-134Q-92-50-34 6z', 'opacity=".8"'),
      path('#1d6b63', 'M-60 40L-132 98L-110 60L-140 66L-70 20z'),
      path('#25a08c', 'M66-34Q40-62 14-36Q-34-10-72 38Q-10 52 30 14Q60-8 66-34'),
      path('#f4efe0', 'M56-14Q30 36-50 40Q0 20 30-14z'),
      path('#e2483a', 'M64-30Q62-4 36 4Q36-16 48-28z'),
      path('#5fc7bd', 'M-2-20Q40-110 10-158Q-50-100-34 0z', 'opacity=".85"'),
      line('#2b3440', 4, 'M64-36L138-26'),
      disc('#1a2430', 48, -38, 5) + disc('#fff', 50, -40, 1.5),
    ),
  ].join('');
};

/** The hall of an airport, with a plane behind the glass. */
const hall = (scene: Scene): string =>
  [
    sky(scene, 300),
    path(scene.paint('#9db3bd', 0.2), 'M0 232H720V300H0z'),
    path('#fff', 'M430 214Q520 206 640 208Q672 214 676 226Q600 236 470 232zM440 216L420 178H442L474 212z'),
    path('#c94f7c', 'M440 216L420 178H442L474 212z'),
    line(scene.paint('#e8eef0'), 9, 'M0 14H720M0 130H720M90 0V290M270 0V290M450 0V290M630 0V290'),
    path(scene.paint('#dfe3e0'), 'M0 286H720V360H0z'),
    path('#fff', 'M90 290H270L200 360H0V350zM450 290H630L700 360H480z', 'opacity=".4"'),
  ].join('');

/**
 * Puts two suitcases, a bag and a hat on the floor of `hall`, which fills the canvas and must come
 * first. The shadow follows, and the hat comes after the second suitcase because it rests on its
 * top edge at 330 - 112 = 218.
 */
export const luggage: Motif = (scene) => {
  const { random } = scene;
  const first = Math.floor(random.between(0, bright.length));
  // Counts on from a random start and wraps around, so the two suitcases never match. With `first`
  // 4, index 0 gives the last colour and index 1 the first.
  const colour = (index: number): string => bright[(first + index) % bright.length];
  // Builds upwards from a floor at y 330. The ribs are one dashed stroke, 30 thinner than the case
  // is high, so `height` must exceed 30. For `suitcase(232, 106, 150, …)` the case starts at 180,
  // and the ribs span 195 to 315, each 5 wide with gaps of 14.
  const suitcase = (x: number, width: number, height: number, fill: string): string =>
    line('#56636e', 6, svg`M${x + width * 0.3} ${330 - height}v-44h${width * 0.4}v44`) +
    box(fill, x, 330 - height, width, height, 'rx="14"') +
    svg`<path stroke="#fff" opacity=".3" stroke-width="${height - 30}" stroke-dasharray="5 14" d="M${x + 14} ${330 - height / 2}H${x + width - 10}"/>` +
    line('#2b3440', 10, svg`M${x + 16} 336h0M${x + width - 16} 336h0`);
  return [
    hall(scene),
    svg`<ellipse cx="370" cy="340" rx="190" ry="10" fill="#1c2733" opacity=".2"/>`,
    suitcase(232, 106, 150, colour(0)),
    suitcase(350, 84, 112, colour(1)),
    path('#8a5636', 'M446 274Q446 262 458 262H532Q544 262 544 274V334H446z'),
    line('#5b3524', 5, 'M474 262Q474 238 495 238T516 262M446 288H544'),
    path('#f6ead2', 'M352 226Q390 190 434 226Q450 222 456 230Q396 238 338 232z'),
    path('#c94f7c', 'M362 218Q394 212 426 218V226H362z'),
  ].join('');
};

/** A person behind a counter. */
export const reception: Motif = (scene) => {
  const { random } = scene;
  // Shared by the counter, the writing on the paper and the letter on the white disc, which looks
  // cut out of the counter. It is picked before `bust` takes its own random values.
  const colour = random.pick(bright);
  // The counter must follow the person to hide everything below y 274. With the scale of 1.24, a
  // point at x 100 of the bust lands at 236 + 124 = 360, the middle of the canvas.
  return [
    hall(scene),
    group('translate(236 52) scale(1.24)', bust(random)),
    path('#c98f56', 'M130 274H590V290H130z'),
    path(colour, 'M146 290H574V360H146z'),
    line('#fff', 3, 'M160 304H560M160 346H560', 'opacity=".4"'),
    path('#f3c04b', 'M486 268a24 22 0 0 1 48 0zM507 240h6v8h-6zM480 268h60v6h-60z'),
    path('#fffdf6', 'M180 240h60v34h-60z'),
    line(colour, 4, 'M190 250h40m-40 12h26'),
    disc('#fff', 360, 325, 15) + path(colour, 'M357 322h6v13h-6zM357 314h6v5h-6z'),
  ].join('');
};

/** Passport, map and pen. */
export const documents: Motif = ({ random }) => {
  const cover = random.pick(['#8f2f3c', '#24507a', '#2a6b5a']);
  // The desk lies at the bottom, then the map, the passport and the pen. The passport's pages come
  // before its cover and reach 84 to the right where the cover ends at 72, so a strip of 12 stays
  // visible. The dashed route ends at 190, -40, where the pin has its point.
  return [
    gradient('desk', '#e9c08c', '#c08a58'),
    box('url(#desk)', 0, 0, 720, 360),
    line('#000', 2, 'M0 90H720M0 190H720M0 290H720', 'opacity=".08"'),
    group(
      'translate(350 190) rotate(-8)',
      path('#dff0ea', 'M-230-120L-110-140L10-120L130-140L250-120V120L130 100L10 120L-110 100L-230 120z'),
      path('#a9d6a4', 'M-200-90Q-140-120-100-80T-30-20T-110 60T-190 20zM60-100Q130-110 180-70T200 40T110 60T60-20z'),
      path('#000', 'M-110-140L10-120V120L-110 100zM130-140L250-120V120L130 100z', 'opacity=".06"'),
      svg`<path fill="none" stroke="#e4573d" stroke-width="5" stroke-dasharray="12 9" d="M-150 40Q-60-90 40-20T190-40"/>`,
      path('#e4573d', 'M190-40q-24-30 0-50q24 20 0 50'),
    ),
    group(
      'translate(360 190) rotate(7)',
      path('#fffdf6', 'M-66-106H84V102H-66z'),
      box(cover, -78, -110, 150, 214, 'rx="10"'),
      svg`<circle cx="-3" cy="-14" r="36" fill="none" stroke="#f0cf7a" stroke-width="4"/>`,
      line('#f0cf7a', 3, 'M-39-14H33M-3-50V22M-3-50Q-32-14-3 22Q26-14-3-50M-44-78H38M-30 52H24M-20 68H14'),
    ),
    group(
      'translate(520 220) rotate(28)',
      path('#2b3440', 'M-7-90H7V60L0 82L-7 60z'),
      path('#f0cf7a', 'M-7-40H7V-32H-7z'),
    ),
  ].join('');
};
