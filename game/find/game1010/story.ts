import { Box, Drawing, nth, type Image, type Picture, type Props } from '../../../engine';
import { Story, wide } from '../../play/numbered/story';
import { doneOf } from '../../ui';

const FOOT = 266;
/** Scale of the houses, so that the roofs stay below the question. */
const SIZE = 0.88;
const houses = [
  { x: -468, roof: -124 },
  { x: -156, roof: -94 },
  { x: 156, roof: -124 },
  { x: 468, roof: -94 },
] as const;
/** The three windows of a house, relative to the centre of its lower edge. */
const windows = [
  [0, -226],
  [-66, -100],
  [62, -100],
] as const;

/**
 * In the evening a cat walks over the roofs and knocks at the windows. Each time a light goes on, and a sleepy head
 * looks out.
 */
export class TownStory extends Story {
  override readonly needs = wide;
  private town!: Box;
  private panes: Image[] = [];
  private heads: Image[] = [];
  private cat!: Image;
  private lit = 0;

  protected start(): void {
    this.lit = 0;
    this.town = new Box();
    this.add(this.town.set({ y: FOOT * (1 - SIZE), scale: SIZE }));
    this.panes = [];
    this.heads = [];
    houses.forEach(({ x, roof }, i) => {
      const sunk = roof + 124;
      this.inTown(nth('game1010/house', i + 1), x, FOOT + sunk, { anchorY: 1 });
      for (const [dx, dy] of windows) {
        const y = FOOT + dy + sunk * 0.8;
        this.panes.push(this.inTown('game1010/dark', x + dx, y));
        this.heads.push(this.inTown(nth('game1010/head', this.heads.length + 1), x + dx, y - 2, { visible: false }));
      }
    });
    this.cat = this.inTown('game1010/cat', houses[0].x, houses[0].roof - 90);
    this.hero = this.cat;
    this.cast = [this.cat];
  }

  /** Adds a picture to the town. */
  private inTown(skin: Picture, x: number, y: number, props?: Props<Image>): Image {
    const image = this.place(skin, x, y, props);
    this.town.add(image);
    return image;
  }

  goOn(p: number): void {
    const due = doneOf(this.panes.length, p);
    const next = Math.max(0, due - 1);
    const house = houses[Math.floor(next / 3)]!;
    const x = house.x + windows[next % 3]![0] * 0.4;
    this.rise('game1010/light', p);
    this.fly(this.cat, x, house.roof - 90, 50, 340);
    if (due === this.lit) for (const head of this.heads.slice(0, due)) this.hop(head, 10, 2, 240);
    for (let i = this.lit; i < due; i++) this.later(340 + (i - this.lit) * 70, () => this.wake(i));
    this.lit = Math.max(this.lit, due);
  }

  private wake(i: number): void {
    const [pane, head] = [this.panes[i]!, this.heads[i]!];
    const knock = this.inTown('game1010/knock', pane.x, pane.y - 70);
    this.later(160, () => {
      knock.destroy();
      pane.skin = 'game1010/light';
      head.set({ visible: true, scale: 0.3 });
      this.grow(head, 1, 300);
    });
  }

  /** The light flickers, and somebody snores. The cat walks on tiptoe. */
  mishap(): void {
    const i = Math.max(0, this.lit - 1);
    const pane = this.panes[i]!;
    const { skin } = pane;
    this.sound('game1010/snore');
    [0, 140, 280, 420].forEach((at, k) =>
      this.later(at, () => (pane.skin = k % 2 ? skin : skin === 'game1010/light' ? 'game1010/dark' : 'game1010/light')),
    );
    const dreams = this.inTown('game1010/zzz', pane.x + 40, pane.y - 40, { scale: 0.3 });
    this.grow(dreams, 1, 400);
    this.slide(dreams, { y: pane.y - 150 }, 780, () => dreams.destroy());
    const { x } = this.cat;
    this.hop(this.cat, 14, 4, 200);
    this.slide(this.cat, { x: x - 50 }, 400, () => this.slide(this.cat, { x }, 400));
  }

  /** The lights go out one after another, until only the cat's eyes shine. Then everybody is awake again. */
  won(): number {
    for (let i = this.lit; i < this.panes.length; i++) this.wake(i);
    this.later(260, () => this.sound('game1010/night'));
    this.panes.forEach((pane, i) =>
      this.later(300 + i * 50, () => {
        pane.skin = 'game1010/dark';
        this.heads[i]!.visible = false;
      }),
    );
    const night = new Drawing();
    night.rect(-1600, -1000, 3200, 2000, { fill: '#0F1735' }).set({ alpha: 0, mouseEnabled: false });
    this.add(night);
    this.slide(night, { alpha: 0.72 }, 950);
    this.later(950, () => {
      const eyes = this.place('game1010/eyes', (this.cat.x + 50) * SIZE, FOOT + (this.cat.y - 30 - FOOT) * SIZE, {
        scaleY: 0.1,
      });
      this.grow(eyes, 1, 200);
      this.later(550, () => {
        eyes.destroy();
        this.slide(night, { alpha: 0.25 }, 200);
        this.rise('game1010/light', 1);
        this.panes.forEach((pane, i) => {
          pane.skin = 'game1010/light';
          this.heads[i]!.visible = true;
          this.hop(this.heads[i]!, 12, 3, 240);
        });
      });
    });
    return 2000;
  }
}
