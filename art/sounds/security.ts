// Questions and explanations of the signs, and the school bell at the end of the way.
import type { Played, Recipe } from '../music/notes';
import { signs } from '../games/security';

const bell: Played = {
  notes: Array.from({ length: 10 }, (_, i) => ({
    at: i * 130,
    on: 'bell',
    pitch: i % 2 ? 'E6' : 'G6',
    level: 0.7 + 0.3 * Math.sin((i / 9) * Math.PI),
  })),
  loudness: -3,
};

export default {
  bell,
  ...Object.fromEntries(
    signs.flatMap(({ name, ask, answers, tell }, i) =>
      [name, tell, ask, ...answers].map((CN, part): [string, Recipe] => [`${i + 1}-${part}`, { say: { CN } }]),
    ),
  ),
} satisfies Record<string, Recipe>;
