import { Drawing, Image, type Node, type Picture } from '../../../engine';
import { TitleScene } from '../../ui';

/** The title picture: two flowers with a mushroom between them, and the bee that has found a way around it. */
export function titleScene(): Node {
  const box = new TitleScene();
  const line = new Drawing();
  for (const [width, color] of [
    [18, '#FFFFFF'],
    [10, '#FFD700'],
  ] as const)
    line.poly([190, 190, 190, 30, 820, 30, 820, 190], { line: color, lineWidth: width, open: true });
  box.add(line);
  const things: [Picture, number][] = [
    ['lianliankan/1', 190],
    ['lianliankan/9', 400],
    ['lianliankan/4', 610],
    ['lianliankan/1', 820],
  ];
  for (const [skin, x] of things) {
    const card = new Image();
    card.set({ skin: 'lianliankan/card', anchorX: 0.5, anchorY: 0.5, x, y: 210 });
    box.add(card.add(new Image().set({ skin, centerX: 0, centerY: -6 })));
  }
  box.add(new Image().set({ skin: 'lianliankan/bee', anchorX: 0.5, anchorY: 0.5, x: 520, y: 26, scale: 1.15 }));
  return box;
}
