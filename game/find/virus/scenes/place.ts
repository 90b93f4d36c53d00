import { animate, call, inTurn, repeat, to, together, type Node } from '../../../../engine';
import { Story } from '../../../play/numbered/story';
import { isCalm } from '../../../ui';

/** How long an answer stays in view after its little scene. */
export const LOOK = 1000;

/** Where a sign hangs: its upper edge's middle, from the middle of a picture of 1920 x 1080. */
export interface Sign {
  x: number;
  y: number;
  /** The widest it may be. */
  width: number;
}

/** One of the story's places. What happens there after each answer takes as long as it returns. */
export abstract class Place extends Story {
  /** Without them the signs lie in a row at the bottom. */
  readonly signs: readonly Sign[] = [];
  /** Which share of the height that stays free on narrow screens lies below it. */
  readonly rises: number = 0;
  /** Who holds sign 1, 2 ...: a tap there means the sign, too. */
  holders: Node[] = [];

  /** Something shines for a moment. */
  protected glint(x: number, y: number): void {
    const light = this.place('virus/glint', x, y, { scale: 0 });
    animate(
      light,
      to(light, { scale: 1 }, 160, 'sineOut'),
      together(to(light, { scale: 0.2, rotation: 90 }, 260, 'sineInOut'), to(light, { alpha: 0 }, 260)),
      call(() => light.destroy()),
    );
  }

  /** All that moves while a question waits. */
  protected breathe(node: Node, ms = 1400): void {
    if (isCalm()) return;
    const { scaleY } = node;
    animate(
      node,
      repeat(inTurn(to(node, { scaleY: scaleY * 1.025 }, ms, 'sineInOut'), to(node, { scaleY }, ms, 'sineInOut'))),
    );
  }
}
