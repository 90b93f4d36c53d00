import {
  animate,
  Box,
  call,
  Image,
  Path,
  follow,
  to,
  stopTweens,
  tween,
  wait,
  type Node,
  type Picture,
  type Sound,
  type Props,
} from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { begunOf, doneOf, isCalm, popIn, shake } from '../../ui';

/** Parts that come together follow each other. */
const GAP = 60;
const LONGEST_ROW = 600;
/** Free beside whoever lives in the story. */
const AIR = 16;
/** Pictures are empty at their edges. */
const RIM = 10;

/** What a story says to the round: which of the four answers was tapped, and where it lies. */
export interface Tapped {
  tile: number;
  /** The one with the right answer. */
  rightTile: number;
  /** What was answered, and what is right. */
  value: string;
  answer: string;
  /** From the middle of the stage. */
  x: number;
  y: number;
}

/** So wide are backgrounds. */
const GROUND = 2400;

/** The name of a sound that there is on eight rising notes. */
type Rising = Sound extends infer S ? (S extends `${infer Name}-8` ? Name : never) : never;

interface Needs {
  /** Room from side to side, with some air. */
  width: number;
  /** How much larger than drawn it may be. */
  zoom: number;
}
/** What stories need that use the height beside the question, too, and low ones that are as wide. */
export const tall: Needs = { width: 1320, zoom: 1 };
export const wide: Needs = { width: 1320, zoom: 1.2 };

/**
 * The story between a question and its answers: every right answer takes it one step on, a mistake is a small mishap that
 * puts itself right. Places count from the stage's middle; what matters stays within x -500 to 500 and y -150 to 220.
 */
export abstract class Story extends Box {
  readonly needs: Needs = { width: 1100, zoom: 1.25 };
  /** What lies before the answers. */
  readonly above = new Box();
  /** Who lives here: sits down when the round is lost. */
  protected hero?: Node;
  /** Room from side to side: at least so much that the one who lives here is seen whole. */
  room = 0;
  /** Pictures that show how the round goes: each has a "-glad" and an "-oops" beside it. */
  protected cast: readonly Image[] = [];
  /** Those who come by from above. The question hides no part of anybody: they are seen when there is room for them. */
  protected folk: readonly Image[] = [];
  /** Pictures of which `grown` shows a share: the rest are to come. */
  private parts: Image[] = [];
  private shown = 0;

  /** A new round begins on an empty stage. */
  open(n: number): void {
    stopTweens(this);
    for (const old of [...this.children, ...this.above.children]) old.destroy();
    this.parts = [];
    this.cast = [];
    this.shown = 0;
    this.start(n);
    const { hero, needs } = this;
    const reach = hero ? Math.abs(hero.x) + (hero.width * Math.abs(hero.scaleX)) / 2 + AIR : 0;
    this.room = Math.max(needs.width, 2 * reach);
  }

  /** Shows who has room below the question, which ends at `edge` of the stage. */
  meet(edge: number): void {
    for (const one of this.folk) {
      const hasRoom = one.stageBox.y + RIM > edge;
      if (hasRoom && !one.visible) popIn(one);
      one.visible = hasRoom;
    }
  }

  /** Changes the faces of the cast. Nothing moves, so that this also happens where less motion is wanted. */
  showMood(mood: 'calm' | 'glad' | 'oops'): void {
    for (const one of this.cast) {
      const calm = one.skin.replace(/-(glad|oops)$/, '');
      one.skin = (mood === 'calm' ? calm : `${calm}-${mood}`) as Picture;
    }
  }

  /** The first picture; the round has n questions. */
  protected abstract start(n: number): void;
  /** Question i (from 1) is up: everything stands still. Of a calculation the story may show the terms itself. */
  question(_i: number, _n: number, _terms?: readonly string[]): void {}
  /**
   * `p` of all questions are answered rightly, this one too: the move, then the picture for it. At most 900 ms, or as long
   * as it says.
   */
  abstract goOn(p: number, tapped: Tapped): number | void;
  /** Mistake 1, 2 or 3: the mishap. At most 900 ms, or as long as it says: the next question waits for it. */
  abstract mishap(k: number, tapped: Tapped): number | void;
  /** The whole picture, then the surprise. At most 1400 ms; what it leaves behind may go on. */
  abstract won(): number | void;

