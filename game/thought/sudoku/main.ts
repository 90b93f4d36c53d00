import { Drawing, Image, type Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { say, TitleScene } from '../../ui';
import { Sheet } from './bed';
import { SudokuRound } from './round';

const SIZE = 190;
const grades = ['入门', '初级', '中级', '高级', '骨灰级'] as const;

/** The title picture: a row with a gap, and an animal that knows the missing digit. */
function titleScene(): Node {
  const box = new TitleScene();
  const bed = new Drawing();
  bed.rect(60, 110, 4 * SIZE + 34, SIZE + 44, { fill: '#9A6230', radius: 40 });
  bed.rect(60, 96, 4 * SIZE + 34, SIZE + 44, { fill: '#C98A4B', radius: 40 });
  bed.rect(72, 108, 4 * SIZE + 10, SIZE + 20, { fill: '#7A4E2C', radius: 30 });
  box.add(bed);
  [3, 1, 0, 2].forEach((digit, i) => {
    const sheet = new Sheet(SIZE);
    sheet.skin = digit ? 'sudoku/cell-1' : 'sudoku/cell-0';
    sheet.digit(digit || '?', digit ? 'given' : 'own');
    sheet.moveTo(77 + (i + 0.5) * SIZE, 118 + SIZE / 2);
    box.add(sheet, sheet.v);
  });
  return box.add(new Image().set({ skin: 'sudoku/hedgehog', x: 800, y: 130, scale: 1.1 }));
}

void startThinking({
  how: '每一行、每一列、每一块花圃里，每个数字只能种一次。点一个空格，再点一个数字。',
  aim: '训练逻辑推理能力和耐心。还没想好的数字，可以先用铅笔标记下来。',
  land: 'meadow',
  ground: 'bg/sudoku',
  friends: ['sudoku/flower-2', 'sudoku/hedgehog'],
  scene: titleScene,
  modes: [
    { id: 'easy4', label: '简单' },
    { id: 'medium6', label: '中等' },
    { id: 'hard9', label: '困难' },
  ],
  tip: (level) => `${say({ text: '第【-x1-】关', values: [level] })}  ${say(grades[Math.ceil(level / 2) - 1]!)}`,
  round: (start) => new SudokuRound(start),
});
