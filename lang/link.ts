/*
 * Holds the name, rules and a hint for pairing digits with beads. The Russian hint leaves out the
 * linking and only says to count first.
 */
import type { Rows } from './table';

export const link: Rows = {
  '先数一数珠子，再连线': [
    'Count the beads first, then link',
    '주판알을 먼저 세고 이어요',
    'Сначала сосчитай косточки',
    '珠を数えてから つなごう',
  ],
  数珠连连看: ['Lantern Pairs', '등불 짝 찾기', 'Фонарики-пары', 'ちょうちんペア'],
  '数字和珠子，谁和谁说的一样？点亮这两盏灯笼！': [
    'Digits and beads: which two say the same? Tap both lanterns!',
    '숫자와 주판알, 같은 수는 어느 것일까요? 등불 두 개를 눌러요!',
    'Цифры и косточки: где одно и то же число? Нажми на оба фонарика!',
    '数字と珠、同じ数はどれとどれ？ちょうちんを2つタッチ！',
  ],
};
