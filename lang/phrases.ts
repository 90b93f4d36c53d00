/** Particles and verbs that go on or describe: a phrase ends with them, and no line begins with them. */
const ends = /^(の|を|と|に|へ|は|が|で|も|て|た|から|まで|より|[・、。:：!！?？…%\p{Pe}\p{Pf}])$/u; // not translated
const kana = /\p{Script=Hiragana}$/u;
const katakana = /^\p{Script=Katakana}/u;
/** What goes on with the next word: numbers, opening brackets. */
const opens = /[\d\p{Ps}\p{Pi}]$/u;

/** Where a Japanese text, which has no blanks, breaks between two phrases nearest to its middle; 0 = nowhere. */
export function phraseBreak(text: string): number {
  const words = [...new Intl.Segmenter('ja', { granularity: 'word' }).segment(text)];
  let [best, place] = [text.length / 2, 0];
  words.forEach(({ segment, index }, i) => {
    const last = words[i - 1]?.segment ?? '';
    // A single kana is the end of a word that isn't in the dictionary.
    if (index < 2 || ends.test(segment) || opens.test(last)) return;
    if (segment.length < 2 && kana.test(segment) && last !== 'を') return; // not translated
    if (katakana.test(last) && katakana.test(segment)) return;
    const isPhrase = ends.test(last) || /\p{Script=Han}て$/u.test(last); // not translated
    // Signs that follow short kana belong to them.
    if (!isPhrase && kana.test(last) && last.length < 3 && !katakana.test(segment)) return;
    const far = Math.abs(index - text.length / 2) + (isPhrase ? 0 : text.length / 5);
    if (far < best) [best, place] = [far, index];
  });
  return place;
}
