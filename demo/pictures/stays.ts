/*
 * Draws places to stay as strings of SVG shapes on the 720 × 360 sheet. Each exported motif takes
 * a scene, draws its colours and variants from the scene's random numbers, and lists its shapes
 * from back to front, since later ones cover earlier ones. Colours mostly go through the scene's
 * paint, so that a picture shares one light; room is the exception and lights just the view in its
 * window. The random numbers are used up in the order of the code, so moving a draw changes the
 * pictures for a given seed.
 */
import { backdrops, hills, palm, pineFrame, tree } from './nature';
import { createScene, Motif, Scene } from './scene';
import { box, disc, gradient, line, path, repeat, svg } from './svg';

/**
 * The pale rim is drawn first and the water, slightly smaller, on top, so the rim shows as an
 * edge. The gradient's id has to match url(#pool).
 */
const pool = ({ paint }: Scene): string =>
  gradient('pool', paint('#8fe6e4'), paint('#25a9c2')) +
  path(paint('#fff8ea'), 'M120 336Q150 298 260 300T460 298T600 336Q560 366 360 366T120 336') +
  path('url(#pool)', 'M136 338Q164 306 262 308T458 306T584 338Q540 362 360 362T136 338') +
  line('#fff', 3, 'M230 328h60m50 10h90m-120 12h50', 'opacity=".6"');

/** A modern hotel with balconies by the sea. */
export const resort: Motif = (scene) => {
  const { paint, random } = scene;
  const accent = paint(random.pick(['#e76f51', '#2a9d8f', '#e9a23b', '#4a7fb5', '#c9587c']));
  const wall = paint(random.pick(['#f8ecd9', '#f6d9bf', '#dfe9ea', '#f7e2a4', '#f3cdc4']));
  // Rounding gives 3, 4 or 5 floors with nearly equal chances.
  const floors = Math.round(random.between(2.6, 5.4));
  // The building grows upwards from a fixed base: 3 floors start at y = 172, 5 floors at y = 96.
  const top = 286 - floors * 38;
  // One strip of glass spans the floor, and a thick dashed line in the wall colour cuts it into
  // windows: dashes of 8 are the piers, gaps of 34 the panes. The line is 24 wide and centred on y
  // + 20, so it covers exactly the strip from y + 8 to y + 32. The slab and the tinted parapet
  // come last, over the foot of the glass.
  const floor = (index: number): string => {
    const y = top + index * 38;
    return [
      box(scene.glass, 232, y + 8, 256, 24),
      svg`<path stroke="${wall}" stroke-width="24" stroke-dasharray="8 34" d="M226 ${y + 20}H496"/>`,
      box(paint('#ffffff'), 222, y + 30, 276, 7),
      box(accent, 222, y + 22, 276, 8, 'opacity=".55"'),
    ].join('');
  };
  return [
    random.pick(backdrops)(scene),
    path(paint('#5da06c'), 'M0 270Q180 236 360 250T720 262V360H0z'),
    box(paint('#e9d8c0'), 140, top + 38, 92, 262 - top),
    svg`<path stroke="${scene.glass}" stroke-width="56" stroke-dasharray="16 14" d="M186 ${top + 54}V284"/>`,
    box(wall, 228, top, 264, 300 - top),
    repeat(floors, floor),
    box(accent, 340, top - 26, 40, 26),
    path(paint('#fff8ea'), svg`M214 ${top - 6}h292v10h-292z`),
    box(paint('#49616e'), 332, 262, 56, 38),
    path(accent, 'M318 262h84l10 10H308z'),
    path(paint('#eadcc2'), 'M0 300H720V360H0z'),
    pool(scene),
    palm(scene, 540, 310, 170, -16),
    palm(scene, 196, 312, 140, 10),
  ].join('');
};

