import { Box, Drawing, Image, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Text, TitleScreen } from '../../ui';
import { example } from './menu';

const WIDTH = 1760;
const HEIGHT = 494;
/** The pangolin's speech, as high as its text needs. */
const SPEECH = { x: 600, y: 14, width: WIDTH - 600, side: 36, head: 62 };
const GERMS = ['virus/germ-2', 'virus/germ-4', 'virus/germ-7', 'virus/germ-6'] as const;
/** Where the row of germs begins, in front of the pangolin's nose. */
const ROW = 672;

/** The pangolin tells how the story begins, and the germs are already there. */
function story(): Box {
  const box = new Box().set({ width: WIDTH, height: HEIGHT, mouseEnabled: false });
  const { x, y, width, side, head } = SPEECH;
  const place = { x: x + side, width: width - 2 * side };
  const heading = new Text().set({ words: '游戏介绍：', font: 'title', size: 48, valign: 'middle' });
  const text = new Text().set({
    words:
      '不好了，由于人类对野生动物的迫害，促使新型冠状病毒来袭。小朋友们，用你们的勇敢与智慧，解救野生动物以及被感染的人们，一起打赢这场疫情保卫战吧！',
    flows: true,
    size: 36,
  });
  heading.set({ ...place, y: y + 10, height: head });
  text.set({ ...place, y: y + 10 + head });
  const bubble = new Image().set({ skin: 'common/bubble', x, y, width, height: head + text.textHeight + 38 });
  // The tail ends above the pangolin's head.
  const tip = new Drawing().poly([60, -10, 2, 30, 116, -10], { fill: tokens.color.white });
  tip.set({ x, y: y + bubble.height });
  const stand = (skin: Picture, at: number, foot: number, height: number) => {
    const node = new Image().set({ skin, anchorX: 0.5, anchorY: 1, x: at, y: foot });
    return node.set({ scale: height / node.height });
  };
  const size = HEIGHT - y - bubble.height - 4;
  const germs = GERMS.map((skin, i) => stand(skin, ROW + ((WIDTH - ROW) * (i + 0.5)) / GERMS.length, HEIGHT, size));
  const rider = stand('virus/germ-3', 300, 214, 214);
  return box.add(rider, stand('virus/pangolin-large', 350, HEIGHT, 380), ...germs, bubble, tip, heading, text);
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
      friends: ['virus/germ-1', 'virus/germ-5'],
      scene: story(),
      start,
    });
    this.name = 'title';
  }
}
