/*
 * Draws cars, a coach and a plane as strings of SVG. Each car outline is plain data, and one
 * function turns it into layered shapes around the origin. The scene functions then scale and move
 * that group over a road or an old town. The scene passed in supplies the random choices and the
 * colour functions, so nothing is drawn until a motif is called. The plane shares only the list of
 * paints and has its own shapes.
 */
import { backdrops, sky } from './nature';
import { Motif, Scene } from './scene';
import { box, disc, group, line, path, repeat, svg } from './svg';
import { oldTown } from './towns';

/**
 * Has a name because the plane compares paints with it to leave it out.
 */
const white = '#f5f1e6';
const paints = ['#e4573d', '#f2a93b', '#2a9d94', '#3f78b5', white, '#c94f7c', '#7ea66a'];

/**
 * The centre lies one radius above the ground, so the tyre touches y = 0. A radius of 29 puts the
 * centre at y = -29, with a rim of about 16 and a hub of about 6.
 */
const wheel = (x: number, radius: number): string =>
  disc('#22303c', x, -radius, radius) +
  disc('#d9dfe2', x, -radius, radius * 0.55) +
  disc('#7c8a94', x, -radius, radius * 0.2);

/** The shapes of a vehicle that stands on the origin and faces right. */
interface Body {
  /**
   * Path data for the filled outline. It also serves as a clip for the shading.
   */
  shell: string;
  /**
   * Filled with the scene's glass and used again as a clip for the reflections.
   */
  windows: string;
  /**
   * Drawn as thin lines, not filled, so open paths are fine here.
   */
  details: string;
  wheels: [back: number, front: number, radius: number];
  /** The position of the headlight. */
  nose: number;
}

/**
 * The ground is y = 0 and heights are negative. With satisfies, each entry is checked against Body
 * while the exact keys stay known, so a misspelt body name fails to compile.
 */
const bodies = {
  compact: {
    shell: 'M-142-26Q-150-70-134-86Q-112-134-80-138H16Q50-136 78-92L128-80Q146-74 144-26z',
    windows: 'M-116-90Q-100-124-78-126H-32V-90zM-22-126H14Q38-124 60-90H-22z',
    details: 'M-27-126V-34M-50-76h14M64-92H-128',
    wheels: [-84, 84, 29],
    nose: 142,
  },
  saloon: {
    shell: 'M-176-26Q-182-74-160-80L-108-88Q-78-128-44-130H28Q64-128 96-88L154-78Q178-70 174-26z',
    windows: 'M-92-88Q-68-118-42-120H-12V-88zM-2-120H26Q52-118 78-88H-2z',
    details: 'M-7-120V-34M-34-74h14M70-74h14M-150-82H92',
    wheels: [-104, 106, 29],
    nose: 172,
  },
  offRoad: {
    shell: 'M-164-36V-96Q-162-150-140-152H22Q44-150 66-106L142-94Q160-90 160-36z',
    windows: 'M-148-106V-134Q-146-140-138-140H-92V-106zM-82-140H-32V-106H-82zM-22-140H20Q34-138 50-106H-22z',
    details: 'M-87-140V-44M-27-140V-44M-52-88h14M-130-160H10M-110-160v8M-20-160v8',
    wheels: [-100, 100, 35],
    nose: 158,
  },
  open: {
    shell: 'M-172-26Q-178-72-156-80L-96-90H56L150-78Q176-70 172-26z',
    windows: 'M42-92L18-128H26L66-92z',
    details: 'M-30-88V-34M46-88V-34M-18-72h14M-90-90q8-24 22 0m26 0q8-24 22 0',
    wheels: [-104, 106, 29],
    nose: 172,
  },
  van: {
    shell: 'M-178-32V-152Q-176-172-154-172H72Q104-170 132-108L166-94Q180-88 178-32z',
    windows: 'M-160-116V-154H-92V-116zM-82-154H-14V-116H-82zM-4-154H70Q92-152 112-112L-4-112z',
    details: 'M-87-160V-40M-9-160V-40M-34-96h14M-170-100H140',
    wheels: [-110, 112, 31],
    nose: 176,
  },
  bus: {
    shell: 'M-196-30V-172Q-196-190-178-190H168Q188-190 192-160L198-30z',
    windows: 'M-184-112V-164Q-184-172-176-172H106V-112zM150-172H166Q176-172 180-150L182-98H150zM114-172h28V-40h-28z',
    details: 'M-128-172v60M-70-172v60M-12-172v60M46-172v60M128-172V-40',
    wheels: [-118, 78, 31],
    nose: 195,
  },
} satisfies Record<string, Body>;

/**
 * Later strips cover earlier ones: the asphalt starts at y = 284 and hides the lower part of the
 * green strip, which runs from 262 to 300.
 */
const road = ({ paint }: Scene): string =>
  path(paint('#7fb06a'), 'M0 262H720V300H0z') +
  path(paint('#5c6672'), 'M0 284H720V360H0z') +
  path(paint('#f1e6cf'), 'M0 284H720V289H0z') +
  svg`<path stroke="${paint('#f7e3a8')}" stroke-width="5" stroke-dasharray="46 34" d="M0 344H720"/>`;

