import { clock, keepAwake, stage, type Node, type View } from '../../engine';
import { SoundManager } from './SoundManager';

const isGround = (node: Node) => /^(bg|ground|front)$/.test(node.name);
let count = 0;

/**
 * Pauses the whole page behind a screen. A contest isn't paused, because others continue to play. `hides` shows only
 * the background, so that nobody can study a paused round. Returns a function that ends the pause.
 */
export function freeze(over: View, hides = false): () => void {
  const screens = stage.views.children.filter((one) => one !== over) as View[];
  if (screens.some((screen) => screen.isLive)) return () => {};
  const reason = `screen ${++count}`;
  clock.pause(reason);
  SoundManager.holdMusic(true);
  const sleep = keepAwake(over, over.pixi);
  const hidden = hides
    ? [...screens.flatMap((screen) => screen.children), ...stage.effects.children].filter(
        (node) => !node.veiled && !isGround(node),
      )
    : [];
  for (const node of hidden) node.veiled = true;
  return () => {
    for (const node of hidden) node.veiled = false;
    sleep();
    SoundManager.holdMusic(false);
    clock.resume(reason);
  };
}
