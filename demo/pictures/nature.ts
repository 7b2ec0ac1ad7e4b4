/*
 * Draws the natural parts from which scenes are put together, such as sky, land, mountains, water
 * and trees, each as a string of SVG. Since y grows downwards, heights are subtracted from a base
 * line. The irregular shapes come from the scene's Random, so the order of calls affects the
 * result. The sky, its clouds and the water use fixed ids for their gradients and shapes, so each
 * can appear once in a picture, and haze once for each y.
 */
import { HEIGHT, mix, Motif, Scene, WIDTH } from './scene';
import { box, disc, gradient, line, path, repeat, svg } from './svg';

/** Sky with sun or moon, and with clouds, birds or stars by the time of day. */
export function sky(scene: Scene, horizon = 215): string {
  const { sky: colours, sun, sunHeight, dark, random } = scene;
  // A sunHeight of 0 puts the sun 10 above the horizon, and 1 puts it at y 50 whatever the horizon
  // is.
  const [x, y] = [random.between(230, 490), horizon - 10 - sunHeight * (horizon - 60)];
  // A dark sky with a low sunHeight still has a sun, with clouds as well as stars.
  const moon = dark && sunHeight > 0.5;
  // The sky reaches 10 below the horizon so that land with an uneven edge has something behind it.
  // The glow lies under the disc, and the clouds pass in front of both.
  return [
    gradient('sky', ...colours),
    box('url(#sky)', 0, 0, WIDTH, horizon + 10),
    svg`<radialGradient id="glow"><stop stop-color="${sun}" stop-opacity=".75"/><stop offset="1" stop-color="${sun}" stop-opacity="0"/></radialGradient>`,
    dark ? stars(scene, horizon) : '',
    disc('url(#glow)', x, y, moon ? 90 : 190),
    disc(sun, x, y, moon ? 20 : 34 - sunHeight * 14),
    moon ? '' : clouds(scene, horizon),
    dark ? '' : birds(scene),
  ].join('');
}

/**
 * A line of length zero shows just its cap, which makes a dot. Stars stay in the upper 70% of the
 * sky.
 */
const stars = ({ random }: Scene, horizon: number): string =>
  line(
    '#fff',
    2.2,
    repeat(18, () => svg`M${random.between(12, WIDTH)} ${random.between(12, horizon * 0.7)}h0`),
    'opacity=".75"',
  );

/**
 * The cloud is defined once and used three times, which keeps the picture small.
 */
const clouds = ({ sky: [, middle, low], random }: Scene, horizon: number): string =>
  [
    svg`<defs><g id="cloud" fill="${mix(mix(middle, low, 0.6), '#ffffff', 0.5)}">`,
    '<path d="M0 0a12 12 0 0 1 4-23a24 24 0 0 1 44-9a19 19 0 0 1 33 9a12 12 0 0 1 5 23z" opacity=".7"/>',
    '<path d="M-34 8h150a5 5 0 0 0 0-9h-150a5 5 0 0 0 0 9" opacity=".45"/></g></defs>',
    repeat(3, (index) => {
      // Each cloud starts in its own section of 240, so the left ends lie within 0 to 130, 240 to
      // 370 and 480 to 610. The horizon must be below about y 91 for the range of heights to be in
      // order.
      const [x, y] = [random.between(0, 130) + index * 240, random.between(50, horizon * 0.55)];
      return svg`<use href="#cloud" transform="translate(${x} ${y}) scale(${random.between(0.6, 1.3)})"/>`;
    }),
  ].join('');

const birds = ({ sky: [top], random }: Scene): string => {
  const [x, y] = [random.between(260, 420), random.between(60, 110)];
  // The second bird flies 9 above the first and the third 8 below it. Each is 20 wide, which
  // leaves 2 between neighbours.
  return line(
    mix(top, '#1c2b4a', 0.6),
    2,
    repeat(3, (index) => svg`M${x + index * 22} ${y - (index % 2) * 13 + index * 4}q6-7 10 0q5-7 10 0`),
    'opacity=".7"',
  );
};

/** Haze between the far and the near parts of a scene. */
export const haze = ({ sky: [, , horizon] }: Scene, y: number, height: number, opacity = 0.7): string =>
  svg`<linearGradient id="haze${y}" x2="0" y2="1"><stop stop-color="${horizon}" stop-opacity="0"/><stop offset="1" stop-color="${horizon}" stop-opacity="${opacity}"/></linearGradient>` +
  box(`url(#haze${y})`, 0, y, WIDTH, height);

