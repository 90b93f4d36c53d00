/*
 * Defines note lists for one drum per seat and a few effects, plus three spoken lines whose
 * translations are looked up while the module loads.
 */
import { txbm } from '../../lang/txbm';
import { hertz, rising, type Played, type Spoken } from '../music/notes';

const spoken = (CN: keyof typeof txbm): Spoken => {
  // The Chinese text is the row's key, and the row holds the other languages in exactly this
  // order.
  const [EN, KOR, RUS, JA] = txbm[CN]!;
  return { say: { CN, EN, KOR, RUS, JA } };
};

/**
 * In `roll` the gaps shrink from 93 to 55 ms while the level climbs from 0.45 to 0.97.
 */
export default {
  /** The drum of each seat, one note higher than the previous one. */
  ...rising('drum', (pitch) => ({
    notes: [
      { at: 0, on: 'bass', pitch: hertz(pitch) / 2, level: 1 },
      { at: 0, on: 'marimba', pitch: hertz(pitch) / 2, level: 0.5 },
      { at: 0, on: 'knock', pitch: 190, level: 0.8 },
    ],
  })),
  /** The drummer's own drum. */
  beat: {
    notes: [
      { at: 0, on: 'bass', pitch: 'G3', level: 1 },
      { at: 0, on: 'knock', pitch: 190, level: 1 },
    ],
    loudness: -6,
  },
  roll: {
    notes: Array.from({ length: 14 }, (_, i) => ({
      at: Math.round(95 * i - 1.6 * i * i),
      on: i % 2 ? ('knock' as const) : ('bass' as const),
      pitch: i % 2 ? 190 : 'G3',
      level: 0.45 + i * 0.04,
    })),
  },
  splash: {
    notes: [
      { at: 0, on: 'paper', pitch: 900, ms: 420, rise: 2.4, level: 1 },
      { at: 90, on: 'brush', pitch: 3400, level: 0.5 },
      { at: 210, on: 'brush', pitch: 4300, level: 0.4 },
    ],
    loudness: -4,
  },
  look: spoken('记住大家的座位！'),
  alike: spoken('小心，有的长得很像！'),
  ask: spoken('谁坐在第一个座位？'),
} satisfies Record<string, Played | Spoken>;
