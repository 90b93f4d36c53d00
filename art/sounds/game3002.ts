import type { Played } from '../score';

export default {
  buzz: {
    notes: [
      {
        at: 0,
        on: 'voice',
        pitch: 190,
        glide: [235, 220, 260, 210],
        ms: 760,
        mouth: 'm',
        head: 0.5,
        rough: 0.7,
        shake: [26, 0.05],
        swell: [0.2, 1, 0.8, 0.2],
      },
      { at: 700, on: 'marimba', pitch: 'E5', level: 0.7 },
    ],
    loudness: -4,
  },
} satisfies Record<string, Played>;
