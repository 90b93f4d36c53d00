// Flowers open one after the other.
import { rising } from '../music/notes';

export default rising('bloom', (pitch) => ({
  notes: [
    { at: 0, on: 'marimba', pitch, level: 0.8 },
    { at: 40, on: 'bell', pitch, level: 0.35 },
  ],
  loudness: -4,
}));
