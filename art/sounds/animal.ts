// The owl's questions.
import { quizQuestions } from '../../lang/animal';
import { quizQuestions as questions } from '../games/animal';
import type { Spoken } from '../music/notes';

export default Object.fromEntries(
  Object.entries(questions).map(([id, CN]): [string, Spoken] => {
    // The Chinese question is also the key of its translations, so both tables must spell it
    // alike. A question without a row throws while the module loads.
    const [EN, KOR, RUS, JA] = quizQuestions[CN]!;
    return [`ask-${id}`, { say: { CN, EN, KOR, RUS, JA } }];
  }),
);