  lost(_p: number): number | void {
    const { hero } = this;
    if (hero) {
      this.grow(hero, 0.85, 400);
      // Its feet stay on the ground.
      this.slide(hero, { y: hero.y + hero.height * (1 - hero.anchorY) * 0.15 }, 400);
    }
    // What is still missing is seen palely.
    for (const part of this.parts.slice(this.shown)) part.set({ visible: true, alpha: 0.3 });
  }

  /** A picture with its middle at this place. */
  protected place(skin: Picture, x: number, y: number, props: Props<Image> = {}): Image {
    const image = new Image();
    image.set({ skin, anchorX: 0.5, anchorY: 0.5, x, y, mouseEnabled: false, ...props });
    this.add(image);
    return image;
  }

  /** A background that moves with the story. On wide screens it goes on at both sides. */
  protected landscape(skin: Picture): Image[] {
    return [-1, 1, 0].map((side) => this.place(skin, side * GROUND, 0, { scaleX: side ? -1 : 1 }));
  }

  /** Pictures that come one by one: `show(p)` lets the share `p` of them be there. */
  protected keep(parts: readonly Image[]): void {
    this.parts = [...parts];
    this.shown = 0;
    for (const part of parts) part.visible = false;
  }

  /** Lets the parts that are due come, each with `enter`; it grows from nothing unless that says otherwise. */
  protected show(p: number, enter: (part: Image, i: number) => void = (part) => popIn(part)): number {
    const due = doneOf(this.parts.length, p);
    const coming = this.parts.slice(this.shown, due);
    const gap = Math.min(GAP, LONGEST_ROW / coming.length);
    coming.forEach((part, i) => {
      animate(
        part,
        wait(i * gap),
        call(() => {
          part.visible = true;
          enter(part, this.parts.indexOf(part));
        }),
      );
    });
    this.shown = Math.max(this.shown, due);
    return coming.length;
  }

  /** Up and down again, `times` over. */
  protected hop(node: Node, high = 60, times = 1, ms = 300): void {
    if (isCalm()) return;
    const { y } = node;
    const up = () => [to(node, { y: y - high }, ms / 2, 'quadOut'), to(node, { y }, ms / 2, 'cubicIn')];
    animate(node, ...Array.from({ length: times }, up).flat());
  }

  protected slide(
    node: Node,
    place: { x?: number; y?: number; rotation?: number; height?: number; alpha?: number; scaleX?: number },
    ms = 500,
    done?: () => void,
  ): void {
    if (isCalm()) node.set(place);
    tween(node, place, isCalm() ? 1 : ms, 'sineInOut', done);
  }

  /** In an arc, `high` above the straight way. */
  protected fly(node: Node, x: number, y: number, high = 160, ms = 600, done: () => void = () => {}): void {
    if (isCalm()) {
      node.set({ x, y });
      return done();
    }
    const top = { x: (node.x + x) / 2, y: Math.min(node.y, y) - high };
    const way = new Path([{ x: node.x, y: node.y }, top, { x, y }], { round: true });
    animate(node, follow(node, way, ms, { ease: 'sineInOut' }), call(done));
  }

  protected shake(node: Node, far = 14): void {
    shake(node, far);
  }

  protected grow(node: Node, scale: number, ms = 300, done?: () => void): void {
    tween(node, { scaleX: node.scaleX < 0 ? -scale : scale, scaleY: scale }, isCalm() ? 1 : ms, 'backOut', done);
  }

  /** Another picture in the same place, now or after a while. */
  protected swap(image: Image, skin: Picture, after = 0): void {
    if (!after) image.skin = skin;
    else
      animate(
        image,
        wait(after),
        call(() => (image.skin = skin)),
      );
  }

  /** Something that happens later; it is dropped with the story. */
  protected later(ms: number, run: () => void): void {
    animate(this, wait(ms), call(run));
  }

  /** The higher the more of the story is told. */
  protected rise(name: Rising, p: number): void {
    this.sound(`${name}-${Math.max(1, begunOf(8, p))}` as Sound);
  }

  protected sound(address: Sound): void {
    void SoundManager.playSound(address);
  }
}
