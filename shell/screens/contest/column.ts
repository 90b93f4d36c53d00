import { writeTerm } from '../../../protocol/writing';
import { writeNumbers } from '../../core/texts';

/** A space as narrow as a comma or a decimal point. */
const THIN = '\u2009';

const blanksFor = (text: string) => text.replace(/\d/g, ' ').replace(/[,.\u202f]/g, THIN);

/**
 * Splits the terms of a sum ("12,-5,*3") into rows of cells, so that they are aligned by place value. Each sign, digit,
 * comma and point has its own cell.
 */
export function columnOf(q: string): string[][] {
  const terms = q.split(',').map((term, i) => {
    const [, sign, whole, rest] = /^(\D?)([\d,]*)(.*)$/.exec(writeTerm(i && /^\d/.test(term) ? `+${term}` : term))!;
    return { sign: sign || ' ', whole: writeNumbers(whole!), rest: rest! };
  });
  const longest = (field: 'whole' | 'rest') =>
    blanksFor(terms.map((term) => term[field]).reduce((most, text) => (text.length > most.length ? text : most)));
  const [before, behind] = [longest('whole'), longest('rest')];
  return terms.map(({ sign, whole, rest }) => [
    sign,
    ...before.slice(0, before.length - whole.length),
    ...whole,
    ...rest,
    ...behind.slice(rest.length),
  ]);
}
