import { animate, call, to, wait, type Box, type Image } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const HEAD = { x: 0, y: -20 };
/** Height at which the hair begins. */
const BROW = HEAD.y - 42;
const DRYER = { x: 0, y: -222 };
const hairdos = ['heart', 'tower', 'plaits'] as const;
/** Position of the forehead in each picture, as a share of its height. */
const anchors = { heart: 230 / 280, tower: 240 / 290, plaits: 110 / 280 };
/** Positions of the pictures on both sides of the mirror. */
const WALL = [-1, 1].flatMap((side) =>
  [
    [305, -236],
    [435, -236],
    [565, -236],
    [370, -96],
    [500, -96],
  ].map(([x, y]) => ({ x: side * x!, y: y! })),
);

/** A sheep at the hairdresser's. A right answer gives it a nice hairstyle. */
export class HairScene extends QuizScene {
  protected readonly times = { right: 2000, wrong: 2000 };
  private head!: Image;
  private hair!: Image;
  private cape!: Image;
  private dryer!: Box;
  private eyes!: Image;

  protected start(): void {
    this.place('hair/chair', 0, 124);
    this.cape = this.place('hair/cape', 0, 168);
    this.head = this.place('hair/head', HEAD.x, HEAD.y + 15);
    this.hair = this.place('hair/plain', 0, BROW);
    this.eyes = this.place('hair/eyes', 0, -50, { visible: false });
    this.dryer = this.figure(DRYER.x, DRYER.y);
    this.dryer.add(this.place('hair/dryer', 0, 0));
  }

  protected rest(): void {
    this.hair.set({ skin: 'hair/plain', anchorY: 110 / 160, scale: 1, y: BROW });
    this.head.skin = 'hair/head';
    this.cape.set({ skin: 'hair/cape', scaleX: 1 });
    this.eyes.visible = false;
    this.slide(this.dryer, { ...DRYER, rotation: 0 }, 260);
  }

  protected works(tapped: Tapped): void {
    const { hair, head } = this;
    this.load(tapped);
    this.swirl();
    this.later(300, () => {
      const look = this.choose('hairdo', hairdos);
      this.sound('hair/light');
      this.slide(this.dryer, { y: -780 }, 420);
      const flash = this.place('hair/flash', 0, -110, { scale: 0.3 });
      this.grow(flash, 1, 180);
      this.slide(flash, { alpha: 0 }, 460, () => flash.destroy());
      hair.set({ skin: `hair/hair-${look}`, anchorY: anchors[look], scale: 0.4 });
      this.grow(hair, 1, 420);
      head.skin = 'hair/glad';
      this.later(500, () => this.hop(head, 12, 3, 240));
      this.later(500, () => this.hop(hair, 12, 3, 240));
      this.later(900, () => this.hang(look));
    });
  }

  protected fails(tapped: Tapped): void {
    const { hair, head, dryer, eyes } = this;
    this.load(tapped);
    this.sound('hair/roar');
    head.skin = 'hair/wow';
    for (const side of [-1, 1]) {
      const wind = this.place('hair/wind', side * 200, -130, { scaleX: side });
      this.slide(wind, { x: side * 330, alpha: 0 }, 560, () => wind.destroy());
    }
    this.later(250, () => this.shake(dryer, 16));
    this.later(500, () => {
      this.sound('hair/boom');
      hair.set({ skin: 'hair/ball', anchorY: 0.5, scale: 0.4, y: -50 });
      this.grow(hair, 1.12, 340);
      // The dryer sits on top of the hair.
      this.slide(dryer, { y: -330, rotation: 14 }, 260);
      this.later(380, () => {
        eyes.set({ visible: true, scale: 1.5 });
        this.sound('comic/pop');
        const blink = () => [to(eyes, { scaleY: 0.1 }, 70), to(eyes, { scaleY: 1.5 }, 90)];
        animate(
          eyes,
          wait(220),
          ...blink(),
          wait(160),
          ...blink(),
          call(() => this.sound('calls/sheep')),
        );
      });
    });
  }

  /** Puts the number on the dryer. */
  private load(tapped: Tapped): void {
    const tag = this.fling(tapped, DRYER.x, DRYER.y, () => this.dryer.add(tag.set({ x: 0, y: 16 })));
  }

  private swirl(): void {
    const { cape } = this;
    cape.skin = 'hair/cape-swing';
    const turn = (scaleX: number) => call(() => (cape.scaleX = scaleX));
    animate(
      cape,
      wait(110),
      turn(-1),
      wait(110),
      turn(1),
      wait(110),
      turn(-1),
      wait(110),
      call(() => (cape.skin = 'hair/cape')),
    );
  }

  protected override keepRight(): void {
    this.hang(this.choose('hairdo', hairdos));
  }

  private hang(look: (typeof hairdos)[number]): void {
    const { x, y } = WALL[((this.rights - 1) * 3) % WALL.length]!;
    const photo = this.place(`hair/photo-${look}`, x, y, { rotation: (this.rights % 3) * 3 - 3 });
    this.insert(photo, 0);
    this.leave(photo);
    photo.scale = 0.3;
    this.grow(photo, 1);
    this.sound('hair/shutter');
  }
}
