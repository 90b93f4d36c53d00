import { Button, register, tween, View, type Node } from '../../engine';
import { clicks, noClick } from './screen';

const PRESSED = 1.1;
/** Duration of growing and shrinking, in milliseconds. */
const SCALE_TIME = 100;

function grow(this: Node, scale: number) {
  tween(this, { scaleX: scale, scaleY: scale }, SCALE_TIME);
}

/** Adds a click sound, and lets the node grow around its anchor while pressed. */
function grows(node: Node) {
  clicks(node);
  node.on('press', node, grow, PRESSED).on('release', node, grow, 1).on('out', node, grow, 1);
}

function growsNot(node: Node) {
  noClick(node);
  for (const event of ['press', 'release', 'out']) node.off(event, node, grow);
  grow.call(node, 1);
}

/** A container that reacts to presses as one button. */
export class ScaleClickObj extends View {
  readonly scaleTime = SCALE_TIME;

  constructor() {
    super();
    grows(this);
  }

  /** Disables the engine's own press effect, because the node already grows by its scale. */
  override feel(): void {}

  dispose(): void {
    growsNot(this);
  }
}

/** A picture that works as a button. */
export class ScaleImageBtn extends Button {
  readonly scaleTime = SCALE_TIME;

  constructor(skin?: Button['skin']) {
    super();
    this.effect = 'none';
    this.stateNum = 1;
    if (skin) this.skin = skin;
    grows(this);
  }

  dispose(): void {
    growsNot(this);
  }
}

register('game.utils.ScaleImageBtn', ScaleImageBtn);
