import {
  animate,
  Box,
  call,
  finishTweens,
  Image,
  inTurn,
  repeat,
  stopTweens,
  timers,
  to,
  tween,
  wait,
  type Picture,
  type Point,
} from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm, shake, Text } from '../../ui';
import type { Dragon } from './levels';
import type { Animal } from './rules';

/** Position of the first seat, and the distance between two seats. */
const SEAT = { x: 700, y: 262, pitch: 160 };
const HULL = { x: 498, y: 310 };
const DRUM = { y: 402, scale: 0.84 };
const TAIL = { width: 240, y: 60 };
/** Height below which the waves hide the boat. */
export const WATERLINE = 452;
const ARMS = [
  { x: 478, turn: 1 },
  { x: 602, turn: -1 },
] as const;
/** Angles of the arms: raised, and on the drum. */
const [RAISED, STRUCK] = [-66, 42];
const STROKE = 32;
/** Milliseconds between two jumps when the whole crew celebrates. */
const CHEER = 85;

const image = (skin: Picture, props: object = {}) => new Image().set({ skin, mouseEnabled: false, ...props });
const centred = (skin: Picture, x: number, y: number, props: object = {}) =>
  image(skin, { anchorX: 0.5, anchorY: 0.5, x, y, ...props });

/** A dragon boat with its drummer and a seat for each rower. The first seat is behind the dragon's head. */
export class DragonBoat extends Box {
  private readonly body = new Box();
  private readonly drummer = image('txbm/drummer', { name: 'drummer', x: 440, y: 70, mouseEnabled: true });
  private readonly eye = centred('txbm/eye-open', 262, 122, { scale: 0.9 });
  private readonly arms: readonly Image[];
  private readonly rowers: readonly Image[];
  private readonly seats: readonly Image[];
  private readonly drums: readonly Image[];
  private readonly paddles: readonly Image[];

  constructor(
    dragon: Dragon,
    private readonly crew: readonly Animal[],
  ) {
    super();
    const at = (i: number) => SEAT.x + i * SEAT.pitch;
    const end = at(crew.length) - SEAT.pitch / 2;
    this.set({ name: 'boat', width: end + TAIL.width, height: WATERLINE, mouseThrough: true });
    this.seats = crew.map((_, i) => centred('txbm/seat', at(i), SEAT.y, { visible: false }));
    this.rowers = crew.map((animal, i) => {
      const rower = centred(`txbm/${animal}`, at(i), SEAT.y, { name: `rower${i + 1}`, mouseEnabled: true });
      return rower.on('click', this, this.greet, i);
    });
    this.paddles = crew.map((_, i) =>
      image('txbm/paddle', { anchorX: 0.5, anchorY: 0.1, x: at(i) + 66, y: 300, rotation: STROKE / 2 }),
    );
    this.drums = crew.map((_, i) => this.drum(i, at(i)));
    this.arms = ARMS.map(({ x, turn }, i) =>
      image('txbm/arm', {
        anchorX: 20 / 140,
        anchorY: 100 / 130,
        x,
        y: 226,
        scaleX: turn,
        rotation: RAISED * turn,
        name: `arm${i}`,
      }),
    );
    const hull = Array.from({ length: crew.length + 1 }, (_, i) =>
      image(`txbm/hull-${dragon}`, { x: HULL.x + i * SEAT.pitch, y: HULL.y }),
    );
    const head = image(`txbm/bow-${dragon}`, { name: 'dragon', mouseEnabled: true });
    head.on('click', this, this.wink);
    const { drummer } = this;
    const drum = image('txbm/drum', { x: 445, y: 202, name: 'drum', mouseEnabled: true });
    for (const part of [drummer, drum]) part.on('click', this, this.beat);
    const { body } = this;
    body.set({ mouseThrough: true, width: this.width, height: this.height });
    body.add(...this.seats, ...this.rowers, drummer, drum, ...this.arms, head, this.eye, ...hull);
    body.add(image(`txbm/tail-${dragon}`, { x: end - 2, y: TAIL.y }), ...this.paddles, ...this.drums);
    this.add(body);
    if (!isCalm()) animate(body, repeat(to(body, { y: 8 }, 1100, 'sineInOut'), { back: true }));
  }

  /** Makes a seat's drum with its number. Each drum sounds one tone higher than the previous one. */
  private drum(i: number, x: number): Image {
    const drum = centred('txbm/seat-drum', x, DRUM.y, { name: `drum${i + 1}`, scale: DRUM.scale, mouseEnabled: true });
    const number = new Text();
    number.set({ words: i + 1, font: 'tvhand', size: 54, align: 'center', valign: 'middle' });
    number.set({ x: 20, y: 18, width: 60, height: 62, mouseEnabled: false });
    drum.add(number);
    return drum.on('click', this, this.sound, i);
  }

  /** Returns the position of a seat's centre on the stage. */
  placeOf(seat: number): Point {
    const { x, y } = this.seats[seat]!;
    return this.body.toStage(x, y);
  }