/** Two floors of arches around an old courtyard. */
export const mansion: Motif = (scene) => {
  const { paint, random } = scene;
  const wall = paint(random.pick(['#f0b44c', '#e58a6b', '#f3e1c0', '#7fb8b0', '#d98a94']));
  // Seven arches 48 wide, one every 58, run from x = 162 to 558 and leave 12 of wall at either
  // end. The curve's control point lies 28 above the sides, so the crown rises by half of that,
  // 14. The height must be positive, as the minus sign before it is part of the text.
  const arches = (y: number, height: number): string =>
    repeat(7, (index) => svg`M${162 + index * 58} ${y}v-${height}q24-28 48 0v${height}z`);
  // The openings are painted first and the upper windows inside them: each is 20 wide and starts
  // 14 after its arch, which centres it. After dark they take the lit glass colour.
  return [
    random.pick(backdrops)(scene),
    path(paint('#5da06c'), 'M0 262Q200 236 400 250T720 250V360H0z'),
    box(wall, 150, 126, 420, 180),
    path(paint(random.pick(['#b5563a', '#8f4a45', '#c77a45'])), 'M132 128L170 92H550L588 128z'),
    line(paint('#d9825a'), 3, 'M150 112H570M162 101H558', 'opacity=".7"'),
    path(paint('#6b4b41'), arches(204, 44) + arches(306, 58)),
    path(
      scene.dark ? scene.glass : paint('#f6dca8'),
      repeat(7, (index) => svg`M${176 + index * 58} 196v-34h20v34z`),
      'opacity=".75"',
    ),
    path(paint('#fff6e6'), 'M146 208H574v8H146zM146 126H574v7H146z'),
    line(paint('#fff6e6'), 3, 'M150 190H570' + repeat(36, (index) => svg`M${153 + index * 12} 190v18`)),
    path(paint('#e2cda8'), 'M0 304H720V360H0z'),
    path(paint('#cfd6d2'), 'M300 340q60 18 120 0l-10-18H310zM352 322v-26h16v26zM330 298h60l-10 8h-40z'),
    line(paint('#bfeaf2'), 4, 'M360 294q-4-20-24 0m24 0q4-20 24 0m-24 0v-14'),
    random.chance() ? palm(scene, 110, 326, 200, 16) : tree(scene, 120, 326, 96),
    random.chance() ? palm(scene, 616, 328, 220, -20) : tree(scene, 604, 328, 104, '#37845a'),
    path(paint('#e05b83'), 'M150 300q8-26 20-14t8 18zM540 306q-4-26 12-24t18 22z'),
  ].join('');
};

const cabin = (scene: Scene, x: number, y: number, size: number): string => {
  const { paint, random } = scene;
  // The cabin is drawn around the middle of its ground line, so x and y say where it stands and
  // scaling leaves that point in place. svg joins the list of shapes without commas and writes the
  // size with one decimal. Each cabin draws its own roof colour.
  return svg`<g transform="translate(${x} ${y}) scale(${size})">${[
    path(paint('#a8683e'), 'M-60 0V-62H60V0z'),
    line(paint('#8a5230'), 2, 'M-60-14H60M-60-28H60M-60-42H60'),
    path(paint(random.pick(['#3f5d6b', '#8f4437', '#4d6b4a'])), 'M-80-56L0-122L80-56L70-50H-70z'),
    path(paint('#a8683e'), 'M-34-62L0-92L34-62z'),
    path(scene.dark ? scene.glass : paint('#ffe1a1'), 'M-46-48h28v26h-28zM26-48h24v26H26z'),
    path(paint('#5b3524'), 'M-8 0V-44H16V0z'),
    path(paint('#c99a68'), 'M-70 0H70V8H-70z'),
  ]}</g>`;
};

export const cabins: Motif = (scene) => {
  const { paint } = scene;
  // Just the second and third backdrops can be picked here. The two small cabins stand higher on
  // the sheet and come before the large one, which makes them look further away.
  return [
    scene.random.pick(backdrops.slice(1, 3))(scene),
    pineFrame(scene, paint('#2d6b5c', 0.12), 270),
    hills(scene, paint('#67a368'), 264, 16),
    cabin(scene, 220, 272, 0.7),
    cabin(scene, 520, 276, 0.75),
    path(paint('#e6cc9c'), 'M350 300Q330 330 260 366H460Q400 330 384 300z'),
    cabin(scene, 360, 304, 1.2),
    pineFrame(scene, paint('#173f43'), 372),
  ].join('');
};

