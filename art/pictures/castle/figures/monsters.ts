import { slime, type SlimeMood } from '../../../castle';

const moods: SlimeMood[] = ['happy', 'giggle', 'blink', 'ouch'];

export default {
  ...Object.fromEntries(
    (['green', 'purple'] as const).flatMap((kind) => moods.map((mood) => [`${kind}-${mood}`, slime(kind, mood)])),
  ),
};
