/*
 * Draws landscapes as strings of SVG elements, joined from back to front: a sky or other backdrop
 * first, then distant land, then what stands close to the viewer. Later elements cover earlier
 * ones, so moving an entry in an array moves it nearer or farther. Coordinates belong to a sheet
 * 720 wide and 360 high, and shapes may run past its edges, which hide their ends. Positions and
 * sizes come from the scene's Random, so adding or moving a draw also changes the values that
 * later draws receive.
 */
import { haze, hills, mountain, palm, pineFrame, pines, ridge, sky } from './nature';
import { createScene, HEIGHT, mix, Motif, Scene } from './scene';
import { box, disc, gradient, group, line, path, repeat, svg } from './svg';

/**
 * The boat is drawn around its own origin, with the hull from -52 to 52, and the group then moves
 * it to (x, y). The dark shape below it comes first so that the hull covers its upper part. Its
 * colour doesn't go through paint, unlike the colours of the boat.
 */
const rowboat = ({ paint }: Scene, x: number, y: number): string =>
  group(
    svg`translate(${x} ${y})`,
    path('#10303f', 'M-50 14h100q-20 12-50 12t-50-12', 'opacity=".3"'),
    path(paint('#a9512f'), 'M-52-4Q0 8 52-4Q42 16 24 16H-24Q-42 16-52-4'),
    path(paint('#e9b872'), 'M-52-4Q0 8 52-4Q0 0-52-4M-20-2h8v6h-8zm32 0h8v5h-8z'),
    line(paint('#f0d3a0'), 3, 'M-8 0l-44 18'),
  );

/** A volcano and its mirror image. */
export const lake: Motif = (scene) => {
  const { paint, random } = scene;
  const x = random.between(310, 410);
  // The finished string is used twice, upright and mirrored, so both have the same outline. The
  // mirror turns y into 377 - 0.7y: the foot at 222 lands at about 222 again, and the top at 50
  // lands at 342. Whoever changes the base must change the 377 as well, or the two will come
  // apart.
  const volcano = mountain(scene, paint('#5f7fa6', 0.12), x, 222, 420, 172, 0.42);
  // The water has to come before the mirror image, which would otherwise be hidden. The pines
  // follow and cover the shore, where mountain and reflection meet. Their height grows by one unit
  // for each place away from index 11, so the row is lower near the middle.
  return [
    sky(scene, 222),
    ridge(scene, paint('#7c9bbd', 0.5), 212, 70),
    volcano,
    haze(scene, 150, 74),
    gradient('lake', paint('#8cc7d6', 0.3), paint('#2d7f9e'), paint('#1b5c7d')),
    box('url(#lake)', 0, 220, 720, 140),
    svg`<g opacity=".28">${group('matrix(1 0 0 -.7 0 377)', volcano)}</g>`,
    pines(
      paint('#2b6a5b', 0.15),
      Array.from({ length: 26 }, (_, index) => [index * 29, 226, random.between(20, 42) + Math.abs(index - 11)]),
    ),
    line('#fff', 2, 'M250 262h80m60 14h110m-190 22h60m70 22h90', 'opacity=".45"'),
    rowboat(scene, random.between(320, 400), 300),
    pineFrame(scene, paint('#173f43')),
  ].join('');
};

/**
 * The side mountains keep a fixed distance from the middle one, 190 to the left and 200 to the
 * right, so the group moves as a whole when x changes. The middle one is drawn last and is the
 * highest, 236 against 170 and 190, so it overlaps both. The haze then lies over the feet of all
 * three.
 */
export const peaks: Motif = (scene) => {
  const { paint, random } = scene;
  const x = random.between(320, 400);
  return [
    sky(scene, 250),
    ridge(scene, paint('#8aa9cc', 0.45), 220, 110),
    mountain(scene, paint('#6583ad', 0.25), x - 190, 270, 380, 170, 0.4),
    mountain(scene, paint('#5b79a6', 0.2), x + 200, 270, 400, 190, 0.45),
    mountain(scene, paint('#4c6a99', 0.06), x, 280, 430, 236, 0.5),
    haze(scene, 190, 100, 0.9),
    hills(scene, paint('#5f9a78', 0.15), 274, 22),
    pines(
      paint('#2f6f62', 0.08),
      Array.from({ length: 20 }, (_, index) => [index * 38, 300 + random.between(-8, 8), random.between(30, 50)]),
    ),
    hills(scene, paint('#397a5c'), 312, 24),
    pineFrame(scene, paint('#173f43')),
  ].join('');
};

