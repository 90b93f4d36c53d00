import type { Rows } from './table';

// Descriptions of the castle game's roles, shown while choosing one, and their skill.
export const castleRoles: Rows = {
  一次砸中三只怪兽: [
    'One stone hits three monsters',
    '돌 하나로 괴물 셋을 맞혀요',
    'Один камень бьёт трёх монстров',
    '石1つでモンスター3びきに当たる',
  ],
  每一炮都很有力: [
    'Every shot is a strong one',
    '한 발 한 발이 강력해요',
    'Каждый выстрел очень сильный',
    '1ぱつ1ぱつがとても強い',
  ],
  专打跑在最前面的怪兽: [
    'Hits the monster that is furthest ahead',
    '가장 앞선 괴물을 맞혀요',
    'Бьёт того, кто впереди всех',
    '先頭のモンスターをねらう',
  ],
  让怪兽走得慢吞吞: [
    'Makes monsters slow',
    '괴물을 느릿느릿하게 해요',
    'Замедляет монстров',
    'モンスターをのろのろにする',
  ],
  一转眼就冲到怪兽面前: [
    'Reaches the monster in a blink',
    '눈 깜짝할 새 괴물 앞으로 가요',
    'Миг — и уже рядом с монстром',
    'あっという間にモンスターの前へ',
  ],
  '答对越多，分身越多': [
    'More right answers, more copies',
    '맞힐수록 분신이 늘어나요',
    'Верные ответы дают двойников',
    'せいかいするほど、ぶんしんがふえる',
  ],
  一道闪电击中四只怪兽: [
    'Lightning hits four monsters',
    '번개 한 번에 괴물 넷을 맞혀요',
    'Молния бьёт четырёх монстров',
    'いなずまがモンスター4ひきに当たる',
  ],
  把怪兽赶回去: ['Drives monsters back', '괴물을 뒤로 쫓아내요', 'Гонит монстров назад', 'モンスターをおいかえす'],

  // The skill.
  '【大金珠】': ['The giant bead', '거대한 금구슬', 'Золотая косточка', '大きな金の珠'],
  累积答对10题解锁: [
    'Ready after 10 right answers',
    '10문제를 맞히면 열려요',
    'Готово после 10 верных ответов',
    '10もんせいかいで、つかえるよ',
  ],
  '点一下，三倍威力！': [
    'Tap! It is three times as strong',
    '눌러 봐요! 세 배로 강해요',
    'Нажми! Втрое сильнее обычного',
    'タッチ！いつもの3ばいの強さ',
  ],
  附近还没有怪兽: [
    'No monster nearby yet',
    '가까이에 괴물이 없어요',
    'Рядом пока нет монстров',
    '近くにモンスターがいないよ',
  ],
};
