import {
  addFont,
  animate,
  Box,
  Image,
  nth,
  NumberLabel,
  pick,
  random,
  stage,
  timers,
  to,
  tween,
  type Node,
  type Picture,
} from '../../../engine';
import { World, type Body, type BodyOptions } from '../../../engine/physics';
import { SoundManager } from '../../kit/SoundManager';
import type { Choice } from '../../play/arcade/game';
import { FlashScene } from '../../play/arcade/scene';
import { TermBar } from '../../play/arcade/term-bar';
import { widthOf } from '../../question';
import { begunOf, isCalm } from '../../ui';
import { anyNumber, decoysOf } from './decoys';

/** Upper edge of the sea, below the top bar, so that the bar never covers the number. */
const TOP = 140;
const EDGE = 100;
const DIGITS = 210;
/** Largest share of the sea's width that a number may take. */
const WIDEST = 0.55;
const CROWD = { bubbles: 12, numbers: 8, sails: 7 };
const BUBBLE = 140;
/** Animals that gather at the bottom of the sea, on both sides, so that the keypad doesn't cover them. */
const GUESTS = { count: 8, side: 80, gap: 118, up: 58 };
const TINTS = 5;
/** Outlines of the sails, in pixels of their pictures. */
const SAILS: readonly (readonly number[])[] = [
  [0, 0, 245, 0, 245, 240, 0, 240],
  [5, 129, 64, 1, 222, 17, 237, 166, 112, 233],
  [0, 239, 122, 0, 245, 239],
];
/**
 * Pixels per second for one unit of speed. A speed is 5 units plus a random share of the range for the chosen speed.
 */
const UNIT = 30;
const SPAN = [5, 10, 15] as const;
/** Milliseconds after which a number in the crowd may change. */
const CHANGE = 500;

addFont('gold', { font: 'tvhand', colors: ['#FFE28F', '#FFC533', '#FBB117'], stroke: '#1B3350', strokeWidth: 0.06 });
addFont('foam', { font: 'tvhand', colors: ['#FFFFFF', '#DDEFFC'], stroke: '#2270B5', strokeWidth: 0.045 });

const free: BodyOptions = { restitution: 1, friction: 0, upright: true };

/** A golden number drifts among other things that distract from it. */
export class DriftScene extends FlashScene {
  readonly sea = new Box();
  readonly progress = new TermBar();
  readonly target = new NumberLabel();
  /** The golden number has its own world, so that it only bounces off the edges. */
  private readonly targetWorld: World;
  private readonly crowdWorld: World;
  private readonly body: Body;
  /** Width of the sea when everything was last positioned. */
  private wide = stage.width;
  readonly crowd: readonly Body[];
  /** Animals that appear with right answers, and then stay. */
  private readonly guests = Array.from({ length: GUESTS.count }, (_, i) => picture(nth('game3006/guest', i + 1)));

  constructor(private readonly choice: Choice) {
    super(choice.seconds);
    this.set({ left: 0, right: 0, top: 0, bottom: 0, mouseEnabled: false });
    this.add(this.sea.set({ left: 0, right: 0, top: TOP, bottom: 0 }), this.progress);
    this.sea.set({ width: 1920, height: 1080 - TOP });
    this.sea.add(...this.guests);
    const edges = { restitution: 1, friction: 0, calm: 5 };
    this.crowdWorld = new World(this.sea, edges);
    this.targetWorld = new World(this.sea, edges);
    const kinds = [() => this.bubbles(), () => this.numbers(), () => this.sails()];
    this.crowd = kinds[choice.level - 1]!();
    this.target.set({ name: 'target', font: 'gold', fontSize: DIGITS, anchorX: 0.5, anchorY: 0.5, visible: false });
    this.body = this.targetWorld.add(this.target, free);
    stage.on('resize', this, this.lay);
  }

  /** Moves everything inside the sea when the screen gets narrower. */
  private lay(): void {
    const { sea, body, crowd, guests } = this;
    const share = sea.width / this.wide;
    this.wide = sea.width;
    for (const one of [body, ...crowd]) {
      const { velocity, node } = one;
      one.place(node.x * share, node.y);
      one.velocity = velocity;
    }
    for (const guest of guests) guest.x *= share;
  }

  override clear(): void {
    timers.clear(this);
    this.crowdWorld.paused = this.targetWorld.paused = true;
    for (const { node } of this.crowd) node.visible = false;
    this.target.visible = this.progress.visible = false;
    for (const guest of this.guests) guest.visible = false;
  }

  override praise(share: number): void {
    const { guests, sea } = this;
    const due = begunOf(guests.length, share);
    // No bubble covers them in the photo of the end.
    for (const guest of guests) guest.zOrder = share === 1 ? 1 : 0;
    guests.slice(0, due).forEach((guest, i) => {
      const far = GUESTS.side + (i >> 1) * GUESTS.gap;
      const place = { x: i % 2 ? sea.width - far : far, y: sea.height - GUESTS.up };
      if (guest.visible) {
        guest.set(place);
        if (!isCalm()) animate(guest, to(guest, { y: place.y - 46 }, 160, 'quadOut'), to(guest, place, 180, 'cubicIn'));
        return;
      }
      guest.set({ ...place, visible: true });
      if (isCalm()) return;
      guest.set({ x: i % 2 ? sea.width + 120 : -120, y: place.y - 260 });
      tween(guest, place, 700, 'sineInOut');
    });
  }

