import { Node, type Axis } from './node';
import { fill, type Tree } from './tree';

/** Holds other nodes. */
export class Box<List extends object = object> extends Node<List> {}

/**
 * A screen. Its layout is the class' own `uiView`; nodes with `var` become fields, which the class declares:
 * `declare okBtn: Button;`. Without a size it is as large as the stage.
 */
export class View<List extends object = object> extends Box<List> {
  static uiView?: Tree;

  /** Others play at the same time: the page's clock doesn't stop for this phone. */
  isLive?: boolean;

  /** The phone's back key. False leaves the key to the view below. */
  onBack?(): boolean | void;
  /** The page stands still by itself; this is for what must be taken back or put away besides. */
  onPause?(): void;
  onResume?(): void;

  constructor() {
    super();
    const tree = (this.constructor as typeof View).uiView;
    if (tree) fill(this, tree, this);
  }

  override get leadsOn(): boolean {
    return this.parent?.isLayer ?? false;
  }

  override get hasBox(): boolean {
    return this.parent?.isLayer || super.hasBox;
  }

  /** A screen that isn't on the stage has no size yet by which anything could be laid out. */
  protected override get hasRoom(): boolean {
    return this.parent !== undefined || (this.hasOwn('x') && this.hasOwn('y'));
  }

  protected override naturalSize(axis: Axis): number {
    return this.parent?.isLayer ? this.parent[axis === 'x' ? 'width' : 'height'] : super.naturalSize(axis);
  }
}
