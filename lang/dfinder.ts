/*
 * Holds the name, rules and purpose of a game with two pictures, and its count of what is left.
 * The long keys are whole Chinese paragraphs and have to match the caller's text exactly, even the
 * ASCII "!" that ends the rules. With 3 left, the last row reads "3 more to find".
 */
import type { Rows } from './table';

export const findDifferences: Rows = {
  找不同: ['Spot the Difference', '다른 그림 찾기', 'Найди отличия', 'まちがいさがし'],
  '小朋友们，请在有限的时间内找出两幅画面中不同的地方。发挥你们敏锐的眼睛，一起来找找看吧!': [
    'Two pictures, almost the same. Tap everything that is different before the time is up!',
    '거의 똑같은 그림 두 장이에요. 시간 안에 다른 곳을 모두 찾아 눌러요!',
    'Две картинки почти одинаковые. Найди все отличия, пока не вышло время!',
    'そっくりな2まいの絵。時間内に、ちがうところをぜんぶ見つけてタッチしよう！',
  ],
  '训练孩子的观察力、专注力和耐心：先看整幅画，再一处一处地比较颜色、数量、方向和位置。': [
    'Trains a sharp eye, concentration and patience: look at the whole picture first, then compare colours, numbers, directions and places bit by bit.',
    '관찰력, 집중력, 인내심을 길러요. 먼저 그림 전체를 보고, 색깔, 개수, 방향, 위치를 하나씩 비교해요.',
    'Развивает наблюдательность, внимание и терпение: сначала рассмотри всю картинку, потом сравнивай цвет, количество, направление и место.',
    '観察力・集中力・根気を育てます。まず絵全体を見て、色・数・向き・場所をひとつずつくらべましょう。',
  ],
  '还差【-x1-】处': ['【-x1-】 more to find', '【-x1-】곳 남았어요', 'Осталось найти: 【-x1-】', 'あと【-x1-】こ'],
};
