import {
  animate,
  Box,
  call,
  Image,
  inTurn,
  nth,
  Path,
  repeat,
  stopTweens,
  to,
  together,
  wait,
  type Node,
  type Picture,
} from '../../../engine';
import { climb } from '../../../art/games/schulte';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm, Pill, popIn } from '../../ui';

const SIZE = { width: 480, height: 880 };
const HOP = 260;
const NOTES = 8;
const GRANNY = { x: 176, y: 186 };

const standing = (name: string, skin: Picture, x: number, y: number) =>
  new Image().set({ name, skin, anchorX: 0.5, anchorY: 0.94, x, y, mouseEnabled: false });

/** A goat climbs this mountain ledge by ledge. The cloud on top hides its grandmother. */
export class Mountain extends Box {
  private readonly way = new Path(climb);
  private readonly goat = standing('goat', 'schulte/goat', climb[0].x, climb[0].y).set({ scaleX: -1 });
  private readonly cloud = standing('cloud', 'schulte/cloud', GRANNY.x - 20, GRANNY.y + 10);
  private readonly sign = new Pill();
  private place = this.way.at(0);

  constructor() {
    super();
    const rock = new Image().set({ skin: 'schulte/mountain', mouseEnabled: false });
    this.sign.set({ name: 'next', visible: false });
    this.set({ ...SIZE, name: 'mountain', mouseEnabled: false }).add(rock, this.cloud, this.goat, this.sign);
  }

  get goats(): readonly Node[] {
    return [this.goat, ...this.children.filter(({ name }) => name === 'granny')];
  }

  /** Shows the next sign to find above the goat. */
  show(next: string | undefined): void {
    const { sign, place } = this;
    sign.visible = next !== undefined;
    if (next === undefined) return;
    sign.words = next;
    sign.set({ x: Math.min(SIZE.width - sign.width, Math.max(0, place.x - sign.width / 2)), y: place.y - 215 });
  }

  /** Lets the goat jump to its position on the way, from 0 to 1. */
  climbTo(share: number): void {
    const { goat, way, place: from } = this;
    const { x, y } = (this.place = way.at(share * way.length));
    SoundManager.playSound(nth('schulte/hop', 1 + Math.floor(share * (NOTES - 0.01))));
    // The goat looks in the direction of its next step, and on the top towards its grandmother.
    goat.scaleX = share < 1 && way.at(share * way.length + 30).x > x ? -1 : 1;
    stopTweens(goat);
    if (isCalm()) return void goat.set({ x, y });
    goat.set({ x: from.x, y: from.y });
    const jump = inTurn(
      to(goat, { y: Math.min(y, from.y) - 46 }, HOP * 0.45, 'quadOut'),
      to(goat, { y }, HOP * 0.55, 'cubicIn'),
    );
    animate(goat, together(to(goat, { x }, HOP), jump));
  }

  /** The cloud moves away and shows the grandmother, who is knitting. */
  meetGranny(): void {
    const { cloud } = this;
    const granny = standing('granny', 'schulte/granny', GRANNY.x, GRANNY.y);
    this.insert(granny, 1);
    const greet = () => {
      SoundManager.playSound('calls/sheep');
      const heart = new Image().set({ skin: 'common/heart-on', anchorX: 0.5, anchorY: 0.5, x: 256, y: 40 });
      this.add(heart);
      popIn(heart);
      if (!isCalm()) animate(granny, repeat(to(granny, { rotation: 4 }, 260, 'sineInOut'), { back: true }));
    };
    animate(cloud, wait(HOP), to(cloud, { x: -260, alpha: 0 }, 700, 'sineInOut'), call(greet));
  }
}
