import { readFileSync } from 'node:fs';
import path from 'node:path';
import beads from '../common/beads';

/** Parts that the shell shares with the game pages, which take them from an atlas. */
const names = [
  'mascot-happy',
  'mascot-cheer',
  'mascot-think',
  'mascot-oops',
  'mascot-sleep',
  'star-on',
  'star-off-paper',
  'mark-right',
  'mark-wrong',
];

export default {
  ...Object.fromEntries(
    names.map((name) => [name, readFileSync(path.join(import.meta.dirname, `../common/${name}.svg`), 'utf8')]),
  ),
  'bead-gold': (beads as Record<string, string>)['bead-gold']!,
  'bead-empty': beads['bead-empty-paper'],
};
