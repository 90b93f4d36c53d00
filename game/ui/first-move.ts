import { stage, tween, type Node } from '../../engine';
import { $_configs } from '../kit/records';
import { Hand, spotByWords, spotOn, type Spot } from './hand';
import { popOut } from './motion';
import { remember } from '../../protocol/storage';

const WAY = 900;

/** A hand that shows a move until the first touch. It only appears the first time that this pupil plays. */
class MoveHand extends Hand {
  constructor(
    private readonly targets: readonly Node[],
    private readonly key: string,
  ) {
    super();
    this.screen.add(this);
    stage.on('press', this, this.leave);
    stage.on('resize', this, this.start);
    this.start();
  }

  /**
   * Screen of the targets. The hand is its child, so that it disappears with the screen and is covered by everything
   * above it.
   */
  private get screen(): Node {
    let node = this.targets[0]!;
    while (node.parent && !node.parent.isLayer) node = node.parent;
    return node;
  }

  private start(): void {
    const place = this.placeOf(0);
    this.pointAt(place.x, place.y, place.isAbove);
    if (this.targets.length > 1) {
      this.stop();
      this.go(1);
    }
  }

  private placeOf(index: number) {
    const { x, y, isAbove } = spotOn(this.targets[index % this.targets.length]!);
    return { ...this.parent!.fromStage(x, y), isAbove };
  }

  /** Moves the hand from one target to the next, like a finger that draws. */
  private go(index: number): void {
    if (this.targets.some((target) => target.destroyed)) return this.destroy();
    const [from, to] = [this.placeOf(index - 1), this.placeOf(index)];
    this.pointAt(from.x, from.y, from.isAbove);
    this.stop();
    tween<Hand>(this, { x: this.x + to.x - from.x, y: this.y + to.y - from.y }, WAY, 'sineOut', () => {
      this.go(index % this.targets.length === this.targets.length - 1 ? 1 : index + 1);
    });
  }

  private leave(): void {
    remember(this.key, 'T');
    stage.offAll(this);
    this.stop();
    popOut(this);
  }
}

/**
 * Shows a game's first move. The hand taps the target, or draws from one target to the next. It appears once for each
 * pupil and game, and disappears with the first touch. Returns the hand, if it appears.
 */
export function showFirstMove(targets: Node | readonly Node[], move = 'first'): Node | undefined {
  const key = `hand_${$_configs.userId ?? ''}_${$_configs.name}_${move}`;
  if (localStorage.getItem(key)) return undefined;
  return new MoveHand([targets].flat(), key);
}

/** Points at a moving target. The hand moves along with it until the first touch. */
export function pointAlong(target: Node): Node {
  const hand = new Hand();
  target.add(hand);
  const spot: Spot = spotByWords(target) ?? target.toStage(target.width * 0.6, target.height * 0.6);
  const { x, y } = target.fromStage(spot.x, spot.y);
  hand.pointAt(x, y, spot.isAbove);
  stage.once('press', hand, () => {
    hand.stop();
    popOut(hand);
  });
  return hand;
}
