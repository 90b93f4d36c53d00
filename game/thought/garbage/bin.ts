import { Box, finishTweens, Image, tween } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Text } from '../../ui';
import { kindNames, type Kind } from './things';

const SIZE = { width: 300, height: 350 };
const LID = 16;
const MOUTH = 60;

/** A bin with its sign and name, which opens when something comes near. Its anchor is the centre of its bottom edge. */
export class Bin extends Box {
  private readonly body = new Image();
  private readonly lid = new Image();
  private readonly plate = new Image();
  private readonly words = new Text();

  /** Small bins only show their sign. */
  constructor(kind: Kind, isNamed = true) {
    super();
    this.set({ ...SIZE, anchorX: 0.5, anchorY: 1 });
    this.body.set({ x: 10, y: 50 });
    this.lid.set({ y: LID, anchorX: 0, anchorY: 1 });
    this.plate.set({ skin: 'garbage/plate', y: 246 });
    this.words.set({ font: 'title', size: 40, color: tokens.color.ink, align: 'center', valign: 'middle' });
    this.words.set({ x: 14, y: 250, width: 272, height: 90 });
    this.add(this.body, this.lid, this.plate, this.words);
    for (const part of this.children) part.mouseEnabled = false;
    this.plate.visible = this.words.visible = isNamed;
    this.kind = kind;
  }

  #kind: Kind = 1;
  get kind(): Kind {
    return this.#kind;
  }
  set kind(kind: Kind) {
    this.#kind = kind;
    this.name = `bin${kind}`;
    this.body.skin = `garbage/bin-${kind}`;
    this.lid.skin = `garbage/lid-${kind}`;
    this.lid.y = LID + this.lid.height;
    this.words.words = kindNames[kind];
  }

  open(isOpen = true): void {
    finishTweens(this.lid);
    tween(this.lid, { rotation: isOpen ? -32 : 0 }, 160, isOpen ? 'backOut' : 'cubicIn');
  }

  /** The bin's opening, in the coordinates of its parent. */
  get mouth() {
    return { x: this.x, y: this.y - (SIZE.height - MOUTH) * this.scale };
  }
}