/** Rolling land from `y` to the lower edge. */
export function hills({ random }: Scene, fill: string, y: number, height: number): string {
  const step = random.between(90, 170);
  // The wave starts up to one step left of the sheet, so that crests don't always fall in the same
  // places.
  const start = -random.between(0, step);
  // Counts pairs of steps, rounded up, so that the wave passes the right edge. A step of 100 from
  // -50 gives 4 pairs; with the first curve that makes 9 steps, ending at 850.
  const turns = Math.ceil((WIDTH - start) / step / 2);
  // Decides whether a dip or a crest comes first. Each t command mirrors the curve before it, so
  // the two alternate. A curve reaches half the height of its control point, so a height of 30
  // moves the edge 15 up and down.
  const first = random.chance() ? height : -height;
  return path(
    fill,
    svg`M${start} ${y}q${step / 2} ${first} ${step} 0${repeat(turns * 2, () => svg`t${step} 0`)}V${HEIGHT}H${start}z`,
  );
}

/** A mountain lit from the left; `snow` says how far down its cap reaches. */
export function mountain(
  scene: Scene,
  colour: string,
  x: number,
  base: number,
  width: number,
  height: number,
  snow = 0,
): string {
  const top = base - height;
  // The right slope is a little longer than the left one, which the cap has to follow.
  const [left, right] = [x - width / 2, x + width * 0.55];
  // The ends of the cap lie on the slopes because width and height shrink by the same share. For x
  // 300, top 100, width 400, height 200 and snow 0.5, the cap ends at y 200, from 200 to 410.
  const capLeft = x - (width / 2) * snow;
  const capRight = x + width * 0.55 * snow;
  const cap = top + height * snow;
  // The lower edge of the cap has six teeth: five relative lines, and a last one that goes to the
  // exact end on the right slope.
  const tooth = (capRight - capLeft) / 6;
  // The shade on the right is painted last, so it darkens the snow as well as the rock. Without
  // snow the cap is left out.
  return [
    path(colour, svg`M${left} ${base}L${x} ${top}L${right} ${base}z`),
    snow
      ? path(
          scene.paint('#ffffff'),
          svg`M${x} ${top}L${capLeft} ${cap}l${tooth}-${height * 0.07}l${tooth} ${height * 0.12}l${tooth}-${height * 0.13}l${tooth} ${height * 0.15}l${tooth}-${height * 0.13}L${capRight} ${cap}z`,
        )
      : '',
    path(
      mix(scene.tint, '#1f3763', 0.75),
      svg`M${x} ${top}l${width * 0.05} ${height * 0.24}l-${width * 0.07} ${height * 0.2}l${width * 0.1} ${height * 0.26}L${x + width * 0.02} ${base}H${right}z`,
      'opacity=".24"',
    ),
  ].join('');
}

/** Jagged mountains far behind everything else. */
export function ridge({ random }: Scene, fill: string, y: number, height: number): string {
  const step = WIDTH / 12;
  // Points with an odd index rise by 55 to 100% of the height and the others by at most 45%, so
  // peaks and gaps always alternate. The 13 points, 60 apart, reach from edge to edge.
  return path(
    fill,
    svg`M0 ${HEIGHT}V${y}${repeat(13, (index) => svg`L${index * step} ${y - random.between(index % 2 ? 0.55 : 0, index % 2 ? 1 : 0.45) * height}`)}V${HEIGHT}z`,
  );
}

/** Water from the horizon to the lower edge, with the light lying on it. */
export function water(scene: Scene, y: number, near = '#1691a8', far = '#5fc4d0'): string {
  const { random, paint, sun } = scene;
  return [
    gradient('water', paint(far, 0.35), paint(mix(far, near, 0.5)), paint(near)),
    box('url(#water)', 0, y, WIDTH, HEIGHT - y),
    line(
      sun,
      2.5,
      repeat(16, (index) => {
        // Squaring the depth crowds the glints near the horizon. With y 205, the first lies at 210
        // and the eighth, at half depth, at 248. They also grow wider and spread farther from the
        // middle as they come closer.
        const depth = (index + 1) / 16;
        const width = random.between(10, 30 + depth * 60);
        return svg`M${360 - width / 2 + random.between(-200, 200) * depth} ${Math.round(y + 4 + depth * depth * (HEIGHT - y))}h${width}`;
      }),
      'opacity=".45"',
    ),
  ].join('');
}

