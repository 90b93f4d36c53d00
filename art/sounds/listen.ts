/*
 * Turns the listening game's Chinese texts into recipes spoken in five languages.
 */
import { listenQuestions as rows } from '../../lang/listen';
import { listenQuestions, listenStart } from '../games/listen';
import type { Spoken } from '../music/notes';

/**
 * The Chinese text is also the key of its translations.
 */
const spoken = (CN: string): Spoken => {
  // A text without a row throws here, while the module loads.
  const [EN, KOR, RUS, JA] = rows[CN]!;
  return { say: { CN, EN, KOR, RUS, JA } };
};

export default {
  ...Object.fromEntries(Object.entries(listenQuestions).map(([id, text]) => [`ask-${id}`, spoken(text)])),
  gamestart: spoken(listenStart),
};
