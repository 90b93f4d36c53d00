import type { Spoken } from '../music/notes';

/** The spoken story. The texts on the screen come from the language table. */
export default {
  'tale-1': {
    say: {
      CN: '从前，天上有十个太阳。',
      EN: 'Once upon a time there were ten suns in the sky.',
      KOR: '옛날 옛적, 하늘에 해가 열 개 있었어요.',
      RUS: 'Давным-давно на небе было десять солнц.',
      JA: 'むかし むかし、そらに おひさまが とおも ありました。',
    },
  },
  'tale-2': {
    say: {
      CN: '它们一起出来玩，大地热得冒烟。',
      EN: 'They all came out to play, and the land grew as hot as an oven.',
      KOR: '해들이 다 같이 나와 놀자 땅이 뜨거워졌어요.',
      RUS: 'Они все вышли гулять, и земля раскалилась.',
      JA: 'みんなで あそびに でたので、じめんは あつあつに なりました。',
    },
  },
  'tale-4': {
    say: {
      CN: '小精灵缝了九顶睡帽。',
      EN: 'The little sprite sewed nine nightcaps.',
      KOR: '꼬마 요정이 잠잘 때 쓰는 모자 아홉 개를 만들었어요.',
      RUS: 'Маленький эльф сшил девять ночных колпаков.',
      JA: 'ちいさな ようせいは ナイトキャップを ここのつ ぬいました。',
    },
  },
  'tale-5': {
    say: {
      CN: '算对一题，就送一个太阳去睡觉！',
      EN: 'With every right answer you send one sun to bed!',
      KOR: '한 문제 맞힐 때마다 해 하나를 재워 주세요!',
      RUS: 'Каждый верный ответ укладывает спать одно солнце!',
      JA: 'ひとつ せいかいすると、おひさまが ひとつ ねむるよ！',
    },
  },
} satisfies Record<string, Spoken>;
