// A note for each piece, and the spoken names of the figures. Japanese is written as it is pronounced.
import type { Note, Played, Recipe } from '../music/notes';

/**
 * The row number is the figure's number, so a row inserted in the middle would shift the later
 * requests to other figures. Rows 0 to 9 hold the matching digits. The words are stored in the
 * form the sentence needs: English with its article, Korean with its object particle, Russian in
 * the accusative. Japanese stands bare, because the template adds its particle.
 */
const names: readonly (readonly [CN: string, EN: string, KOR: string, RUS: string, JA: string])[] = [
  ['数字零', 'the number zero', '숫자 영을', 'цифру ноль', 'すうじの ゼロ'],
  ['数字一', 'the number one', '숫자 일을', 'цифру один', 'すうじの いち'],
  ['数字二', 'the number two', '숫자 이를', 'цифру два', 'すうじの に'],
  ['数字三', 'the number three', '숫자 삼을', 'цифру три', 'すうじの さん'],
  ['数字四', 'the number four', '숫자 사를', 'цифру четыре', 'すうじの よん'],
  ['数字五', 'the number five', '숫자 오를', 'цифру пять', 'すうじの ご'],
  ['数字六', 'the number six', '숫자 육을', 'цифру шесть', 'すうじの ろく'],
  ['数字七', 'the number seven', '숫자 칠을', 'цифру семь', 'すうじの なな'],
  ['数字八', 'the number eight', '숫자 팔을', 'цифру восемь', 'すうじの はち'],
  ['数字九', 'the number nine', '숫자 구를', 'цифру девять', 'すうじの きゅう'],
  ['小鱼', 'a fish', '물고기를', 'рыбку', 'さかな'],
  ['小猫', 'a cat', '고양이를', 'кошку', 'ねこ'],
  ['企鹅', 'a penguin', '펭귄을', 'пингвина', 'ペンギン'],
  ['乌鸦', 'a crow', '까마귀를', 'ворону', 'からす'],
  ['兔子', 'a rabbit', '토끼를', 'кролика', 'うさぎ'],
  ['骆驼', 'a camel', '낙타를', 'верблюда', 'らくだ'],
  ['天鹅', 'a swan', '백조를', 'лебедя', 'はくちょう'],
  ['鲸鱼', 'a whale', '고래를', 'кита', 'くじら'],
  ['老鹰', 'an eagle', '독수리를', 'орла', 'わし'],
  ['公鸡', 'a rooster', '수탉을', 'петуха', 'おんどり'],
  ['小熊', 'a bear', '아기 곰을', 'медвежонка', 'こぐま'],
  ['顶球的海狮', 'a sea lion with a ball', '공놀이하는 바다사자를', 'морского льва с мячом', 'ボールで あそぶ アシカ'],
  ['大象', 'an elephant', '코끼리를', 'слона', 'ぞう'],
  ['袋鼠', 'a kangaroo', '캥거루를', 'кенгуру', 'カンガルー'],
  ['小狗', 'a dog', '강아지를', 'собаку', 'いぬ'],
  ['大虾', 'a shrimp', '새우를', 'креветку', 'えび'],
  ['海豚', 'a dolphin', '돌고래를', 'дельфина', 'いるか'],
  ['小马', 'a pony', '조랑말을', 'пони', 'ポニー'],
  ['鹦鹉', 'a parrot', '앵무새를', 'попугая', 'オウム'],
  ['跳跃的青蛙', 'a leaping frog', '뛰어오르는 개구리를', 'прыгающую лягушку', 'とびはねる かえる'],
  ['长颈鹿', 'a giraffe', '기린을', 'жирафа', 'きりん'],
  ['恐龙', 'a dinosaur', '공룡을', 'динозавра', 'きょうりゅう'],
  ['乌龟', 'a turtle', '거북이를', 'черепаху', 'かめ'],
  ['狐狸', 'a fox', '여우를', 'лисицу', 'きつね'],
  ['蜗牛', 'a snail', '달팽이를', 'улитку', 'かたつむり'],
];

/**
 * Takes a letter without an octave: 'C' becomes C5 on the marimba and C6, an octave higher, as a
 * faint bell. The wooden tap has the same pitch for all pieces.
 */
const note = (pitch: string): Played => ({
  notes: [
    { at: 0, on: 'wood', pitch: 520, level: 0.5 },
    { at: 10, on: 'marimba', pitch: `${pitch}5` },
    { at: 20, on: 'bell', pitch: `${pitch}6`, level: 0.25 },
  ] satisfies Note[],
});

/**
 * Notes count from 1 but figures from 0: note-1 is C and note-7 is B, while ask-0 is the digit
 * zero. The letters start at C because octave numbers change there, so the notes rise from first
 * to last. Row 11 gives ask-11, "Make a cat."
 */
export default {
  ...Object.fromEntries([...'CDEFGAB'].map((pitch, i) => [`note-${i + 1}`, note(pitch)])),
  ...Object.fromEntries(
    names.map(([CN, EN, KOR, RUS, JA], figure) => [
      `ask-${figure}`,
      {
        say: {
          CN: `请拼出${CN}。`,
          EN: `Make ${EN}.`,
          KOR: `${KOR} 맞춰 봐요.`,
          RUS: `Сложи ${RUS}.`,
          JA: `${JA}を つくろう。`,
        },
      },
    ]),
  ),
} satisfies Record<string, Recipe>;
