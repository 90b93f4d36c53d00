/** "12-3+4" as its terms. */
export const termsOf = (question: string): string[] => question.match(/[-+×÷]?[\d.,]+/g) ?? [];

/** How many signs can be read on a card. */
const SHORT = 9;

/** The beginning of a sum; of a long product or quotient the second number is whole. */
export function short(question: string): string {
  // The sign for what is left out takes room, too.
  if (question.length <= SHORT + 1) return question;
  const [first = '', second = '', ...more] = termsOf(question);
  if (/^[×÷]/.test(second)) return `${first.slice(0, Math.max(2, SHORT - second.length))}…${second}`;
  const two = first + second;
  return `${two.length < SHORT || !more.length ? two : first}…`;
}
