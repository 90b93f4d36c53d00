import { Node, type Axis } from './node';
import { fill, type Tree } from './tree';

/** A node that holds other nodes. */
export class Box<List extends object = object> extends Node<List> {}

/**
 * A screen. Its layout is the class's `uiView`. Nodes with `var` become fields, which the class declares: `declare
 * okBtn: Button;`. Without a set size, a view is as large as the stage.
 */
export class View<List extends object = object> extends Box<List> {
  static uiView?: Tree;

  /** Whether others play at the same time. The page's clock then doesn't stop for this phone. */
  isLive?: boolean;

  /** Called for the phone's back key. `false` passes the key to the view below. */
  onBack?(): boolean | void;
  /** Called when the page is paused. The clock stops by itself, so this is only for additional work. */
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

  /** A screen has no size before it is on the stage, so a layout must wait. */
  protected override get hasRoom(): boolean {
    return this.parent !== undefined || (this.hasOwn('x') && this.hasOwn('y'));
  }

  protected override naturalSize(axis: Axis): number {
    return this.parent?.isLayer ? this.parent[axis === 'x' ? 'width' : 'height'] : super.naturalSize(axis);
  }
}
