// What the blocks of game screens say by themselves.
import type { Rows } from './table';

/**
 * The Chinese key is also what a Chinese player reads, so changing one character of it means
 * changing the callers too, or the lookup no longer finds the row. The four texts stand in the
 * order English, Korean, Russian, Japanese. `【-x1-】` has to stay in each of them, since the number
 * of answers is put there.
 */
export const blocks: Rows = {
  怎么玩: ['How to play', '놀이 방법', 'Как играть', 'あそびかた'],
  练什么: ['What it trains', '무엇을 기르나요', 'Что развивает', 'のびる力'],
  选关: ['Levels', '단계', 'Уровни', 'ステージ'],
  选择关卡: ['Choose a level', '단계를 골라요', 'Выбери уровень', 'ステージを選ぼう'],
  最快: ['Best', '최고', 'Рекорд', 'ベスト'],
  '拼好的部分会留着，下次接着玩。': [
    'What you have put together stays. You can go on next time.',
    '맞춘 조각은 그대로 있어요. 다음에 이어서 해요.',
    'Собранное останется. Продолжишь в другой раз.',
    'できたところはのこるよ。つづきはまた今度。',
  ],
  '答过的【-x1-】题会留下来，但这一局没有星星。': [
    'Your 【-x1-】 answers stay, but there are no stars for this round.',
    '푼 문제 【-x1-】개는 남아요. 하지만 이번 판은 별이 없어요.',
    'Ответы останутся (【-x1-】), но звёзд за раунд не будет.',
    'こたえた【-x1-】問はのこるよ。でも星はもらえないよ。',
  ],
  '真的要离开吗？': ['Leave the game?', '정말 나갈까요?', 'Выйти из игры?', 'やめますか？'],
  '离开后，这一局要重新开始。': [
    'This round will start from the beginning next time.',
    '나가면 이번 판은 처음부터 다시 해야 해요.',
    'В следующий раз раунд начнётся сначала.',
    'やめると、このラウンドは最初からになります。',
  ],
  离开: ['Leave', '나가기', 'Выйти', 'やめる'],
  继续玩: ['Keep playing', '계속하기', 'Играть дальше', 'つづける'],
};
