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

/** Milliseconds between parts that appear together. The whole row takes at most `LONGEST_ROW`. */
const GAP = 60;
const LONGEST_ROW = 600;
/** Free pixels beside the hero. */
const AIR = 16;
/** Width of the transparent edges of pictures, in pixels. */
const RIM = 10;

/** Information for the story about the tapped answer: which option it was, and where. */
export interface Tapped {
  tile: number;
  /** Index of the option with the right answer. */
  rightTile: number;
  /** The given answer and the right one. */
  value: string;
  answer: string;
  /** Position of the option, measured from the centre of the stage. */
  x: number;
  y: number;
}

/** Width of background pictures. */
const GROUND = 2400;

/** Names of sounds that exist on eight rising notes. */
type Rising = Sound extends infer S ? (S extends `${infer Name}-8` ? Name : never) : never;

interface Needs {
  /** Width that the story needs, with some space at the sides. */
  width: number;
  /** Largest scale at which the story may be drawn. */
  zoom: number;
}
/**
 * Needs of stories that also use the height beside the question (`tall`), and of low stories with the same width
 * (`wide`).
 */
export const tall: Needs = { width: 1320, zoom: 1 };
export const wide: Needs = { width: 1320, zoom: 1.2 };

/**
 * The story between a question and its answers. Each right answer takes it one step on. A mistake causes a small mishap
 * that puts itself right.
 *
 * Coordinates count from the centre of the stage. Everything important stays within x -500 to 500 and y -150 to 220.
 */
export abstract class Story extends Box {
  readonly needs: Needs = { width: 1100, zoom: 1.25 };
  /** Things in front of the answers. */
  readonly above = new Box();
  /** Main figure. It sits down when the round is lost. */
  protected hero?: Node;
  /** Width that the story needs to show the whole hero. */
  room = 0;
  /**
   * Pictures that show how the round goes. For each of them there is another one with "-glad" and one with "-oops"
   * after its name.
   */
  protected cast: readonly Image[] = [];
  /** Figures that come by from above. Each is only shown if the question hides no part of it. */
  protected folk: readonly Image[] = [];
  /** Pictures that appear one by one. See `keep` and `show`. */
  private parts: Image[] = [];
  private shown = 0;
  /** True while things are put where an earlier visit has left them. They get there immediately and silently. */
  protected isInstant = false;

  /** Clears the stage and begins the story for a new round of `n` questions. */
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

  /** Shows the figures that have room below the question, whose lower edge is `edge` on the stage. */
  meet(edge: number): void {
    for (const one of this.folk) {
      const hasRoom = one.stageBox.y + RIM > edge;
      if (hasRoom && !one.visible) popIn(one);
      one.visible = hasRoom;
    }
  }

  /** Changes the faces of the cast. Nothing moves, so this is also done for pupils who want less motion. */
  showMood(mood: 'calm' | 'glad' | 'oops'): void {
    for (const one of this.cast) {
      const calm = one.skin.replace(/-(glad|oops)$/, '');
      one.skin = (mood === 'calm' ? calm : `${calm}-${mood}`) as Picture;
    }
  }

  /** Creates the first picture, for a round of `n` questions. */
  protected abstract start(n: number): void;
  /**
   * Called when question `_i` (from 1) is shown. Nothing may move any more. The story may show the terms of a
   * calculation itself.
   */
  question(_i: number, _n: number, _terms?: readonly string[]): void {}
  /**
   * Plays the move after a right answer. `p` is the share of all questions that were answered correctly, including this
   * one. Takes at most 900 ms, or returns the milliseconds that it needs.
   */
  abstract goOn(p: number, tapped: Tapped): number | void;
  /**
   * Plays the mishap after mistake `k`, from 1 to 3. Takes at most 900 ms, or returns the milliseconds for which the
   * next question has to wait.
   */
  abstract mishap(k: number, tapped: Tapped): number | void;
  /** Shows the complete picture, then a surprise. Takes at most 1400 ms, but things may go on moving afterwards. */
  abstract won(): number | void;

  lost(_p: number): number | void {
    const { hero } = this;
    if (hero) {
      this.grow(hero, 0.85, 400);
      // Keeps the hero's feet on the ground.
      this.slide(hero, { y: hero.y + hero.height * (1 - hero.anchorY) * 0.15 }, 400);
    }
    // Shows the parts that are still missing, but pale.
    for (const part of this.parts.slice(this.shown)) part.set({ visible: true, alpha: 0.3 });
  }

  /** Adds a picture with its centre at this place. */
  protected place(skin: Picture, x: number, y: number, props: Props<Image> = {}): Image {
    const image = new Image();
    image.set({ skin, anchorX: 0.5, anchorY: 0.5, x, y, mouseEnabled: false, ...props });
    this.add(image);
    return image;
  }

  /** Adds a background that moves with the story. Mirrored copies continue it at both sides of wide screens. */
  protected landscape(skin: Picture): Image[] {
    return [-1, 1, 0].map((side) => this.place(skin, side * GROUND, 0, { scaleX: side ? -1 : 1 }));
  }

  /** Hides pictures that will appear one by one. `show(p)` shows the share `p` of them. */
  protected keep(parts: readonly Image[]): void {
    this.parts = [...parts];
    this.shown = 0;
    for (const part of parts) part.visible = false;
  }

  /**
   * Shows the parts that are due, and returns how many. `enter` brings each of them in. By default, it grows from
   * nothing.
   */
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

  /** Moves a node up and down again, this many times. */
  protected hop(node: Node, high = 60, times = 1, ms = 300): void {
    if (isCalm() || this.isInstant) return;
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
    if (isCalm() || this.isInstant) node.set(place);
    if (this.isInstant) return done?.();
    tween(node, place, isCalm() ? 1 : ms, 'sineInOut', done);
  }

  /** Moves a node to another place in an arc, whose top is `high` pixels above the higher end. */
  protected fly(node: Node, x: number, y: number, high = 160, ms = 600, done: () => void = () => {}): void {
    if (isCalm() || this.isInstant) {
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
    const goal = { scaleX: node.scaleX < 0 ? -scale : scale, scaleY: scale };
    if (this.isInstant) {
      node.set(goal);
      return done?.();
    }
    tween(node, goal, isCalm() ? 1 : ms, 'backOut', done);
  }

  /** Shows another picture in the same place, immediately or after a while. */
  protected swap(image: Image, skin: Picture, after = 0): void {
    if (!after) image.skin = skin;
    else
      animate(
        image,
        wait(after),
        call(() => (image.skin = skin)),
      );
  }

  /** Runs a function later, unless the story is removed or begins again. */
  protected later(ms: number, run: () => void): void {
    if (this.isInstant) return run();
    animate(this, wait(ms), call(run));
  }

  /** Plays a sound on one of eight notes. The more of the story is told, the higher the note. */
  protected rise(name: Rising, p: number): void {
    this.sound(`${name}-${Math.max(1, begunOf(8, p))}` as Sound);
  }

  protected sound(address: Sound): void {
    if (!this.isInstant) void SoundManager.playSound(address);
  }
}
