/*
 * Holds the name, story and scoring of a game about moles. The points are written into the key and
 * all four translations, not filled in, so a new score means editing five texts and the caller's
 * key.
 */
import type { Rows } from './table';

export const whackAMole: Rows = {
  打地鼠: ['Bonk the Moles', '두더지 잡기', 'Поймай крота', 'もぐらたたき'],
  '地鼠偷走了果园里的苹果！敲一敲地鼠，把苹果拿回来。小精灵也在捡苹果，别敲到它哦！': [
    'The moles have stolen the apples! Bonk them and get the apples back. The little sprite is picking up apples too: leave it alone!',
    '두더지들이 사과를 훔쳐 갔어요! 두더지를 콩 때려 사과를 되찾아요. 사과를 줍는 꼬마 요정은 때리면 안 돼요!',
    'Кроты утащили яблоки! Стукни крота и верни яблоко. Эльф тоже собирает яблоки: его не трогай!',
    'もぐらが、りんごをぬすんだ！もぐらをたたいて、りんごをとりかえそう。ようせいも、りんごをひろっているよ。たたかないでね！',
  ],
  '地鼠 +100，小精灵 -100，还会丢掉一颗心。': [
    'A mole is worth 100. Bonking the sprite costs 100 and a heart.',
    '두더지는 +100점, 꼬마 요정은 -100점이고 하트도 하나 잃어요.',
    'Крот +100. Эльф −100, и пропадает одно сердечко.',
    'もぐらは+100。ようせいをたたくと-100で、ハートも1つへるよ。',
  ],
};
