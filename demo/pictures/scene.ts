import { Random } from './random';

/** Every scene is drawn on a sheet of this size; a square crop shows the middle half of it. */
export const WIDTH = 720;
export const HEIGHT = 360;

interface Light {
  /** From the zenith to the horizon. */
  sky: [string, string, string];
  sun: string;
  /** How high the sun stands, from 0 to 1. */
  sunHeight: number;
  /** The colour that is mixed into all others, and how much of it. */
  tint: string;
  strength: number;
}

export type TimeOfDay = 'morning' | 'day' | 'afternoon' | 'sunset' | 'dusk' | 'night';

const lights: Record<TimeOfDay, Light> = {
  morning: {
    sky: ['#7db4e6', '#f3cfc9', '#ffeccf'],
    sun: '#fffaf0',
    sunHeight: 0.35,
    tint: '#f7b9a0',
    strength: 0.14,
  },
  day: { sky: ['#2b95dc', '#7fcaf2', '#e2f5f8'], sun: '#fffdea', sunHeight: 0.75, tint: '#fff6d8', strength: 0.05 },
  afternoon: {
    sky: ['#4a9fd6', '#a8dbe8', '#ffe8bd'],
    sun: '#fff3c9',
    sunHeight: 0.5,
    tint: '#f2a24e',
    strength: 0.12,
  },
  sunset: {
    sky: ['#50407f', '#e0667f', '#ffc27a'],
    sun: '#fff1c4',
    sunHeight: 0.15,
    tint: '#7b2f63',
    strength: 0.36,
  },
  dusk: { sky: ['#1f2760', '#6c5596', '#f3a58d'], sun: '#ffe2bd', sunHeight: 0.05, tint: '#2b2560', strength: 0.52 },
  night: { sky: ['#0b1440', '#203573', '#5674ad'], sun: '#f6f2dd', sunHeight: 0.8, tint: '#0f1f52', strength: 0.62 },
};

export interface Scene extends Light {
  random: Random;
  /** True after sunset. */
  dark: boolean;
  /** The colour of windows: blue by day, lit after sunset. */
  glass: string;
  /** Applies the light and the haze to a colour. A distance of 0 is near; at 1 the colour is that of the sky. */
  paint(colour: string, distance?: number): string;
}

export type Motif = (scene: Scene) => string;

export function mix(from: string, to: string, share: number): string {
  const channel = (start: number): string => {
    const [a, b] = [from, to].map((colour) => parseInt(colour.slice(start, start + 2), 16));
    return Math.round(a + (b - a) * share)
      .toString(16)
      .padStart(2, '0');
  };
  return `#${channel(1)}${channel(3)}${channel(5)}`;
}

/** Most scenes are by day. */
const usualTimes: TimeOfDay[] = [
  'dusk',
  'sunset',
  'morning',
  'afternoon',
  'afternoon',
  'afternoon',
  'day',
  'day',
  'day',
  'day',
];

export function createScene(random: Random, times: TimeOfDay[] = usualTimes): Scene {
  const time = random.pick(times);
  const light = lights[time];
  const dark = time === 'dusk' || time === 'night';
  const paint = (colour: string, distance = 0): string =>
    mix(mix(colour, light.tint, light.strength), light.sky[2], distance);
  return { ...light, random, dark, paint, glass: dark ? '#ffd98a' : paint('#54809a') };
}
