/** Splits a question such as "12-3+4" into its terms. */
export const termsOf = (question: string): string[] => question.match(/[-+×÷]?[\d.,]+/g) ?? [];

/** Most characters that can be read on a card. */
const SHORT = 9;

/** Shortens a question. Only the beginning of a sum is left. Products and quotients keep their whole second number. */
export function short(question: string): string {
  // The "…" for the missing part needs room, too.
  if (question.length <= SHORT + 1) return question;
  const [first = '', second = '', ...more] = termsOf(question);
  if (/^[×÷]/.test(second)) {
    const begin = first.slice(0, Math.max(2, SHORT - second.length));
    // Where commas separate decimals, half a group of thousands would look like decimals.
    return `${begin.replace(/,\d{0,2}$/, '')}…${second}`;
  }
  const two = first + second;
  return `${two.length < SHORT || !more.length ? two : first}…`;
}
