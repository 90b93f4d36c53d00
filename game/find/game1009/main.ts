import { startNumbered, tableau } from '../../play/numbered/start';
import { StarStory } from './story';

/** Positions of the stars that the owl looks at on the first screen, from the middle of its picture. */
const stars = [
  [290, 0],
  [370, -100],
  [476, -30],
  [580, -120],
] as const;

const beams = stars.slice(1).map(([x, y], i) => {
  const [fromX, fromY] = stars[i]!;
  const rotation = (Math.atan2(y - fromY, x - fromX) * 180) / Math.PI - 90;
  return ['game1009/beam', fromX, fromY, { anchorY: 0, height: Math.hypot(x - fromX, y - fromY), rotation }] as const;
});

void startNumbered({
  story: () => new StarStory(),
  ground: 'bg/game1009',
  music: { tune: 'game1009/tune' },
  greetsWithHero: true,
  hero: () =>
    tableau(
      1.2,
      ...beams,
      ...stars.map(([x, y]) => ['game1009/lit', x, y, { scale: 0.8 }] as const),
      ['game1009/telescope', 110, 0],
      ['game1009/owl', -90, -6],
    ),
});
