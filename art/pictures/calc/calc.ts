// What only the calculation game shows.
import { line, plain, svg } from '../../draw';
import { tokens } from '../../tokens';

const { color } = tokens;

/** The bracket of a long division. Its bar is drawn as long as the question, from 75 at the top. */
const bracket = (fill: string) => svg(80, 120, line('M22 115Q62 62 34 5H75', fill, 8));

export default {
  'divide-white': bracket('#fff'),
  'divide-ink': bracket(color.ink),
  stopwatch: plain('stopwatch', 64),
  flash: plain('high-voltage', 64),
  target: plain('bullseye', 64),
  trophy: plain('trophy', 140),
};