  /** The animals at the left. Both groups together would be tiny in a photo. */
  override posing() {
    return this.guests.filter((_, i) => i % 2 === 0);
  }

  override ask(terms: readonly string[]): void {
    super.ask(terms);
    const { width, height } = this.sea;
    this.progress.show(1, terms.length, false);
    const widest = Math.max(...terms.map((term) => widthOf(term)));
    const fontSize = Math.min(DIGITS, (100 * WIDEST * width) / widest);
    this.target.fontSize = fontSize;
    this.crowd.forEach((body, i) => {
      const place = this.freePlace(this.crowd.slice(0, i));
      body.place(place.x, place.y);
      body.velocity = this.drift();
      body.node.visible = true;
      // An empty text has no size, so the number starts inside the edges.
      if (body.node instanceof NumberLabel) body.node.set({ text: '', fontSize });
      body.enabled = this.choice.level !== 2;
      if (this.choice.level === 1) (body.node as Image).skin = bubbleOf(i);
    });
    this.body.place(width / 2, height / 2);
    this.body.velocity = this.drift();
    this.target.visible = false;
    this.crowdWorld.paused = this.targetWorld.paused = false;
    if (this.choice.level === 2) timers.loop(CHANGE, this, this.change);
    this.go();
  }

  protected write(text: string): void {
    const { target, terms, count } = this;
    target.visible = text !== '';
    if (!text) return;
    target.text = text;
    SoundManager.playSound('common/switch');
    this.progress.show(count, terms.length, false);
    if (this.choice.level === 2) this.fill(terms[count - 1]!);
  }

  /** Stops the bubbles while the pupil answers, and shows a fish in one of them. */
  protected rest(): void {
    if (this.choice.level !== 1) return;
    this.crowdWorld.paused = true;
    // Prefers a bubble at the side, because the keypad covers the middle.
    const aside = this.crowd.filter(({ node }) => Math.abs(node.x - this.sea.width / 2) > 400);
    (pick(aside.length ? aside : this.crowd).node as Image).skin = 'game3006/bubble-fish';
  }

  private bubbles(): Body[] {
    return this.many(CROWD.bubbles, (i) => picture(bubbleOf(i), BUBBLE), { shape: 'circle', bullet: true });
  }

  private numbers(): Body[] {
    const label = () => new NumberLabel().set({ font: 'foam', fontSize: DIGITS, anchorX: 0.5, anchorY: 0.5 });
    return this.many(CROWD.numbers, label, { group: 1 });
  }

  /** Makes sails. Each one keeps its shape and colour. */
  private sails(): Body[] {
    return Array.from({ length: CROWD.sails }, () => {
      const form = Math.floor(random() * SAILS.length);
      const skin = `game3006/sail-${form + 1}-${Math.floor(random() * TINTS) + 1}` as Picture;
      return this.crowdWorld.add(picture(skin), { ...free, group: 1, shape: SAILS[form] });
    });
  }

  private many(count: number, make: (i: number) => Node, options: BodyOptions): Body[] {
    return Array.from({ length: count }, (_, i) => this.crowdWorld.add(make(i), { ...free, ...options }));
  }

  /** Gives the empty labels numbers that look like the golden one. */
  private fill(term: string): void {
    const decoys = decoysOf(term, this.crowd.length);
    this.crowd.forEach((body, i) => {
      const label = body.node as NumberLabel;
      if (label.text !== '') return;
      label.text = decoys[i]!;
      body.enabled = true;
    });
  }

  private change(): void {
    const term = this.terms[Math.max(0, this.count - 1)] ?? '';
    if (random() > 0.5) (pick(this.crowd).node as NumberLabel).text = anyNumber(term);
  }

  /** Returns a position where a new bubble doesn't overlap another one. */
  private freePlace(others: readonly Body[]) {
    const { width, height } = this.sea;
    const draw = () => ({ x: EDGE + random() * (width - 2 * EDGE), y: EDGE + random() * (height - 2 * EDGE) });
    let place = draw();
    const isTaken = () => others.some(({ node }) => Math.hypot(node.x - place.x, node.y - place.y) < BUBBLE + 4);
    for (let tries = 0; tries < 200 && isTaken(); tries++) place = draw();
    return place;
  }

  private drift() {
    const one = () => (5 + random() * SPAN[this.choice.speed - 1]!) * UNIT * (random() < 0.5 ? -1 : 1);
    return { x: one(), y: one() };
  }
}

const bubbleOf = (i: number) => nth('game3006/bubble', (i % TINTS) + 1);

const picture = (skin: Picture, size?: number) => {
  const image = new Image().set({ skin, anchorX: 0.5, anchorY: 0.5 });
  return size ? image.set({ width: size, height: size }) : image;
};