/**
 * Scaling happens inside the translation, so x and y stay in sheet units and mark the foot of the
 * trunk. With a size of 1.3 the trunk of 100 becomes 130 high, and the stroke widths grow with it.
 */
const cactus = ({ paint }: Scene, x: number, y: number, size: number): string =>
  group(
    svg`translate(${x} ${y}) scale(${size})`,
    line(paint('#3c7a55'), 20, 'M0 0V-100M0-34H-30V-66M0-48H28V-84'),
    line(paint('#8fbd72'), 2, 'M-4 0V-100M-33-38V-64M25-52V-82', 'opacity=".8"'),
    disc(paint('#f2668b'), 0, -112, 5),
  );

/** A hill in stripes of red, ochre and violet. */
export const desert: Motif = (scene) => {
  const { paint, random } = scene;
  // Each colour fills rolling land from its own height down to the lower edge, and the next one
  // covers all but a strip of it. The heights are 90, 124, 158 and so on to 260, so the order here
  // is the order from top to bottom. The clip path cuts the stack into the shape of the hill, and
  // the sand drawn later hides its straight base at 300.
  const stripes = ['#e08a4f', '#c9573d', '#edb867', '#a8483f', '#e7a08a', '#8d4a5f'];
  return [
    sky(scene, 250),
    ridge(scene, paint('#b9798a', 0.5), 230, 90),
    `<clipPath id="hill"><path d="M60 300L170 196L228 214L330 104L392 138L440 112L560 226L610 214L720 300z"/></clipPath>`,
    svg`<g clip-path="url(#hill)">${stripes.map((colour, index) => hills(scene, paint(colour, 0.08), 90 + index * 34, 30))}</g>`,
    path(
      '#3b1f4a',
      'M330 104L350 180L320 230L352 300H240L290 200zM440 112L470 190L446 240L480 300H720L560 226z',
      'opacity=".13"',
    ),
    haze(scene, 210, 90, 0.5),
    hills(scene, paint('#e3a660'), 280, 20),
    hills(scene, paint('#cc8247'), 322, 20),
    cactus(scene, random.between(440, 500), 334, 1),
    cactus(scene, random.between(210, 270), 318, 0.6),
    cactus(scene, 620, 350, 1.3),
    path(paint('#9a5a3c'), 'M120 350q10-24 34-20q18-14 34 4q18 0 20 16z'),
  ].join('');
};

/** A river that comes out of the forest. */
export const jungle: Motif = (scene) => {
  const { paint, random } = scene;
  // A line of length zero shows just its cap, so each point becomes a treetop as wide as the
  // stroke, twice the size. Points closer to the middle than the gap are left out to keep the
  // river open: a gap of 130 drops those from 240 to 480, and a gap of 0 drops none.
  const canopy = (y: number, size: number, colour: string, gap: number): string =>
    line(
      colour,
      size * 2,
      repeat(16, (index) =>
        Math.abs(index * 48 - 360) < gap ? '' : svg`M${index * 48} ${y + random.between(-16, 16)}h0`,
      ),
    );
  // The leaf turns around its foot, which lies at 372, below the lower edge, so its pointed start
  // stays out of view. Positive degrees lean it to the right.
  const leaf = (x: number, degrees: number, colour: string): string =>
    group(
      svg`translate(${x} 372) rotate(${degrees})`,
      path(colour, 'M0 0Q-46-70 0-160Q46-70 0 0'),
      line(paint('#a8d67a'), 2, 'M0-6V-146M0-40l-18-18m18 0l18-18m-18-8l-16-16m16 0l14-16', 'opacity=".5"'),
    );
  // The bank is filled before the river, and the two nearer rows of treetops come after both so
  // that they hang over the shore. The nearer row has the wider gap because the river widens
  // towards the viewer.
  return [
    sky(scene, 200),
    ridge(scene, paint('#5f9c94', 0.55), 190, 80),
    hills(scene, paint('#4a9479', 0.4), 186, 40),
    canopy(210, 40, paint('#3b8d66', 0.25), 0),
    haze(scene, 160, 60, 0.5),
    gradient('river', paint('#a7dcd3', 0.2), paint('#2f9c9b'), paint('#1b7282')),
    path(paint('#2c7a55', 0.1), 'M0 226H720V360H0z'),
    path('url(#river)', 'M350 226Q470 244 400 268T210 360H560Q480 300 500 268T378 226z'),
    line('#fff', 2.5, 'M400 254h40m-60 28h80m-120 26h70m40 18h60', 'opacity=".5"'),
    canopy(240, 40, paint('#2a7a54'), 130),
    canopy(286, 52, paint('#1f6549'), 200),
    rowboat(scene, 398, 306),
    palm(scene, 190, 300, 170, 40),
    palm(scene, 588, 320, 200, -50),
    leaf(60, -20, paint('#1b5a41')),
    leaf(130, 14, paint('#2f8a55')),
    leaf(600, -16, paint('#2f8a55')),
    leaf(676, 18, paint('#1b5a41')),
  ].join('');
};