/** A palm that grows from (x, y) and leans sideways by `lean`. */
export function palm({ paint, random }: Scene, x: number, y: number, height: number, lean: number): string {
  const [cx, cy] = [x + lean, y - height];
  const leaf = (degrees: number): string => {
    const length = height * random.between(0.42, 0.5);
    // An angle of 0 points to the right and -90 straight up.
    const [dx, dy] = [Math.cos((degrees * Math.PI) / 180) * length, Math.sin((degrees * Math.PI) / 180) * length];
    const drop = length * 0.3;
    // The second curve ends with the exact opposite of the first, so the leaf closes at the crown.
    // For a length of 90 at 0 degrees, the drop is 27: the leaf arches upwards and its tip hangs
    // about 16 below the crown.
    return svg`M${cx} ${cy}q${dx * 0.55} ${dy * 0.6 - drop} ${dx} ${dy + drop * 0.6}q${-dx * 0.35} ${-dy * 0.35 - drop * 0.62} ${-dx} ${-dy - drop * 0.6}`;
  };
  const width = height * 0.035;
  // The crown covers the top of the trunk, with the dark leaves behind the light ones. The trunk
  // narrows from 2.8 times the width at the foot to the width itself at the top.
  return [
    path(
      paint('#8a6242'),
      svg`M${x - width * 1.3} ${y}Q${x} ${y - height * 0.6} ${cx - width / 2} ${cy}h${width}Q${x + width * 2.6} ${y - height * 0.6} ${x + width * 1.5} ${y}z`,
    ),
    path(paint('#1f6b4c'), [-165, -100, -20, 18, 165].map(leaf).join('')),
    path(paint('#37965c'), [-140, -70, -42, 0, 182].map(leaf).join('')),
    path(paint('#6b4527'), svg`M${cx - 7} ${cy + 4}a5 5 0 1 0 1 0m10 1a5 5 0 1 0 1 0`),
  ].join('');
}

/** Pines side by side: where each stands and how high it is. */
export const pines = (fill: string, trees: [x: number, y: number, height: number][]): string =>
  path(
    fill,
    trees
      .map(([x, y, height]) => {
        const [side, tier] = [height * 0.14, height * 0.33];
        // The outline goes down the right side in three tiers, stepping in by half a side after
        // each of the first two, and comes back up as a mirror image. A pine of height 100 is 28
        // wide on each side at the foot. All trees share one path element.
        return svg`M${x} ${y - height}l${side} ${tier}h${-side / 2}l${side} ${tier}h${-side / 2}l${side} ${tier}H${x - side * 2}l${side}-${tier}h${-side / 2}l${side}-${tier}h${-side / 2}z`;
      })
      .join(''),
  );

/** A row of pines along the lower edge, low in the middle so that it frames the view. */
export const pineFrame = ({ random }: Scene, fill: string, y = 366): string =>
  pines(
    fill,
    Array.from({ length: 13 }, (_, index) => {
      const x = index * 60 + random.between(-16, 16);
      // The power of 1.6 keeps the middle low for longer than a straight slope would. A tree at
      // 360 is 34 high, one at 180 about 64 to 83, and one at the edge 124 to 184. The default y
      // of 366 puts the feet below the sheet.
      return [x, y, 34 + (Math.abs(x - 360) / 360) ** 1.6 * random.between(90, 150)];
    }),
  );

/** A round treetop with its light side. */
export const tree = ({ paint }: Scene, x: number, y: number, size: number, green = '#3f8f55'): string =>
  line(paint('#6d4a33'), size * 0.12, svg`M${x} ${y}v${-size * 0.7}`) +
  disc(paint(green), x, y - size, size * 0.5) +
  disc(paint('#9cc96b'), x - size * 0.13, y - size * 1.12, size * 0.27, 'opacity=".45"');

/** Backgrounds of vehicles and houses. */
export const backdrops: Motif[] = [
  (scene) => sky(scene) + water(scene, 205),
  (scene) =>
    sky(scene, 230) +
    ridge(scene, scene.paint('#6d8fb0', 0.45), 190, 90) +
    hills(scene, scene.paint('#5d9a6e', 0.2), 225, 34),
  (scene) =>
    sky(scene, 230) +
    mountain(scene, scene.paint('#7387a8', 0.25), 300, 240, 460, 170, 0.3) +
    hills(scene, scene.paint('#4d8f73', 0.15), 228, 26),
  (scene) =>
    sky(scene, 230) +
    ridge(scene, scene.paint('#c4694a', 0.4), 205, 80) +
    hills(scene, scene.paint('#d99a5c', 0.15), 228, 24),
];
