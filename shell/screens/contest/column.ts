/** A sum's terms below each other: "12,-5,*3" with a cell for each sign and digit, points below points. */
export function columnOf(q: string): string[][] {
  const signs: Record<string, string> = { '-': '−', '*': '×', '/': '÷' };
  const terms = q.split(',').map((term, i) => {
    const sign = signs[term[0]!] ?? (i && '+');
    const [whole = '', decimals = ''] = term.replace(/^[-+*/]/, '').split('.');
    return { sign: sign || '', whole, decimals };
  });
  const longest = (field: 'whole' | 'decimals') => Math.max(...terms.map((term) => term[field].length));
  const [before, after] = [longest('whole'), longest('decimals')];
  return terms.map(({ sign, whole, decimals }) => [
    sign,
    ...whole.padStart(before, ' '),
    ...(after ? [decimals ? '.' : ' ', ...decimals.padEnd(after, ' ')] : []),
  ]);
}
