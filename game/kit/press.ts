import { Button, register, tween, View, type Node } from '../../engine';
import { clicks, noClick } from './screen';

const PRESSED = 1.1;
/** Milliseconds of each change. */
const SCALE_TIME = 100;

function grow(this: Node, scale: number) {
  tween(this, { scaleX: scale, scaleY: scale }, SCALE_TIME);
}

/** It clicks and grows while it is pressed, about its own anchor. */
function grows(node: Node) {
  clicks(node);
  node.on('press', node, grow, PRESSED).on('release', node, grow, 1).on('out', node, grow, 1);
}

function growsNot(node: Node) {
  noClick(node);
  for (const event of ['press', 'release', 'out']) node.off(event, node, grow);
  grow.call(node, 1);
}

/** Holds what is pressed as one thing. */
export class ScaleClickObj extends View {
  readonly scaleTime = SCALE_TIME;

  constructor() {
    super();
    grows(this);
  }

  /** It grows by its own scale. */
  override feel(): void {}

  dispose(): void {
    growsNot(this);
  }
}

/** A picture as a button. */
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