/** A family house with porch, garden and a background. */
export const house: Motif = (scene) => {
  const { paint, random } = scene;
  const wall = paint(random.pick(['#fbf1de', '#f4c76a', '#8fc7c0', '#eda58a', '#f3dcc8', '#a9c4dd']));
  const door = paint(random.pick(['#2f7f86', '#c4513f', '#38629a', '#7b4a34']));
  const roof = paint(random.pick(['#b5563a', '#c98d4b', '#58687a', '#9a4b45']));
  // The fence has nine pickets, 20 apart, with 200 added from the sixth on: they stand at 130 to
  // 210 and at 430 to 490. The gap leaves room for the path that widens from the door, and the two
  // rails end at the same gap.
  return [
    random.pick(backdrops)(scene),
    path(paint('#6fae66'), 'M0 270Q200 240 400 258T720 258V360H0z'),
    tree(scene, 176, 290, 130, '#37845a'),
    random.chance() ? palm(scene, 560, 300, 210, 20) : tree(scene, 566, 292, 150),
    box(wall, 230, 190, 260, 116),
    path(roof, 'M206 194L262 126H458L514 194z'),
    path(wall, 'M318 166L360 118L402 166V194H318z'),
    path(roof, 'M304 172L360 106L416 172L406 178L360 124L314 178z'),
    path(paint('#ffffff'), 'M342 186v-26q18-18 36 0v26zM252 216h54v50h-54zM414 216h54v50h-54z'),
    path(
      scene.glass,
      'M347 182v-20q13-13 26 0v20zM257 221h20v40h-20zm24 0h20v40h-20zM419 221h20v40h-20zm24 0h20v40h-20z',
    ),
    path(door, 'M336 306v-84h48v84zM242 214h10v54h-10zm64 0h10v54h-10zM404 214h10v54h-10zm64 0h10v54h-10z'),
    disc('#ffe2a0', 376, 266, 3),
    path(
      paint('#e05b83'),
      'M250 274h58l-4-10q-8-8-14 0q-8-10-14 0q-8-8-14 0q-10-6-12 10M412 274h58l-4-10q-8-8-14 0q-8-10-14 0q-8-8-14 0q-10-6-12 10',
    ),
    path(paint('#e7d3ad'), 'M324 306h72Q420 330 480 362H240Q310 330 324 306'),
    path(
      paint('#fff8ea'),
      repeat(9, (index) => svg`M${130 + index * 20 + (index > 4 ? 200 : 0)} 338v-30l5-6l5 6v30z`) +
        'M124 316h106v6H124zM424 316h90v6h-90z',
    ),
    path(paint('#3f8a55'), 'M0 360Q20 322 66 330T150 360zM560 360q20-40 70-30t90 0v30z'),
  ].join('');
};

/** A made bed under a window; `view` is what the guest sees in the morning. */
export const room: Motif = ({ random }) => {
  // The view gets a scene of its own with a new time of day, drawn from the same random numbers.
  // The scene passed in supplies nothing else, and the room's colours are used unpainted, so it
  // stays bright even if it is dusk outside.
  const view = createScene(random);
  const [wall, cloth, deep] = random.pick([
    ['#f3e3d0', '#e07a5f', '#b9573f'],
    ['#dfeae6', '#2f8f8b', '#1f6b6b'],
    ['#f4ead2', '#e2a33d', '#b97d25'],
    ['#e6e4ef', '#6c7bb5', '#4a5790'],
    ['#f5dfdc', '#c9587c', '#9c3d5d'],
  ]);
  // The window is a nested svg that shows a whole backdrop in 272 × 150. "slice" fills it by
  // height: the scale is 150 / 360, the drawing becomes 300 wide, and 14 is cut off on either
  // side. The white frame lies under it with a border of 8; the bars and curtains go over it.
  return [
    gradient('wall', '#ffffff', wall),
    box(wall, 0, 0, 720, 360),
    box('url(#wall)', 0, 0, 720, 290, 'opacity=".45"'),
    path('#c89a6c', 'M0 290H720V360H0z'),
    line('#a97c50', 2, 'M0 312H720M0 336H720M90 290v22m200 24v24m260-70v22m-400 0v24m420 0v24', 'opacity=".5"'),
    path('#fff', 'M216 30H504V196H216z'),
    svg`<svg x="224" y="38" width="272" height="150" viewBox="0 0 720 360" preserveAspectRatio="xMidYMid slice">${random.pick(backdrops)(view)}</svg>`,
    path('#fff', 'M357 34h6v158h-6zM208 194h304v9H208z'),
    path(cloth, 'M190 20Q246 90 206 214H170V20zM530 20Q474 90 514 214H550V20z', 'opacity=".85"'),
    line(deep, 5, 'M160 20H560'),
    path(deep, 'M214 300V216Q214 196 236 196H484Q506 196 506 216V300z'),
    path('#fff', 'M232 262V228Q290 212 350 228V262zM370 262V228Q430 212 488 228V262z'),
    path(cloth, 'M310 264v-24q50-16 100 0v24z'),
    path('#fffaf2', 'M206 330V272Q206 256 224 256H496Q514 256 514 272V330z'),
    path(cloth, 'M206 330V288Q360 304 514 288V330z'),
    path(deep, 'M206 330H514V342H206z'),
    path('#9a6a42', 'M120 274h66v60h-66zM534 274h66v60h-66z'),
    line('#7a5030', 2, 'M120 302h66m348 0h66'),
    disc('#fff0b8', 153, 236, 54, 'opacity=".45"'),
    path('#fff3cd', 'M134 252l8-30h22l8 30z'),
    line('#7a5030', 4, 'M153 254v20'),
    path('#3f8a55', 'M567 258q-30-6-26-36q22 6 26 36q-8-34 10-50q12 24-10 50q8-28 32-26q0 24-32 26'),
    path('#fff', 'M554 256h26l-4 18h-18z'),
  ].join('');
};
