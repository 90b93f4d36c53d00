// Phrases that never change. Japanese is written as it is pronounced, because the speech engine can't read kanji.
import type { Spoken } from '../music/notes';

/**
 * The order of the arguments decides the language, and swapped texts would still compile.
 */
const say = (CN: string, EN: string, KOR: string, RUS: string, JA: string): Spoken => ({
  say: { CN, EN, KOR, RUS, JA },
});

/**
 * The texts match in purpose, not word for word: for "equals", Korean and Japanese ask how much it
 * is. The Japanese for "clear" is the set phrase of abacus lessons. Praise and comfort are
 * numbered from 1.
 */
export default {
  answer: say('写答案', 'Write the answer', '답을 쓰세요', 'Напиши ответ', 'こたえを かいてね'),
  clear: say('请清盘', 'Clear the abacus', '주판을 털어 주세요', 'Сбрось абакус', 'ごはさんで ねがいましては'),
  equals: say('等于', 'equals', '얼마일까요?', 'равно', 'いくつかな？'),
  'praise-1': say('真棒！', 'Great!', '참 잘했어요!', 'Молодец!', 'すごい！'),
  'praise-2': say('答对了！', 'That is right!', '정답이에요!', 'Верно!', 'せいかい！'),
  'praise-3': say('太好了！', 'Well done!', '아주 좋아요!', 'Отлично!', 'よく できたね！'),
  'comfort-1': say(
    '再想一想。',
    'Think again.',
    '다시 생각해 봐요.',
    'Подумай ещё.',
    'もう いちど かんがえて みよう。',
  ),
  'comfort-2': say(
    '没关系，继续加油！',
    'Never mind, keep going!',
    '괜찮아요, 힘내요!',
    'Ничего, продолжай!',
    'だいじょうぶ、がんばって！',
  ),
};
