/** Japanese particles, endings and punctuation that belong to the previous word. No line may begin with them. */
const ends = /^(の|を|と|に|へ|は|が|で|も|て|た|から|まで|より|[・、。:：!！?？…%\p{Pe}\p{Pf}])$/u; // not translated
const kana = /\p{Script=Hiragana}$/u;
const katakana = /^\p{Script=Katakana}/u;
/** Numbers and opening brackets, which belong to the next word. */
const opens = /[\d\p{Ps}\p{Pi}]$/u;

/**
 * Returns where to break a Japanese text, which has no spaces: between two phrases, as near to the middle as possible.
 * Returns 0 if there is no such place.
 */
export function phraseBreak(text: string): number {
  const words = [...new Intl.Segmenter('ja', { granularity: 'word' }).segment(text)];
  let [best, place] = [text.length / 2, 0];
  words.forEach(({ segment, index }, i) => {
    const last = words[i - 1]?.segment ?? '';
    // A single kana is the end of a word that the browser's dictionary doesn't know.
    if (index < 2 || ends.test(segment) || opens.test(last)) return;
    if (segment.length < 2 && kana.test(segment) && last !== 'を') return; // not translated
    if (katakana.test(last) && katakana.test(segment)) return;
    const isPhrase = ends.test(last) || /\p{Script=Han}て$/u.test(last); // not translated
    // Keeps a short kana word together with the characters that follow.
    if (!isPhrase && kana.test(last) && last.length < 3 && !katakana.test(segment)) return;
    const far = Math.abs(index - text.length / 2) + (isPhrase ? 0 : text.length / 5);
    if (far < best) [best, place] = [far, index];
  });
  return place;
}
