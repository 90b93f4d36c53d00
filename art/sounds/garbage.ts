// Spoken instructions for each place. Japanese is written as it is pronounced.
import type { Spoken } from '../music/notes';

/**
 * Takes the five texts by position. They are all plain strings, so the compiler can't notice two
 * languages that have changed places.
 */
const say = (CN: string, EN: string, KOR: string, RUS: string, JA: string): Spoken => ({
  say: { CN, EN, KOR, RUS, JA },
});

/**
 * The gesture differs by level: drag in 1 and 3, tap the bin in 2, tap the wanted thing in 4. A
 * change to one text needs the same change in the other four languages, or players will hear
 * different instructions.
 */
export default {
  'level-1': say(
    '小车送来了垃圾。把它拖进对应的垃圾桶吧！',
    'The cart brings the waste. Drag each thing into its own bin!',
    '수레가 쓰레기를 가져와요. 알맞은 통에 끌어다 넣어요!',
    'Тележка везёт мусор. Перетащи каждую вещь в нужный бак!',
    'くるまが ごみを はこんで くるよ。ただしい ごみばこに いれてね！',
  ),
  'level-2': say(
    '吊车抓起了垃圾。点一点对应的垃圾桶吧！',
    'The crane holds the waste. Tap the bin where it belongs!',
    '기중기가 쓰레기를 들고 있어요. 알맞은 통을 눌러요!',
    'Кран держит мусор. Нажми на нужный бак!',
    'クレーンが ごみを もって いるよ。ただしい ごみばこを タッチしてね！',
  ),
  'level-3': say(
    '桌子真乱呀！把垃圾都拖进对应的垃圾桶吧！',
    'What a messy table! Drag everything into its own bin!',
    '탁자가 어질러졌어요! 모두 알맞은 통에 넣어요!',
    'Какой беспорядок на столе! Разложи всё по бакам!',
    'テーブルが ちらかって いるよ！ ぜんぶ ただしい ごみばこに いれてね！',
  ),
  'level-4': say(
    '看看垃圾桶要什么，就点什么！',
    'See what the bin asks for, and tap it in the pond!',
    '쓰레기통이 찾는 것을 연못에서 눌러요!',
    'Смотри, что просит бак, и нажимай на это в пруду!',
    'ごみばこが ほしい ものを いけから さがして タッチしてね！',
  ),
} satisfies Record<string, Spoken>;
