import { line, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const slats = Array.from({ length: 8 }, (_, i) => `M-240 ${120 + i * 74}H2160`).join('');
const marks = Array.from({ length: 14 }, (_, i) => rect(i * 190 - 240, 748, 96, 26, 6, '#FFC533')).join('');

export default {
  /** A hall with its shutter and the ramp in front of it. */
  game3003: scene(
    rect(-240, 0, 2400, 1080, 0, '#F6E7CB') +
      line(slats, '#EBD5AC', 8) +
      rect(-240, 0, 2400, 70, 0, '#D9B177') +
      rect(-240, 64, 2400, 12, 0, '#B98A4F') +
      rect(-240, 736, 2400, 344, 0, '#8FA3B5') +
      rect(-240, 736, 2400, 50, 0, '#5A6E86') +
      marks +
      rect(-240, 786, 2400, 10, 0, '#A9BACA'),
  ),
};
