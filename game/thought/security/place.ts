import { animate, Box, Drawing, Image, inTurn, nth, to, together, wait, type Picture } from '../../../engine';
import type { Sign } from '../../../art/games/security';
import { tokens } from '../../../art/tokens';
import { isCalm } from '../../ui';

export const PLACE = { width: 1500, height: 500 };
const FLOOR = 396;
const RIM = 14;

export const placeOf = ({ ground }: Sign): Picture => `security/place-${ground}`;

const image = (skin: Picture, x: number, y: number) =>
  new Image().set({ skin, x, y, anchorX: 0.5, anchorY: 1, mouseEnabled: false });

/** A sign in its usual surroundings, with the dog beside it. */
export class SignPlace extends Box {
  readonly dog = image('security/dog', 360, FLOOR + 44);
  readonly sign: Image;

  constructor(level: number, sign: Sign) {
    super();
    const frame = new Drawing();
    const post = new Drawing();
    const { width, height } = PLACE;
    frame.rect(0, 10, width, height, { fill: tokens.color.paperEdge, radius: 56 });
    frame.rect(0, 0, width, height, { fill: tokens.color.white, radius: 56 });
    // Signs in a room hang on the wall, so they have no post.
    if (sign.ground !== 'room') post.rect(width / 2 - 13, 200, 26, FLOOR - 170, { fill: '#8A94A3', radius: 8 });
    this.sign = image(nth('security/sign', level), width / 2, 202).set({ anchorY: 0.5, scale: 0.98 });
    this.set({ ...PLACE, mouseEnabled: false });
    this.add(frame, new Image().set({ skin: placeOf(sign), x: RIM, y: RIM }), post);
    this.add(...sign.things.map((thing, i) => image(`security/at-${thing}` as Picture, 1080 + i * 240, FLOOR + 30)));
    this.add(this.sign, this.dog);
  }

  /** The dog walks in and stops at the sign. */
  arrive(): void {
    const { dog } = this;
    if (isCalm()) return;
    const { x, y } = dog;
    const steps = [1, 2, 3].map((step) =>
      together(
        to(dog, { x: x - 270 + 90 * step }, 200, 'linear'),
        inTurn(to(dog, { y: y - 34 }, 100, 'quadOut'), to(dog, { y }, 100, 'cubicIn')),
      ),
    );
    dog.x = x - 270;
    animate(dog, wait(200), ...steps);
  }
}
