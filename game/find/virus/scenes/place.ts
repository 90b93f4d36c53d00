import { animate, call, inTurn, repeat, to, together, type Node } from '../../../../engine';
import { Story } from '../../../play/numbered/story';
import { isCalm } from '../../../ui';

/** Milliseconds for which an answer stays visible after its animation. */
export const LOOK = 1000;

/** Position of a sign: the centre of its upper edge, relative to the centre of a 1920 x 1080 picture. */
export interface Sign {
  x: number;
  y: number;
  /** Largest width of the sign. */
  width: number;
}

/** A level's scene. Methods that play an animation return its duration in milliseconds. */
export abstract class Place extends Story {
  /** Positions of the signs. If there are none, the signs are in a row at the bottom. */
  readonly signs: readonly Sign[] = [];
  /** On narrow screens, the share of the free height that is below the scene. */
  readonly rises: number = 0;
  /** The nodes that hold the signs. A tap on one counts as a tap on its sign. */
  holders: Node[] = [];

  /** Shows a short sparkle. */
  protected glint(x: number, y: number): void {
    const light = this.place('virus/glint', x, y, { scale: 0 });
    animate(
      light,
      to(light, { scale: 1 }, 160, 'sineOut'),
      together(to(light, { scale: 0.2, rotation: 90 }, 260, 'sineInOut'), to(light, { alpha: 0 }, 260)),
      call(() => light.destroy()),
    );
  }

  /** Makes a node move slightly while a question waits. */
  protected breathe(node: Node, ms = 1400): void {
    if (isCalm()) return;
    const { scaleY } = node;
    animate(
      node,
      repeat(inTurn(to(node, { scaleY: scaleY * 1.025 }, ms, 'sineInOut'), to(node, { scaleY }, ms, 'sineInOut'))),
    );
  }
}
