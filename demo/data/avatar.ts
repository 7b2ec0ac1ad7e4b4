import { crc32, deflateSync } from 'node:zlib';

const SIZE = 96;

type Colour = [red: number, green: number, blue: number];

const backgrounds: Colour[] = [
  [207, 232, 228],
  [251, 224, 195],
  [217, 227, 246],
  [231, 224, 243],
];
const clothes: Colour[] = [
  [47, 143, 139],
  [228, 102, 90],
  [74, 111, 168],
];
const hairs: Colour[] = [
  [61, 42, 34],
  [42, 29, 26],
  [138, 90, 52],
];
const skins: Colour[] = [
  [238, 189, 148],
  [192, 132, 87],
  [219, 162, 117],
];

function chunk(type: string, data: Buffer): Buffer {
  const content = Buffer.concat([Buffer.from(type), data]);
  const [length, check] = [data.length, crc32(content)].map((number) => {
    const bytes = Buffer.alloc(4);
    bytes.writeUInt32BE(number);
    return bytes;
  });
  return Buffer.concat([length, content, check]);
}

const drawn = new Map<number, string>();

/** Head and shoulders as a PNG in base64: the app shows the pictures of users as nothing else. */
export function avatar(id: number): string {
  const picture = drawn.get(id) ?? draw(id);
  drawn.set(id, picture);
  return picture;
}

function draw(id: number): string {
  const discs: [colour: Colour, x: number, y: number, radius: number][] = [
    [clothes[id % 3], 48, 104, 38],
    [hairs[(id + 1) % 3], 48, 37, 23],
    [skins[id % 3], 48, 43, 19],
  ];
  const pixel = (x: number, y: number): Colour =>
    discs.reduce<Colour>(
      (under, [colour, cx, cy, radius]) => {
        const cover = Math.min(1, Math.max(0, radius - Math.hypot(x - cx, y - cy)));
        return under.map((part, index) => part + (colour[index] - part) * cover) as Colour;
      },
      backgrounds[id % 4],
    );
  // Each line begins with a byte for "unfiltered".
  const lines = Array.from({ length: SIZE }, (_, y) => [
    0,
    ...Array.from({ length: SIZE }, (_, x) => pixel(x, y)).flat(),
  ]);
  const header = Buffer.from([0, 0, 0, SIZE, 0, 0, 0, SIZE, 8, 2, 0, 0, 0]);
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(Buffer.from(lines.flat()))),
    chunk('IEND', Buffer.alloc(0)),
  ]).toString('base64');
}