/**
 * Two curves run from the foot to the tip and back, with control points at the same height on
 * either side, 30% of the way up. That makes the tree symmetrical and about 0.24 of its height
 * wide, or 12 for a height of 50. The minus signs are part of the template, so the height must be
 * positive.
 */
const cypress = (colour: string, x: number, y: number, height: number): string =>
  path(
    colour,
    svg`M${x} ${y}q-${height * 0.24}-${height * 0.3} 0-${height}q${height * 0.24} ${height * 0.7} 0 ${height}`,
  );

export const vineyard: Motif = (scene) => {
  const { paint, random } = scene;
  // Index 0 is the row straight ahead, and negative ones lie to the left.
  const row = (index: number): string => {
    // Rows stand 15 apart in the distance and 118 apart at the lower edge, which gives the
    // perspective. Row 2 runs from 390 to 596. It widens from 6 to 68, which leaves 50 of soil
    // between neighbours in front.
    const [far, near] = [360 + index * 15, 360 + index * 118];
    return svg`M${far - 2} 252L${near - 34} ${HEIGHT + 8}H${near + 34}L${far + 4} 252z`;
  };
  // The light streaks repeat the 15 and 118 of the rows, so these numbers must be changed
  // together. The house and cypresses come last because they stand in front of the far ends of the
  // rows.
  return [
    sky(scene, 220),
    mountain(scene, paint('#7d8fb3', 0.4), random.between(420, 520), 220, 460, 140, 0.3),
    ridge(scene, paint('#8d9a8f', 0.4), 206, 60),
    hills(scene, paint('#8fb268', 0.22), 220, 36),
    path(paint('#b9824f'), 'M0 262Q360 236 720 262V360H0z'),
    path(
      paint('#5c9a48'),
      repeat(13, (index) => row(index - 6)),
    ),
    path(
      paint('#9ccb5e'),
      repeat(13, (index) => svg`M${360 + (index - 6) * 15} 252L${345 + (index - 6) * 118} 368h18z`),
      'opacity=".55"',
    ),
    path(paint('#f6ead2'), 'M318 246v-34h84v34zM402 246v-52h24v52z'),
    path(paint('#c65f3f'), 'M308 214l14-22h76l14 22zM398 196l16-16l16 16z'),
    path(paint('#6b4a3a'), 'M352 246v-20q8-8 16 0v20zM330 222h10v11h-10zm50 0h10v11h-10z'),
    [268, 290, 446, 466].map((x) => cypress(paint('#2c6650'), x, 250, random.between(50, 76))).join(''),
  ].join('');
};

