/*
 * Starts the numbered game with a WheelStory and builds its hero picture, a still wheel with eight
 * cabins in a ring around the hub.
 */
import { nth } from '../../../engine';
import type { Picture } from '../../../engine';
import { startNumbered, tableau } from '../../play/numbered/start';
import { WheelStory } from './story';

void startNumbered({
  story: () => new WheelStory(),
  ground: 'bg/game1017',
  music: { tune: 'game1017/tune', volume: 1 },
  hero: () =>
    tableau(
      0.8,
      ['game1017/legs', 0, 108],
      ['game1017/shining', 0, 0],
      ['game1017/hub', 0, 0],
      ...[1, 2, 3, 4, 5, 6, 7, 8].flatMap((id): [Picture, number, number][] => {
        // The ids lie 45 degrees apart: id 2 gives x near 0 and y 172, and id 8 completes the
        // circle.
        const angle = (id * Math.PI) / 4;
        const [x, y] = [172 * Math.cos(angle), 172 * Math.sin(angle)];
        return [
          ['game1017/window', x, y],
          [nth('game1017/head', id), x, y],
          [nth('game1017/door', id), x, y + 30],
        ];
      }),
    ),
});
