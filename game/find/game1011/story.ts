/*
 * Plays a scene in which a heap of sand shrinks in step with the share p. start() sorts the pieces
 * once into the order of removal, and goOn() cuts them off the front of that array, so its length
 * tells how much still lies there. Pieces that are cut off belong to scatter(), which throws and
 * destroys them. won() gives it the remainder, then wakes the dinosaur and sends it off with the
 * mouse.
 */
import { animate, Box, call, nth, repeat, to, together, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';
import { doneOf } from '../../ui';

const PIECES = 24;
/** The heap of sand: its centre, and the number and width of its pieces in a row. */
const HILL = { x: 0, y: 28, across: 6, side: 100 };
const FEET = 214;

/** A mouse sweeps sand off some old bones, which turn out to be a sleeping dinosaur. */
export class DigStory extends Story {
  private dinosaur!: Image;
  private snore!: Image;
  private broom!: Image;
  private mouse!: Box;
  /** The remaining pieces of sand. Those on the dinosaur's head come last. */
  private sand: Image[] = [];

  protected start(): void {
    this.dinosaur = this.place('game1011/asleep', 0, FEET - 174);
    this.snore = this.place('game1011/zzz', -250, -130, { visible: false });
    const pieces = Array.from({ length: PIECES }, (_, i) => {
      const { x, y, across, side } = HILL;
      const [column, row] = [i % across, Math.floor(i / across)];
      return this.place(nth('game1011/sand', i + 1), x + (column - 2.5) * side, y + (row - 1.5) * side);
    });
    // The head is taken to be near (-150, -120), and height counts 1.4 times. The corner piece at
    // (250, 178) scores about 578 and goes first, while the one at (-150, -122) scores about 3 and
    // goes last.
    const fromHead = ({ x, y }: Image) => Math.hypot(x + 150, (y + 120) * 1.4);
    this.sand = pieces.sort((a, b) => fromHead(b) - fromHead(a));
    this.mouse = new Box();
    this.mouse.set({ x: 360, y: FEET - 60 });
    this.broom = this.place('game1011/broom', -62, 16, { anchorX: 0.8, anchorY: 0.2 });
    const mouse = this.place('game1011/mouse', 0, 0);
    this.mouse.add(mouse, this.broom);
    this.add(this.mouse);
    this.hero = this.mouse;
    this.cast = [mouse];
  }

  goOn(p: number): void {
    const left = PIECES - doneOf(PIECES, p);
    // Cuts down to a target, so a step may remove several pieces or none. With 24 pieces and 6
    // done, 18 stay and 6 go. If none is due, the mouse goes to the fallback point below.
    const swept = this.sand.splice(0, this.sand.length - left);
    const at = swept[0] ?? { x: 200, y: 100 };
    this.slide(this.mouse, { x: at.x + 130, y: Math.min(at.y + 10, FEET - 60) }, 220);
    this.later(200, () => this.sweep(at.x, at.y));
    this.later(260, () => this.scatter(swept));
    this.snore.visible = p >= 0.5;
  }

  private scatter(pieces: readonly Image[]): void {
    // Starts are at most 90 ms apart and lie within 400 ms: 2 pieces use 90 ms, 10 pieces 40 ms.
    const gap = Math.min(90, 400 / pieces.length);
    pieces.forEach((piece, i) =>
      this.later(i * gap, () => {
        const side = piece.x < -60 ? -1 : 1;
        this.slide(piece, { rotation: side * 120 }, 380);
        this.grow(piece, 0.3, 380);
        this.fly(piece, piece.x + side * (150 + i * 20), FEET + 20, 120, 380, () => piece.destroy());
      }),
    );
  }

  private sweep(x: number, y: number): void {
    const { broom } = this;
    this.sound('game1011/sweep');
    animate(broom, repeat(to(broom, { rotation: 34 }, 90, 'sineInOut'), { times: 6, back: true }));
    for (let i = 0; i < 3; i++) {
      const dust = this.place('game1011/dust', x + 20, y + 30, { scale: 0.4 });
      animate(
        dust,
        wait(i * 110),
        together(
          to(dust, { x: x - 60 + i * 70, y: y - 50 }, 420, 'sineOut'),
          to(dust, { scale: 1.1 }, 420),
          to(dust, { alpha: 0 }, 420, 'cubicIn'),
        ),
        call(() => dust.destroy()),
      );
    }
  }

  /** The wind blows some sand back, and it covers the mouse. */
  mishap(): void {
    const { mouse } = this;
    const gust = this.place('game1011/gust', 700, mouse.y - 90);
    const heap = this.place('game1011/heap', mouse.x + 260, mouse.y - 160, { scale: 0.5 });
    this.sound('game1011/gust');
    this.slide(gust, { x: -760 }, 800, () => gust.destroy());
    this.grow(heap, 1, 260);
    this.fly(heap, mouse.x - 10, mouse.y - 8, 40, 260);
    this.later(420, () => {
      this.sound('comic/sneeze');
      this.shake(heap, 6);
    });
    this.later(640, () => {
      this.hop(mouse, 34, 1, 240);
      this.grow(heap, 0.3, 260);
      this.fly(heap, mouse.x - 320, FEET + 20, 150, 260, () => heap.destroy());
    });
  }

  /** The dinosaur wakes up and goes for a walk. */
  won(): void {
    const { dinosaur, mouse, snore } = this;
    snore.visible = false;
    this.scatter(this.sand.splice(0));
    this.sound('game1011/yawn');
    // Adding 0.45 of the height to y makes up for moving the anchor from the middle to 0.95, so
    // the picture stays put and then stretches from its feet.
    dinosaur.set({ anchorY: 0.95, y: dinosaur.y + dinosaur.height * 0.45 });
    animate(
      dinosaur,
      to(dinosaur, { scaleY: 0.92 }, 250, 'sineInOut'),
      call(() => (dinosaur.skin = 'game1011/dinosaur')),
      to(dinosaur, { scaleY: 1.1 }, 350, 'backOut'),
      to(dinosaur, { scaleY: 1 }, 150, 'sineInOut'),
    );
    this.slide(this.broom, { rotation: 0 }, 100);
    // The waking takes 750 ms, so the mouse, which lands after 950 ms, finds the dinosaur at full
    // height.
    this.later(500, () =>
      this.fly(mouse, -126, -158, 120, 450, () => {
        this.sound('calls/mouse');
        // Both get the same hops and the same way to go, so the mouse keeps its seat.
        for (const one of [dinosaur, mouse]) {
          this.hop(one, 22, 12, 380);
          animate(one, wait(200), to(one, { x: one.x - 1500 }, 4300));
        }
      }),
    );
  }
}