  private beat(): void {
    SoundManager.playSound('txbm/beat');
    this.strike(0);
    this.strike(1);
  }

  private strike(arm: number): void {
    const node = this.arms[arm % 2]!;
    const turn = ARMS[arm % 2]!.turn;
    finishTweens(node);
    animate(
      node,
      to(node, { rotation: STRUCK * turn }, 70, 'quadOut'),
      to(node, { rotation: RAISED * turn }, 170, 'quadOut'),
    );
  }

  private sound(i: number): void {
    const drum = this.drums[i]!;
    SoundManager.playSound(`txbm/drum-${i + 1}`);
    finishTweens(drum);
    if (isCalm()) return;
    drum.scale = DRUM.scale * 1.22;
    tween(drum, { scale: DRUM.scale }, 260, 'backOut');
  }

  /** The drummer greets a rower, who jumps while its drum sounds. */
  greet(i: number): void {
    this.strike(i);
    this.sound(i);
    this.hop(i);
  }

  private hop(i: number): void {
    const rower = this.rowers[i]!;
    finishTweens(rower);
    if (isCalm()) return;
    animate(rower, to(rower, { y: SEAT.y - 30 }, 110, 'quadOut'), to(rower, { y: SEAT.y }, 150, 'cubicIn'));
  }

  /** Moves all paddles together, or stops them. */
  row(isRowing: boolean, ms = 520): void {
    for (const paddle of this.paddles) {
      stopTweens(paddle);
      if (!isRowing || isCalm()) {
        tween(paddle, { rotation: STROKE / 2 }, 200);
        continue;
      }
      const stroke = inTurn(
        to(paddle, { rotation: -STROKE }, ms * 0.55, 'sineInOut'),
        to(paddle, { rotation: STROKE }, ms * 0.45, 'sineInOut'),
      );
      animate(paddle, repeat(stroke));
    }
  }

  /** Lets rowers leave the boat, beginning at the head. All seats up to this position on the stage become free. */
  leaveUpTo(x: number): void {
    this.rowers.forEach((rower, i) => {
      if (!rower.visible || this.placeOf(i).x > x) return;
      rower.visible = false;
      this.seats[i]!.visible = true;
    });
  }

  /** Marks the next seat to fill with a golden rim. */
  ask(seat: number): void {
    const [before, place] = [this.seats[seat - 1], this.seats[seat]];
    if (before) {
      stopTweens(before);
      before.set({ skin: 'txbm/seat', scale: 1 });
    }
    if (!place) return;
    place.skin = 'txbm/seat-now';
    this.drums[seat]!.skin = 'txbm/seat-drum-now';
    if (isCalm()) return;
    animate(place, repeat(to(place, { scale: 1.1 }, 480, 'sineInOut'), { back: true }));
  }

  /** Puts a rower back on its seat. */
  seat(i: number): void {
    const [rower, seat] = [this.rowers[i]!, this.seats[i]!];
    finishTweens(rower);
    stopTweens(seat);
    seat.visible = false;
    this.drums[i]!.skin = 'txbm/seat-drum';
    rower.set({ visible: true, alpha: 1 });
    this.greet(i);
  }

  /**
   * Shows a pale picture of the right rower. With `ms`, the drummer shakes his head, and the picture disappears after
   * that time.
   */
  remind(i: number, ms?: number): void {
    if (ms) shake(this.drummer, 8);
    const [rower, seat] = [this.rowers[i]!, this.seats[i]!];
    stopTweens(rower);
    seat.visible = false;
    rower.set({ visible: true, alpha: 0, y: SEAT.y });
    const pale = to(rower, { alpha: 0.6 }, 120);
    if (!ms) return void animate(rower, pale);
    animate(
      rower,
      pale,
      wait(ms),
      call(() => {
        rower.visible = false;
        seat.visible = true;
      }),
    );
  }

  wink(): void {
    const { eye } = this;
    stopTweens(eye);
    eye.skin = 'txbm/eye-wink';
    SoundManager.playSound('comic/pop');
    animate(
      eye,
      wait(520),
      call(() => (eye.skin = 'txbm/eye-open')),
    );
  }

  /** Water splashes at both ends of the boat when it speeds away. */
  splash(): void {
    for (const x of [250, this.width - 130]) {
      const water = image('txbm/splash', { anchorX: 0.5, anchorY: 1, x, y: WATERLINE + 6, scaleY: 0.5 });
      this.add(water);
      animate(water, repeat(to(water, { scaleY: 1.1 }, 130, 'sineInOut'), { back: true }));
    }
  }

  /** The rowers jump one after another, and their drums play a scale. */
  cheer(): void {
    for (let i = 0; i < this.crew.length; i++) timers.once(200 + i * CHEER, this, () => this.greet(i));
  }

  /** Duration of `cheer` in milliseconds. */
  get cheerTime(): number {
    return 260 + this.crew.length * CHEER;
  }
}
