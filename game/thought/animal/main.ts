import type { Node } from '../../../engine';
import { startThinking } from '../../play/thinking/program';
import { Option, TitleScene } from '../../ui';
import { Owl } from './owl';
import { AnimalRound } from './round';

/** The title picture: the owl has asked which animals can fly. */
function titleScene(): Node {
  const box = new TitleScene();
  (['butterfly', 'penguin', 'parrot'] as const).forEach((animal, i) => {
    const card = new Option({ picture: `animal/${animal}`, width: 210, height: 230, mouseEnabled: false });
    card.state = i === 1 ? 'open' : 'right';
    box.add(card.set({ x: 330 + i * 226, y: 70 + (i % 2) * 14, rotation: (i - 1) * 3 }));
  });
  return box.add(new Owl().set({ x: 160, y: 322, mouseEnabled: false }));
}

void startThinking({
  how: '小朋友，请根据所给的题目，利用你所知道的动物常识，选择正确的答案吧!',
  aim: '认识不同的动物能丰富孩子的精神世界，让他们认识世界的多姿多彩，培养孩子认真观察的好习惯，还能让孩子认识不同生物的生活形态，与动物友好相处，对孩子的身心健康有着莫大的好处。',
  land: 'room',
  ground: 'bg/animal',
  friends: ['animal/lion', 'animal/panda', 'animal/frog', 'animal/koala', 'animal/zebra'],
  scene: titleScene,
  countdown: true,
  round: (start) => new AnimalRound(start),
});
