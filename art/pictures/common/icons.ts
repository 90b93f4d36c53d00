// Line icons, in ink for paper and gold, in white for night.
import { line, svg } from '../../draw';
import { tokens } from '../../tokens';

const lines = {
  back: 'M29 10L14 24L29 38',
  bell: 'M12 33H36L33 28V20A9 9 0 0 0 15 20V28ZM21 38Q24 41 27 38',
  check: 'M10 25L20 35L38 14',
  clock: 'M24 8A16 16 0 1 0 24 40A16 16 0 1 0 24 8ZM24 16V25L30 29',
  close: 'M13 13L35 35M35 13L13 35',
  del: 'M17 12H40V36H17L6 24ZM23 19L33 29M33 19L23 29',
  ear: 'M15 20A10 10 0 1 1 34 20C34 28 27 28 27 34A6 6 0 0 1 16 35M20 20A5 5 0 1 1 29 20C29 24 25 24 25 28',
  eye: 'M6 24Q24 6 42 24Q24 42 6 24ZM24 19A5 5 0 1 0 24 29A5 5 0 1 0 24 19Z',
  flag: 'M13 41V8M13 10H36L30 18L36 26H13',
  flash: 'M27 7L13 27H23L20 41L35 20H25Z',
  game: 'M15 15H33A9 9 0 0 1 42 26L40 33Q36 38 32 32L30 29H18L16 32Q12 38 8 33L6 26A9 9 0 0 1 15 15ZM16 19V25M13 22H19M31 22H32',
  help: 'M17 18Q17 10 24 10Q31 10 31 17Q31 22 24 25V29M24 36V37',
  home: 'M9 23L24 10L39 23M14 21V37H34V21',
  key: 'M18 22A8 8 0 1 0 18 38A8 8 0 1 0 18 22ZM23 25L38 10M32 16L38 22',
  list: 'M18 13H39M18 24H39M18 35H39M9 13H10M9 24H10M9 35H10',
  lock: 'M14 22H34V38H14ZM18 22V16A6 6 0 0 1 30 16V22',
  minus: 'M11 24H37',
  mute: 'M9 19V29H15L24 36V12L15 19ZM31 20L39 28M39 20L31 28',
  next: 'M19 10L34 24L19 38',
  pause: 'M17 12V36M31 12V36',
  plus: 'M24 11V37M11 24H37',
  redo: 'M12 38L14 29L32 11L39 18L21 36Z',
  replay: 'M36 17A15 15 0 1 0 39 25M37 8V18H27',
  scroll: 'M14 10H34M14 20H34M14 30H26M34 27V39M29 34L34 39L39 34',
  set: 'M10 15H22M30 15H38M10 33H18M26 33H38M26 10V20M22 28V38',
  share: 'M24 30V9M15 17L24 9L33 17M11 26V38H37V26',
  sound: 'M9 19V29H15L24 36V12L15 19ZM31 18Q35 24 31 30M36 13Q43 24 36 35',
  table: 'M9 10H39V38H9ZM9 20H39M9 29H39M19 10V38M29 10V38',
  up: 'M10 30L24 15L38 30',
  user: 'M24 9A7 7 0 1 0 24 23A7 7 0 1 0 24 9ZM10 39Q12 28 24 28Q36 28 38 39',
};

/** As large as the largest button shows them. */
const size = 58;
const icon = (d: string, fill: string) => svg(size, size, line(d, fill, 5.5), '0 0 48 48');

export default Object.fromEntries(
  Object.entries(lines).flatMap(([name, d]) => [
    [`icon-${name}`, icon(d, tokens.color.ink)],
    [`icon-${name}-white`, icon(d, tokens.color.white)],
  ]),
);
