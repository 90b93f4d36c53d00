import { expect, test } from 'vitest';
import { View } from '../../engine';
import { openScreen } from '../../tests/headless';
import { ScaleClickObj, ScaleImageBtn } from './press';

test('a button grows while it is pressed, but no longer after dispose()', async () => {
  const [whole, picture] = [new ScaleClickObj(), new ScaleImageBtn()];
  const game = await openScreen(() => {
    const view = new View();
    view.add(whole.set({ name: 'whole', x: 100, y: 300, width: 200, height: 100 }));
    view.add(picture.set({ name: 'picture', x: 400, y: 300, width: 200, height: 100 }));
    return view;
  });
  const pressed = async (node: ScaleClickObj | ScaleImageBtn) => {
    await game.look(node.name);
    const finger = game.press(node.name);
    await game.run(150);
    const { scaleX } = node;
    await finger.move({ x: 900, y: 900 });
    await game.run(150);
    expect(node.scale).toBe(1);
    await finger.release();
    return scaleX;
  };
  expect([await pressed(whole), await pressed(picture)]).toEqual([1.1, 1.1]);
  picture.dispose();
  expect(await pressed(picture)).toBe(1);
});
