/*
 * Gathers the pictures that the shell needs as separate ones and draws two requests to turn the
 * phone. Mascots, stars and marks are read as SVG files from the `common` folder, while beads and
 * controls come from the modules there. The reading happens while this module loads, so a file
 * that doesn't exist makes the import fail.
 */
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { circle, line, place, rect, svg } from '../../draw';
import beads from '../common/beads';
import controls from '../common/controls';

/** Pictures that the shell shares with the game pages. The pages take them from an atlas. */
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

/**
 * The path starts from this module's folder, so it doesn't depend on where the process was
 * started.
 */
const part = (name: string) => readFileSync(path.join(import.meta.dirname, `../common/${name}.svg`), 'utf8');

/** Request to turn an upright phone on its side. */
const turn = svg(
  900,
  700,
  rect(70, 40, 330, 610, 54, '#C7E3F5', 'stroke="#8FC3E4" stroke-width="10" stroke-dasharray="34 24"') +
    rect(170, 300, 690, 372, 60, '#1B3350') +
    rect(206, 336, 618, 300, 30, '#FFE9AE') +
    circle(188, 486, 8, '#4F6178') +
    place(part('mascot-cheer'), 345, 350, 340) +
    line('M470 120C640 110 730 160 760 250M716 206L764 258L806 198', '#F4523F', 26),
);

/** Request to turn a phone upright. */
const turnUp = svg(
  900,
  700,
  rect(250, 330, 610, 330, 54, '#C7E3F5', 'stroke="#8FC3E4" stroke-width="10" stroke-dasharray="34 24"') +
    rect(70, 10, 372, 680, 60, '#1B3350') +
    rect(106, 46, 300, 608, 30, '#FFE9AE') +
    circle(256, 28, 8, '#4F6178') +
    place(part('mascot-cheer'), 122, 240, 270) +
    line('M790 270C780 150 680 90 520 110M580 54L516 110L582 158', '#F4523F', 26),
);

/**
 * Some pictures get a new name here: `bead-cross` is the control `step-wrong`, and `bead-empty` is
 * the paper variant.
 */
export default {
  turn,
  'turn-up': turnUp,
  ...Object.fromEntries(names.map((name) => [name, part(name)])),
  'bead-gold': beads['bead-gold']!,
  'bead-empty': beads['bead-empty-paper'],
  'bead-green': beads['bead-small-green'],
  'bead-cross': controls['step-wrong'],
  'toggle-on': controls['toggle-on'],
  'toggle-off': controls['toggle-off'],
};