/** Fresh water under a hole in the rock. */
export const cenote: Motif = ({ paint, random }) => {
  // Roots start at 60 near the middle and lower towards both sides, at 90 for index 0 and 95 for
  // index 13.
  const roots = repeat(
    14,
    (index) =>
      svg`M${226 + index * 21} ${60 + Math.abs(index - 6) * 5}q${random.between(-8, 8)} 40 0 ${random.between(50, 130)}`,
  );
  // Apart from the ladder, the colours are fixed and don't pass through paint, so the scene's time
  // of day hardly shows. The beams of light come after the pool because they also fall on the
  // water, and the dark rock comes last as a frame around everything.
  return [
    gradient('rock', '#dcb585', '#7a6c70'),
    box('url(#rock)', 0, 0, 720, 360),
    path('#efcb98', 'M0 120Q120 90 190 170T170 290H0zM720 90Q600 100 560 180T580 290H720z', 'opacity=".55"'),
    path('#bfe9f2', 'M230 60Q270 14 360 20T500 66Q440 96 360 92T230 60'),
    path('#4f9a55', 'M214 62Q260 2 360 8T516 68L498 66Q440 28 360 30T232 62z'),
    gradient('pool', '#58dbd6', '#0f86a6', '#0b4c74'),
    path('url(#pool)', 'M0 270Q180 230 360 236T720 268V360H0z'),
    path('#fffbd9', 'M262 70L190 330H500L470 74Q360 104 262 70', 'opacity=".3"'),
    path('#fffbd9', 'M320 84L300 330H410L400 88z', 'opacity=".2"'),
    line('#7a9a5b', 2.5, roots, 'opacity=".85"'),
    line('#fff', 3, 'M250 284h70m30-16h60m-130 46h110m20-16h50', 'opacity=".5"'),
    line(paint('#c98f56'), 6, 'M560 268L520 170M584 264L544 166M524 186l22-4m-12 30l22-4m-12 30l22-4m-12 30l22-4'),
    path('#4a3a3c', 'M0 0H170Q110 70 130 150T60 300L0 320zM720 0H560Q640 60 610 160T670 290L720 310z'),
  ].join('');
};

/** Trunks in the morning light, with a path between them. */
export const forest: Motif = ({ random }) => {
  // The scene passed in is replaced by one limited to these times of day, drawn from the same
  // Random. Everything below has to use this one, or its colours would belong to two different
  // times.
  const scene = createScene(random, ['morning', 'day', 'afternoon']);
  const { paint } = scene;
  const trunks = (colour: string, width: number, count: number): string =>
    repeat(count, (index) => {
      // With an odd count, one trunk would stand in the middle: five trunks have their places at
      // 72, 216, 360, 504 and 648, before a shift of up to 14.
      const x = ((index + 0.5) / count) * 720 + random.between(-14, 14);
      // This drops the middle trunk to keep the path clear. The others taper upwards evenly: one
      // of width 30 at the top is 54 wide at the foot.
      return Math.abs(x - 360) < width * 2
        ? ''
        : path(colour, svg`M${x} 0h${width}l${width * 0.4} 330h-${width * 1.8}z`);
    });
  return [
    gradient('wood', paint('#d9efb0', 0.3), paint('#f7f3cf', 0.2), paint('#8fc27c')),
    box('url(#wood)', 0, 0, 720, 360),
    disc('#fffbe0', 370, 130, 110, 'opacity=".55"'),
    trunks(paint('#7fae83', 0.3), 12, 17),
    trunks(paint('#5d8a63', 0.1), 18, 11),
    path('#fffbe0', 'M300 0L90 360H240L380 0zM460 0L400 360H560L530 0z', 'opacity=".22"'),
    hills(scene, paint('#5fa05c'), 290, 18),
    path(paint('#e0c48f'), 'M352 284Q420 300 350 318T250 360H470Q400 340 430 312T372 284z'),
    trunks(paint('#8a5236'), 30, 5),
    repeat(14, (index) => disc(paint(index % 2 ? '#2f7a4a' : '#3f9455'), index * 55, 374, random.between(20, 46))),
    path(paint('#2f7a4a'), 'M0 0H720V34Q660 70 600 40T480 44T360 26T240 46T120 42T0 56z'),
    path(mix(scene.tint, '#3f9455', 0.8), 'M0 0H720V12Q640 44 560 18T400 16T220 26T0 26z'),
  ].join('');
};
