import { animate, call, nth, to, together, type Image } from '../../../engine';
import { Story, wide } from '../../play/numbered/story';
import { begunOf } from '../../ui';

const FOOT = 246;
const PLACES = 7;
/** Where the cat looks out at each hiding place: its position relative to the centre, and the angle of its head. */
const peeps = [
  [-30, 62, -12],
  [34, 50, 12],
  [-20, 20, -10],
  [26, 14, 14],
  [-24, -26, -8],
  [28, -34, 10],
  [-16, 4, -12],
  [22, -4, 12],
  [-34, 14, -14],
  [34, 4, 12],
  [-40, -4, -16],
  [4, -34, 10],
  [0, 172, 0],
  // The cat hangs from the gate.
  [0, 152, 180],
] as const;
const placeX = (i: number) => -440 + i * 156;
const OWL = { x: placeX(6), y: -84 };

/**
 * A cat wants to be a ninja. It disappears in smoke and looks out of the next hiding place, until it stands before its
 * master.
 */
export class NinjaStory extends Story {
  override readonly needs = wide;
  private cat!: Image;
  private owl!: Image;

  protected start(): void {
    this.owl = this.place('game1002/owl', OWL.x, OWL.y);
    this.cat = this.place('game1002/ninja', -590, FOOT, { anchorY: 0.96 });
    for (let i = 0; i < PLACES; i++) this.place(nth('game1002/place', i + 1), placeX(i), FOOT + 10, { anchorY: 0.93 });
    this.hero = this.cat;
    this.cast = [this.cat];
  }

  goOn(p: number): void {
    const at = Math.max(0, begunOf(peeps.length, p) - 1);
    const [dx, y, rotation] = peeps[at]!;
    const x = placeX(Math.floor(at / 2)) + dx;
    this.rise('game1002/vanish', p);
    this.puff(this.cat.x, this.isHidden ? this.cat.y : 130);
    this.later(90, () => (this.cat.visible = false));
    this.later(400, () => {
      this.puff(x, y);
      this.cat.set({ skin: 'game1002/peep-glad', anchorY: 0.5, visible: true, x, y: y + 80, rotation });
      this.slide(this.cat, { y }, 260);
    });
    // The owl looks for the cat.
    this.slide(this.owl, { rotation: -16 }, 260, () => this.slide(this.owl, { rotation: 0 }, 300));
  }

  /** Only its head is seen. */
  private get isHidden(): boolean {
    return this.cat.skin.startsWith('game1002/peep');
  }

  private puff(x: number, y: number): void {
    const puff = this.place('game1002/puff', x, y, { scale: 0.3 });
    animate(
      puff,
      to(puff, { scale: 1 }, 180, 'backOut'),
      together(to(puff, { y: y - 70 }, 340, 'sineOut'), to(puff, { alpha: 0 }, 340)),
      call(() => puff.destroy()),
    );
  }

  /** A roof tile falls with a clatter, and the owl listens. The cat keeps still, even with a leaf on its head. */
  mishap(): void {
    const { cat, owl } = this;
    const tile = this.place('game1002/tile', cat.x + 110, 200);
    this.sound('game1002/clatter');
    this.fly(tile, cat.x + 230, 470, 90, 620, () => tile.destroy());
    this.slide(owl, { rotation: 34 }, 260, () => this.later(260, () => this.slide(owl, { rotation: 0 }, 240)));
    const top = this.isHidden ? cat.y - 66 : 6;
    const leaf = this.place('game1002/leaf', cat.x + 90, top - 190, { rotation: 60 });
    this.slide(leaf, { x: cat.x, y: top, rotation: -12 }, 420, () =>
      this.later(260, () => this.slide(leaf, { y: top + 60, alpha: 0 }, 160, () => leaf.destroy())),
    );
  }

  /** The master was the owl, who has watched all the time. */
  won(): void {
    const { cat, owl } = this;
    this.puff(cat.x, cat.y);
    cat.visible = false;
    owl.zOrder = 1;
    this.fly(owl, 250, 150, 60, 420, () =>
      this.slide(owl, { rotation: -24 }, 200, () => this.slide(owl, { rotation: 0 }, 200)),
    );
    this.later(240, () => {
      this.puff(-330, 120);
      cat.set({ skin: 'game1002/ninja-glad', anchorY: 0.96, visible: true, x: -330, y: FOOT, rotation: 0, zOrder: 1 });
    });
    this.later(560, () => {
      this.sound('game1002/gong');
      const scroll = this.place('game1002/scroll', -40, 40, { scale: 0.2, zOrder: 2 });
      this.grow(scroll, 1, 420);
      this.hop(cat, 60, 2, 320);
    });
  }
}
