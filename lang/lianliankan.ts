/*
 * Holds the name, rules and purpose of a game of matching pictures. The key of the rules has
 * single spaces in the middle of its sentences, as before 自动消失. They are part of the key, so
 * tidying them here alone would leave the rules without a translation.
 */
import type { Rows } from './table';

export const linkPairs: Rows = {
  连连看: ['Link Pairs', '짝 잇기', 'Соедини пары', 'ペアつなぎ'],
  '在有限的时间内，把两个一对地找出来，每找出一对，它们就会 自动消失，只要把所有的图案全部消完即可获得胜利。 从一个图案到另一个图案之间的连线不能超过两个弯，其中连线 不能从尚未消去的图案上经过。':
    [
      'Tap two pictures that are the same, and they are gone. Clear the whole board before the time is up! The line between the two may bend twice at most, and it may not run over other pictures.',
      '똑같은 그림 두 개를 누르면 사라져요. 시간 안에 그림을 모두 없애요! 두 그림을 잇는 선은 두 번까지만 꺾이고, 다른 그림 위로 지나갈 수 없어요.',
      'Нажми на две одинаковые картинки, и они исчезнут. Убери все, пока не вышло время! Линия между ними может повернуть не больше двух раз и не проходит через другие картинки.',
      '同じ絵を2つタッチすると、きえるよ。時間内にぜんぶけそう！ 2つをつなぐ線がまがれるのは2回まで。ほかの絵の上は通れないよ。',
    ],
  '在于训练小朋友的眼明手快及增强逻辑判断能力。': [
    'Trains quick eyes and hands, and logical thinking.',
    '빠른 눈과 손, 논리적인 판단력을 길러요.',
    'Тренирует зоркость, ловкость и логику.',
    'すばやく見つける力と、すじ道を立てて考える力をきたえます。',
  ],
};
