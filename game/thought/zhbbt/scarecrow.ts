import {
  animate,
  Box,
  call,
  finishTweens,
  Image,
  to,
  wait,
  type Node,
  type Picture,
  type Point,
} from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm, shake } from '../../ui';

const HAT = { x: 196, y: 136 };
const HAND = { x: 352, y: 400, rotation: 12 };
const FLIGHT = 420;
const HOP = 34;

const standing = (name: string, skin: Picture, place: object) =>
  new Image().set({ name, skin, anchorX: 0.5, anchorY: 0.92, ...place });

/** A scarecrow with its lollipop, and the crow on its hat. */
export class Scarecrow extends Box {
  private readonly body = new Image().set({ name: 'scarecrow', skin: 'zhbbt/scarecrow', y: 102 });
  private readonly lollipop = standing('lollipop', 'boxes/lollipop', { ...HAND, scale: 0.8 });
  private readonly crow = standing('crow', 'zhbbt/crow', { ...HAT, scaleX: -1 });

  /** Whether the crow is carrying out an animation. */
  private isBusy = false;

  constructor() {
    super();
    this.set({ name: 'friends', width: 400, height: 710 });
    this.add(this.body, this.lollipop, this.crow);
    this.on('click', this, this.greet);
  }

  private greet(): void {
    if (this.isBusy) return;
    shake(this.body, 5);
    this.caw();
  }

  /** The crow carries the lollipop to a position in this box, and returns without it. */
  steal(to: Point, done: () => void): void {
    const { crow, lollipop, body } = this;
    const claws = { x: HAND.x - 10, y: HAND.y - 130 };
    this.isBusy = true;
    finishTweens(crow);
    SoundManager.playSound('zhbbt/flap');
    animate(
      crow,
      fly(crow, claws),
      call(() => {
        body.skin = 'zhbbt/scarecrow-sad';
        SoundManager.playSound('calls/crow', { volume: 0.7 });
        animate(lollipop, fly(lollipop, { x: to.x + 10, y: to.y + 40 }, FLIGHT * 1.4));
      }),
      fly(crow, { x: to.x, y: to.y - 90 }, FLIGHT * 1.4),
      call(() => {
        lollipop.visible = false;
        crow.scaleX = 1;
        done();
      }),
      fly(crow, HAT, FLIGHT * 1.4),
      call(() => {
        crow.scaleX = -1;
        this.isBusy = false;
      }),
    );
  }

  /** The lollipop returns from a position in this box. The scarecrow breaks it and gives half of it to the crow. */
  share(from: Point): void {
    const { lollipop, body } = this;
    const piece = standing('piece', 'zhbbt/lollipop-piece', { ...HAND, scale: 0.8, visible: false });
    this.add(piece);
    lollipop.set({ ...from, visible: true });
    animate(
      lollipop,
      to(lollipop, { ...HAND }, 420, 'sineInOut'),
      call(() => (body.skin = 'zhbbt/scarecrow-happy')),
      wait(350),
      call(() => {
        SoundManager.playSound('zhbbt/crack');
        lollipop.skin = 'zhbbt/lollipop-stick';
        piece.visible = true;
        animate(
          piece,
          wait(120),
          to(piece, { x: HAT.x + 64, y: HAT.y + 42, rotation: -30 }, 380, 'sineInOut'),
          call(() => this.caw()),
        );
      }),
    );
  }

  private caw(): void {
    const { crow } = this;
    SoundManager.playSound('calls/crow', { volume: 0.7 });
    if (isCalm()) return;
    finishTweens(crow);
    const hop = [to(crow, { y: HAT.y - HOP }, 120, 'sineOut'), to(crow, { y: HAT.y }, 130, 'cubicIn')];
    animate(crow, ...hop, ...hop);
  }
}

const fly = (node: Node, { x, y }: Point, ms = FLIGHT) => to(node, { x, y }, ms, 'sineInOut');
