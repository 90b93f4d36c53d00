// What the animals call, by their numbers: a voice says it, so that a child of any language knows who it is.
import type { Spoken } from '../score';

/**
 * The five texts are told apart only by their order. The compiler can't notice two swapped
 * languages, since they are plain strings. The slow rate applies to each call made here.
 */
const say = (CN: string, EN: string, KOR: string, RUS: string, JA: string): Spoken => ({
  say: { CN, EN, KOR, RUS, JA },
  rate: 'slow',
});

export default {
  'call-1': say('哼哼，哼哼', 'Oink oink!', '꿀꿀!', 'Хрю-хрю!', 'ぶう ぶう'),
  'call-2': say('汪汪，汪汪', 'Woof woof!', '멍멍!', 'Гав-гав!', 'わん わん'),
  'call-3': say('哞，哞', 'Moo, moo!', '음메, 음메!', 'Му-у, му-у!', 'もう もう'),
  'call-4': say('嗷呜，嗷呜', 'Awoo, awoo!', '아우우!', 'Ау-у-у!', 'あおーん'),
  'call-5': say('咴咴，咴咴', 'Neigh, neigh!', '히이잉!', 'И-го-го!', 'ひひーん'),
  'call-6': say('喵，喵', 'Meow, meow!', '야옹, 야옹!', 'Мяу, мяу!', 'にゃあ にゃあ'),
  'call-7': say('喔喔喔', 'Cock-a-doodle-doo!', '꼬끼오!', 'Кукареку!', 'こけこっこう'),
  'call-8': say('知了，知了', 'Chirr, chirr, chirr!', '맴맴맴!', 'Цик-цик-цик!', 'みーん みんみん'),
  'call-9': say('嘎嘎，嘎嘎', 'Quack quack!', '꽥꽥!', 'Кря-кря!', 'があ があ'),
  'call-10': say('呱呱，呱呱', 'Ribbit, ribbit!', '개굴개굴!', 'Ква-ква!', 'けろ けろ'),
  'call-11': say('咩，咩', 'Baa, baa!', '매애, 매애!', 'Бе-е, бе-е!', 'めえ めえ'),
  'call-12': say('嗡嗡，嗡嗡', 'Buzz, buzz!', '붕붕!', 'Ж-ж-ж!', 'ぶーん ぶーん'),
  'call-13': say('噗呜，噗呜', 'Toot, toot!', '뿌우, 뿌우!', 'Ту-у, ту-у!', 'ぱおーん'),
  'call-14': say('嗷，嗷，我是大王', 'Roar, roar!', '어흥!', 'Р-р-р!', 'がおー'),
  'call-15': say('哇，哇', 'Caw, caw!', '까악까악!', 'Кар-кар!', 'かあ かあ'),
} satisfies Record<string, Spoken>;
