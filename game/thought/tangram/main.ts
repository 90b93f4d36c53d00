import { Box, Drawing, nth, type Node } from '../../../engine';
import { figures } from '../../../art/games/tangram';
import { startThinking } from '../../play/thinking/program';
import { TitleScene } from '../../ui';
import { PieceShape } from './piece';
import { ShadowTheatre } from './round';
import { Tangram } from './rules';

/** The order of the figures in the menu: in groups with five above and five below. */
const order = figures.map((_, i) => Math.floor(i / 10) * 10 + (i % 2) * 5 + Math.floor((i % 10) / 2));
// The last group has three above and two below.
order.splice(30, 5, 30, 33, 31, 34, 32);

const FISH = 10;

/** The title picture: a fish without its last piece. */
function titleScene(): Node {
  const box = new TitleScene();
  const shadow = new Drawing();
  const fish = new Box();
  fish.set({ x: 170, y: -130, scale: 0.56 });
  fish.add(shadow);
  new Tangram(FISH).places.forEach((place, piece) => {
    if (piece !== 6) fish.add(new PieceShape(piece, place).set({ x: place.x, y: place.y }));
    else {
      shadow.poly(place.outline.flat(), { fill: '#5B4A73', line: '#5B4A73', lineWidth: 6 });
      fish.add(new PieceShape(piece, place).set({ x: place.x - 330, y: place.y + 60, rotation: -14 }));
    }
  });
  return box.add(fish);
}

void startThinking({
  how: '小朋友们，下面图形是由七巧板组成的，请仔细观察画面，把相对应的图形移动到正确的位置吧。',
  aim: '无论在现代，还是古代的，七巧板都是用以启发孩子智力的良好伙伴。培养孩子的观察力、想像力、形状分析及创新创意逻辑上都有巨大的发展空间。',
  land: 'evening',
  ground: 'bg/tangram',
  roundGround: 'bg/tangram-stage',
  scene: titleScene,
  levels: 5,
  sets: order.map((id) => ({ id, picture: nth('tangram/figure', id) })),
  round: (start) => new ShadowTheatre(start),
});
