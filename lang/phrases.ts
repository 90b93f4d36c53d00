/** Japanese particles, endings and punctuation that belong to the previous word. No line may begin with them. */
const ends = /^(の|を|と|に|へ|は|が|で|も|て|た|ど|から|まで|より|[・、。:：!！?？…%\p{Pe}\p{Pf}])$/u; // not translated
/** Punctuation after which a line may always begin. */
const stops = /[、。！？!?]$/u;
const kana = /\p{Script=Hiragana}$/u;
const katakana = /^\p{Script=Katakana}/u;
const hiragana = /^\p{Script=Hiragana}/u;
const han = /\p{Script=Han}$/u;
/** Small kana continue a word that the browser's dictionary doesn't know. */
const small = /^[っゃゅょ]/u; // not translated
/** Numbers and opening brackets, which belong to the next word. */
const opens = /[\d\p{Ps}\p{Pi}]$/u;

interface Place {
  index: number;
  /** Whether a phrase ends here, and not only a word. */
  isPhrase: boolean;
}

/** Returns where a Japanese text may be broken, because it has no spaces. */
function placesIn(text: string): Place[] {
  // Firefox before version 125 can't divide texts into words.
  if (!('Segmenter' in Intl)) return [];
  const words = [...new Intl.Segmenter('ja', { granularity: 'word' }).segment(text)];
  return words.flatMap(({ segment, index }, i) => {
    const last = words[i - 1]?.segment ?? '';
    if (stops.test(last) && /[\p{L}\p{N}]/u.test(segment)) return { index, isPhrase: true };
    // A single kana is the end of a word that the browser's dictionary doesn't know.
    if (index < 2 || ends.test(segment) || small.test(segment) || opens.test(last)) return [];
    if (segment.length < 2 && kana.test(segment) && last !== 'を') return []; // not translated
    if (katakana.test(last) && katakana.test(segment)) return [];
    const isPhrase = ends.test(last) || /\p{Script=Han}て$/u.test(last); // not translated
    // Keeps a short kana word together with the characters that follow, and a stem with its ending.
    if (!isPhrase && kana.test(last) && last.length < 3 && !katakana.test(segment)) return [];
    if (han.test(last) && hiragana.test(segment)) return [];
    return { index, isPhrase };
  });
}

/**
 * Returns where to break a Japanese text into two lines: between two phrases, as near to the middle as possible. Returns
 * 0 if there is no such place.
 */
export function phraseBreak(text: string): number {
  let [best, place] = [text.length / 2, 0];
  for (const { index, isPhrase } of placesIn(text)) {
    const far = Math.abs(index - text.length / 2) + (isPhrase ? 0 : text.length / 5);
    if (far < best) [best, place] = [far, index];
  }
  return place;
}

/** Splits a Japanese text into parts that fit on a line without breaking words. */
export function phrasesOf(text: string): string[] {
  const places = placesIn(text).map(({ index }) => index);
  return [0, ...places].map((from, i) => text.slice(from, places[i]));
}
