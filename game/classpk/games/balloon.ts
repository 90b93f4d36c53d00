import { animate, Box, call, Image, nth, repeat, to, together, tween, wait, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { teamNames, type StudentRankRow } from '../../../protocol/contest/events';
import { $_USER, ownRow } from '../../play/contest/records';
import { Avatar } from '../../play/contest/player';
import { isCalm, Text } from '../../ui';

const RISE = 900;
/** Px from the foot of the basket up to the middle of the envelope. */
const HIGH = 300;
const FLOWERS = { kinds: 4, count: 22, gap: 70, fall: 900 };

/** A team's hot-air balloon. Its position is the foot of the basket. */
export class Balloon extends Box {
  private readonly body = new Box();
  private readonly flame = new Image();
  private readonly smoke = new Image();
  /** The team's points. */
  private readonly total = new Text();
  /** The team's best player, other than the child at the screen. */
  private readonly rider = new Avatar(84);
  /** Height in px to which the balloon floats. */
  aim = 0;

  constructor(
    readonly group: 1 | 2,
    private readonly ground: number,
  ) {
    super();
    const team = group === 1 ? 'blue' : 'red';
    const { body, flame, smoke, rider } = this;
    const picture = (skin: Picture, x: number, y: number) => new Image().set({ skin, anchorX: 0.5, x, y });
    flame.set({ skin: 'classpk/flame', anchorX: 0.5, anchorY: 1, y: -118, scale: 0 });
    smoke.set({ skin: 'classpk/smoke', anchorX: 0.5, anchorY: 0.5, y: -150, alpha: 0 });
    const own = ownRow();
    const isOwn = own?.group === group;
    rider.set({ name: `rider${group}`, x: isOwn ? -80 : -42, y: -160, visible: false });
    body.add(picture(`classpk/balloon-${team}`, 0, -HIGH - 170), flame, rider);
    if (own && isOwn) {
      const avatar = new Avatar(84);
      avatar.show(own);
      body.add(avatar.set({ name: 'ownSide', x: -2, y: -160 }));
    }
    const line = {
      font: 'title',
      color: tokens.color.white,
      x: -95,
      width: 190,
      align: 'center',
      valign: 'middle',
    } as const;
    const name = new Text();
    name.set({ ...line, words: teamNames[group - 1]!, size: 40, y: -18, height: 50 });
    this.total.set({ ...line, name: 'total', size: 68, y: -78, height: 66 });
    body.add(picture('classpk/basket', 0, -102), picture(`classpk/sash-${team}`, 0, -80), name, smoke, this.total);
    this.add(body);
    this.set({ name: `balloon${group}`, y: ground, mouseEnabled: false });
    if (isCalm()) return;
    body.x = -7;
    animate(body, repeat(to(body, { x: 7 }, 2100 + 300 * group, 'sineInOut'), { back: true }));
  }

  /** Floats to a height above the ground. `rows`: the team's players, the best first. */
  rise(height: number, points: number, rows: readonly StudentRankRow[]): void {
    this.total.words = points;
    const best = rows.find(({ id }) => id !== $_USER.id);
    this.rider.visible = !!best;
    if (best) this.rider.show(best);
    if (height === this.aim) return;
    this.aim = height;
    tween<Box>(this, { y: this.ground - height }, isCalm() ? 1 : RISE, 'sineInOut');
  }

  /**
   * Shows the flame after a right answer. The balloon also hops, because in a large team one answer lifts it only a
   * little.
   */
  burn(): void {
    const { flame, body } = this;
    if (!isCalm()) animate(body, to(body, { y: -34 }, 300, 'quadOut'), to(body, { y: 0 }, 600, 'sineInOut'));
    animate(flame, to(flame, { scale: 1.1 }, 120, 'backOut'), wait(320), to(flame, { scale: 0 }, 160));
  }

  /** Lets the burner cough after a wrong answer. */
  cough(): void {
    const { smoke } = this;
    smoke.set({ y: -150, scale: 0.5, alpha: 1 });
    animate(
      smoke,
      together(to(smoke, { y: -220, scale: 1.1 }, 900, 'quadOut'), to(smoke, { alpha: 0 }, 900, 'cubicIn')),
    );
  }

  /** Lets paper flowers rain on the meadow, where they stay. */
  strew(): void {
    for (let i = 0; i < FLOWERS.count; i++) {
      const flower = new Image();
      const skin = nth('classpk/flower', (i % FLOWERS.kinds) + 1);
      const side = ((i * 0.618) % 1) * 2 - 1;
      flower.set({ skin, anchorX: 0.5, anchorY: 0.5, x: 60 * side, y: this.y - 90, alpha: 0 });
      const land = { x: this.x + 330 * side, y: this.ground - 50 + ((i * 29) % 72), rotation: 300 * side };
      this.parent!.add(flower.set({ name: 'flower', x: this.x + 60 * side }));
      const fall = together(
        to(flower, { x: land.x, rotation: land.rotation }, FLOWERS.fall, 'sineOut'),
        to(flower, { y: land.y }, FLOWERS.fall, 'quadOut'),
      );
      if (isCalm()) flower.set({ ...land, alpha: 1 });
      else
        animate(
          flower,
          wait(i * FLOWERS.gap),
          call(() => (flower.alpha = 1)),
          fall,
        );
    }
  }
}
