/*
 * Draws every monster once for each mood or turn and combines both into keys such as green-blink,
 * dcr-2 or food3-ouch, so a longer list yields more pictures.
 */
import { eater, slime, whirl, type SlimeMood } from '../../../figures/castle';

const moods: SlimeMood[] = ['happy', 'giggle', 'blink', 'ouch'];

export default {
  ...Object.fromEntries(
    (['green', 'purple'] as const).flatMap((kind) => moods.map((mood) => [`${kind}-${mood}`, slime(kind, mood)])),
  ),
  'dcr-happy': whirl(0),
  ...Object.fromEntries([1, 2, 3].map((turn) => [`dcr-${turn}`, whirl(turn)])),
  'dcr-ouch': whirl(1, 'ouch'),
  ...Object.fromEntries(
    [1, 2, 3, 4, 5].flatMap((map) =>
      (['happy', 'giggle', 'ouch'] as const).map((mood) => [`food${map}-${mood}`, eater(map, mood)]),
    ),
  ),
};
