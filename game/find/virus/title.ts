import { Box, Clip, Image } from '../../../engine';
import { Text, TitleScene, TitleScreen } from '../../ui';
import { example } from './menu';

/** Upper edge of the sheet, on which the pangolin stands. */
const TOP = 34;
const SHEET = { width: 1240, height: 262 };

/** Shows the beginning of the story on a sheet of paper below the title. */
function news(): Box {
  const box = new TitleScene().set({ mouseEnabled: false });
  const sheet = new Image().set({ skin: 'common/card', y: TOP, ...SHEET });
  const heading = new Text().set({
    words: '游戏介绍：',
    font: 'title',
    size: 48,
    x: 56,
    y: TOP + 14,
    width: 700,
    height: 62,
  });
  const text = new Text().set({
    words:
      '不好了，由于人类对野生动物的迫害，促使新型冠状病毒来袭。小朋友们，用你们的勇敢与智慧，解救野生动物以及被感染的人们，一起打赢这场疫情保卫战吧！',
    flows: true,
    size: 40,
  });
  const pangolin = new Clip().set({ skin: 'virus/pangolin', frames: 4, interval: 400, x: 820 });
  pangolin.y = TOP + 14 - pangolin.height;
  return box.add(sheet, heading, text.set({ x: 50, y: TOP + 72, width: SHEET.width - 100, height: 172 }), pangolin);
}

export class GameStartView extends TitleScreen {
  constructor(start: () => void) {
    super({
      title: '病毒遭遇战',
      how: {
        text: '【-x1-】\n【-x2-】',
        values: ['1、数译珠：看/听数值，选择其对应的影像（算珠）。', '2、珠译数：看/听影像（算珠），选择其对应数值。'],
      },
      trains:
        '在于提高孩子的思维能力、专注力以及手眼协调能力，在学习上使孩子更加认真，在生活中养成爱文明、讲卫生的优秀品质。',
      picture: example(3),
      friends: ['virus/germ-2', 'virus/germ-4', 'virus/germ-7', 'virus/germ-6', 'virus/germ-1'],
      scene: news(),
      start,
    });
    this.name = 'title';
  }
}
