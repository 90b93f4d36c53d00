// Each star plays a higher note.
import { rising } from '../music/notes';

export default rising('glow', (pitch) => ({
  notes: [
    { at: 0, on: 'marimba', pitch: 'G4', level: 0.6 },
    { at: 110, on: 'marimba', pitch, level: 0.8 },
    { at: 230, on: 'bell', pitch, level: 0.6 },
  ],
}));
