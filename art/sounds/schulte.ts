// Hooves on stone, one note higher on each ledge.
import { rising } from '../music/notes';

export default rising('hop', (pitch) => ({
  notes: [
    { at: 0, on: 'wood', pitch: 'E5', level: 0.5 },
    { at: 60, on: 'wood', pitch: 'G5', level: 0.35 },
    { at: 0, on: 'marimba', pitch, level: 0.8 },
  ],
  loudness: -4,
}));
