import { shuffle, type Random } from './random';

/** Mistakes on one rod: 1, 2 or 5 beads too many or too few. */
const BEADS = [1n, 2n, 5n];
const TRIES = 60;

/** Returns mistakes for a two-digit number: first one on each rod, then others. */
function smallSlips(answer: bigint, random: Random): bigint[] {
  const tens = answer < 30n ? [10n, 20n] : shuffle(random, [10n, 20n]);
  const ones = shuffle(random, BEADS);
  const slips = [...shuffle(random, [tens[0]!, ones[0]!]), ones[1]!, tens[1]!];
  return slips.map((slip) => (random() < 0.5 ? slip : -slip));
}

/**
 * Returns `count` numbers to choose from, including the answer. The others result from typical mistakes: wrong beads on
 * a rod, or the last two digits swapped. Mistakes are also combined with each other. Otherwise the answer would be the
 * number that resembles all the others. Long numbers all end in the same digit, so that the last digit alone doesn't
 * give the answer away.
 */
export function nearNumbers(
  answer: bigint,
  count: number,
  random: Random,
  isFair: (other: bigint) => boolean,
): bigint[] {
  const digits = answer.toString();
  const slips = Math.ceil(Math.log2(count));
  const swapped = digits.length > 1 ? BigInt(digits.slice(0, -2) + digits.at(-1)! + digits.at(-2)!) - answer : 10n;
  for (let tries = 0; tries < TRIES; tries++) {
    const isStrict = tries < TRIES / 2;
    const first = isStrict && digits.length > 2 ? 1 : 0;
    const rods = Array.from({ length: digits.length - first }, (_, i) => 10n ** BigInt(i + first));
    // A number that is far off is too easy to rule out. If mistakes could only make the number larger, the answer would
    // always be the smallest.
    const isNear = (slip: bigint) => digits.length < 3 || slip < 10n ** BigInt(digits.length - 1) * BigInt(digits[0]!);
    const all = rods
      .flatMap((rod) => BEADS.map((beads) => beads * rod))
      .filter(isNear)
      .map((slip) => (random() < 0.5 ? slip : -slip));
    if (!first && swapped) all.push(swapped);
    let found = [answer];
    const chosen = digits.length === 2 ? smallSlips(answer, random) : shuffle(random, all);
    for (const slip of chosen.slice(0, slips)) found = [...found, ...found.map((one) => one + slip)];
    const fair = [...new Set(found)].filter(
      (one) => one === answer || (isFair(one) && (!isStrict || digits.length > 1 || one < 10n)),
    );
    if (fair.length < (isStrict ? 2 ** slips : count)) continue;
    return shuffle(random, [answer, ...shuffle(random, fair.slice(1)).slice(0, count - 1)]);
  }
  // If not enough mistakes are possible, uses neighbouring numbers. The answer can be at any position among them.
  const found = [answer];
  for (let below = Math.floor(random() * count), other = answer - 1n; below > 0 && other >= 0n; other--) {
    if (!isFair(other)) continue;
    found.push(other);
    below--;
  }
  for (let other = answer + 1n; found.length < count; other++) if (isFair(other)) found.push(other);
  return shuffle(random, found);
}
