import { lollipop } from '../../lang/zhbbt';
import type { Note, Played, Spoken } from '../score';

const question = '在哪个盒子里？';
const [EN, KOR, RUS, JA] = lollipop[question] as [string, string, string, string];

const caw = (at: number, level: number): Note => ({
  at,
  on: 'voice',
  pitch: 330,
  glide: [430, 390, 300],
  ms: 240,
  mouth: 'q a a',
  head: 0.7,
  rough: 0.6,
  breath: 0.1,
  swell: [0.6, 1, 0.4],
  level,
});
const flap = (at: number): Note => ({ at, on: 'paper', pitch: 520, ms: 110, rise: 2.2, level: 0.7 });

export default {
  caw: { notes: [caw(0, 1), caw(330, 0.8)], loudness: -4 },
  /** Wings, from the hat to a box. */
  flap: { notes: [0, 150, 300, 450].map(flap), loudness: -6 },
  /** A lollipop breaks. */
  crack: {
    notes: [
      { at: 0, on: 'wood', pitch: 1900 },
      { at: 26, on: 'wood', pitch: 1300, level: 0.7 },
      { at: 30, on: 'brush', pitch: 3200, level: 0.8 },
    ],
  },
  ask: { say: { CN: question, EN, KOR, RUS, JA } },
} satisfies Record<string, Played | Spoken>;
