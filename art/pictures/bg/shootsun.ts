/*
 * Makes a desert at evening in two separate pictures, so that something can be shown between the
 * background and the land in front. Both use the same cactus.
 */
import { group, line, path } from '../../draw';
import { front, landscape } from '../../draw/landscape';

/**
 * Drawn around a foot at (0, 0), so a larger size makes it grow upwards from (x, y) instead of
 * moving it off the ground.
 */
const cactus = (x: number, y: number, size: number) =>
  group(
    path('M-16 0V-150Q-16 -168 0 -168T16 -150V0Z', '#5E8F6A') +
      line('M-14 -60H-40Q-50 -60 -50 -72V-104M14 -40H38Q50 -40 50 -54V-90', '#5E8F6A', 22) +
      line('M-6 -140V-20M6 -120V-10', '#7FB28A', 5),
    x,
    y,
    size,
  );
/**
 * Each M starts a new crack at a fixed point; the l steps after it are relative.
 */
const cracks = line(
  'M120 850l60 26l10 40l70 14M420 900l50 -18l64 22l16 36M900 860l40 30l70 -8l30 34M1380 880l70 16l26 40M1700 850l30 30l66 4' +
    'M-100 880l60 20l20 38M260 1000l70 -14l50 26M1100 1000l80 -20l60 24M1600 1010l60 -20',
  '#C27A5E',
  7,
);

export default {
  shootsun: landscape('evening', {
    shapes: {
      far: [
        [-240, 560],
        [100, 470],
        [520, 590],
        [960, 500],
        [1400, 600],
        [1820, 480],
        [2160, 560],
      ],
      middle: [
        [-240, 690],
        [300, 640],
        [900, 700],
        [1500, 650],
        [2160, 700],
      ],
    },
    behind: '',
    middle: cactus(250, 690, 0.9) + cactus(1690, 700, 1.1),
  }),
  /** The land in front, behind which the suns set. */
  'shootsun-front': front('#D98B6A', cracks + cactus(-120, 860, 1.2) + cactus(2040, 860, 1.1), 460),
};