/** Draws a vehicle on the origin. Callers move it into place. */
const vehicle = ({ paint, glass }: Scene, { shell, windows, details, wheels, nose }: Body, colour: string): string => {
  const [back, front, radius] = wheels;
  // The order is the stacking order: shadow, shell, shading, windows, reflections, lines,
  // headlight, wheels. The shading bands and the reflections are wider than the vehicle and rely
  // on the clip paths to cut them to shape. The ids shell and pane are fixed, so a picture should
  // hold one vehicle only. For a nose of 142, the shadow reaches 150 to each side and the top edge
  // of the headlight runs from 128 to 142.
  return [
    svg`<ellipse cy="1" rx="${nose + 8}" ry="9" fill="#1c2733" opacity=".35"/>`,
    path(paint(colour), shell),
    svg`<clipPath id="shell"><path d="${shell}"/></clipPath><g clip-path="url(#shell)">`,
    box('#1c2733', -210, -52, 420, 60, 'opacity=".14"'),
    box('#fff', -210, -200, 420, 40, 'opacity=".22"'),
    '</g>',
    path(glass, windows),
    svg`<clipPath id="pane"><path d="${windows}"/></clipPath>`,
    path('#fff', 'M-150-60L-90-200H-60L-120-60zM10-60L70-200H86L26-60z', 'opacity=".22" clip-path="url(#pane)"'),
    line('#1c2733', 2, details, 'opacity=".45"'),
    path('#ffe9a8', svg`M${nose - 14}-72h14l2 14h-14z`),
    wheel(back, radius),
    wheel(front, radius),
  ].join('');
};

/**
 * The wheels stand at y = 326, between the edge of the road at 289 and the dashes at 344. At size
 * 1.1, a nose of 142 ends about 156 to the right of the middle.
 */
const onTheRoad =
  (body: Body, size = 1.1): Motif =>
  (scene) =>
    scene.random.pick(backdrops)(scene) +
    road(scene) +
    group(svg`translate(360 326) scale(${size})`, vehicle(scene, body, scene.random.pick(paints)));

/** An old town with a car parked in front. */
export const parkedCar: Motif = (scene) =>
  oldTown(scene) + group('translate(360 346) scale(.95)', vehicle(scene, bodies.open, scene.random.pick(paints)));

export const compact = onTheRoad(bodies.compact);
export const saloon = onTheRoad(bodies.saloon);
export const offRoad = onTheRoad(bodies.offRoad);
export const convertible = onTheRoad(bodies.open);
export const van = onTheRoad(bodies.van);

/**
 * At the default size, the roof at 190 would rise 209 above the road. This size keeps it near 180.
 */
export const coach = onTheRoad(bodies.bus, 0.95);

/** Above the clouds. */
export const plane: Motif = (scene) => {
  const { paint, random } = scene;
  // The fuselage is almost white, so a white stripe would hardly show on it.
  const colour = paint(random.pick(paints.filter((one) => one !== white)));
  // Ten arcs of 74 make 740, enough to pass the right edge at 720. Each arc returns to height y,
  // and the outline then drops to 360 and closes. A curve rises half as high as its control point,
  // so the bumps are 15 to 30 high.
  const cloudBank = (y: number, opacity: number): string =>
    path(
      '#fff',
      svg`M0 360V${y}${repeat(10, () => svg`q${random.between(16, 40)}-${random.between(30, 60)} 74 0`)}V360z`,
      `opacity="${opacity}"`,
    );
  // The faint clouds lie behind the plane and the denser ones in front of it. Within the group,
  // the far wing comes before the fuselage and the near wing after it, which gives the depth. The
  // negative rotation lifts the nose.
  return [
    sky(scene, 350),
    cloudBank(300, 0.35),
    group(
      'translate(360 176) rotate(-9)',
      path(paint('#b9c6d2'), 'M10-14L-46-92H-22L66-14z'),
      path(colour, 'M-188-18L-222-92H-184L-126-22z'),
      path(paint('#fdfcf8'), 'M-204-14Q-190-34-140-34H120Q176-32 200-2Q206 8 186 14Q150 26 110 26H-110Q-176 18-204-14'),
      path(paint('#c9d4de'), 'M-194-4Q-60 14 200 2Q200 12 186 14Q150 26 110 26H-110Q-166 20-194-4'),
      path(colour, 'M-199-8Q-60 10 201 0L200 6Q-60 18-186 0z'),
      path(paint('#34526a'), 'M150-22Q172-18 182-9H156z'),
      svg`<path stroke="${paint('#34526a')}" stroke-width="9" stroke-dasharray="7 9" d="M-120-17H130"/>`,
      path(paint('#e6edf2'), 'M40 8L-74 96H-42L96 12z'),
      path(colour, 'M-62 87L-74 96H-42L-30 87z'),
      path(paint('#8fa1b1'), 'M4 44h44q8 8 0 16H4z'),
      path(paint('#dfe7ed'), 'M-176-8L-226 18H-204L-136-4z'),
    ),
    cloudBank(332, 0.75),
  ].join('');
};
