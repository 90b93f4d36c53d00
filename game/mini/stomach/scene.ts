import { animate, nth, to, type Image, type Picture } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const TABLE = 136;
const HIPPO = { x: -250, y: -15 };
const DUCK = { x: 262, y: -20 };
const MOUTHS = { hippo: { x: HIPPO.x, y: 0 }, duck: { x: DUCK.x, y: -36 } };
const PILES = { hippo: -530, duck: 530 };
/** Number of different foods for each of the two. */
const MENU = 11;
const HIGHEST = 10;
type Eater = 'hippo' | 'duck';

/** A hippo and a duck at a table. The hippo gets the right answers, and the duck takes the wrong ones. */
export class PicnicScene extends QuizScene {
  protected readonly times = { right: 2000, wrong: 2000 };
  private hippo!: Image;
  private duck!: Image;
  private plate!: Image;
  private food!: Image;

  protected start(): void {
    this.hippo = this.place('stomach/hippo-shut', HIPPO.x, HIPPO.y);
    this.duck = this.place('stomach/duck-shut', DUCK.x, DUCK.y);
    this.place('stomach/table', 0, TABLE + 85);
    this.plate = this.place('stomach/plate', 0, TABLE);
    this.food = this.place('stomach/snack-1', 0, 0, { visible: false });
  }

  protected rest(): void {
    this.hippo.set({ skin: 'stomach/hippo-shut', ...HIPPO, scale: 1 });
    this.duck.set({ skin: 'stomach/duck-shut', ...DUCK, scale: 1 });
    this.plate.set({ x: 0, y: TABLE, visible: false });
    this.food.visible = false;
  }

  protected works(tapped: Tapped): void {
    this.serve(tapped, nth('stomach/snack', ((this.rights - 1) % MENU) + 1));
    this.later(300, () => {
      this.hippo.skin = 'stomach/hippo-open';
      this.gulp('hippo');
    });
    this.later(620, () => {
      const { hippo } = this;
      hippo.skin = 'stomach/hippo-full';
      this.sound('stomach/munch');
      const pat = () => [to(hippo, { scaleX: 1.05, scaleY: 0.96 }, 130), to(hippo, { scaleX: 1, scaleY: 1 }, 130)];
      animate(hippo, ...pat(), ...pat(), ...pat());
      this.scatter('stomach/heart', HIPPO.x, HIPPO.y - 120, 5, 170, 1000);
      this.hop(this.duck, 20, 1, 300);
    });
    this.later(1250, () => this.keepRight());
  }

  protected fails(tapped: Tapped): void {
    this.serve(tapped, nth('stomach/drink', ((this.wrongs - 1) % MENU) + 1));
    this.later(200, () => {
      // The duck reaches across the table.
      this.duck.skin = 'stomach/duck-open';
      this.slide(this.duck, { x: DUCK.x - 90 }, 160);
      this.hippo.skin = 'stomach/hippo-open';
    });
    this.later(300, () => this.gulp('duck', -90));
    this.later(620, () => {
      this.duck.skin = 'stomach/duck-glad';
      this.hippo.skin = 'stomach/hippo-shut';
      this.sound('calls/duck');
      this.slide(this.duck, { x: DUCK.x }, 260);
    });
    this.later(1000, () => {
      this.hippo.skin = 'stomach/hippo-laugh';
      this.sound('comic/giggle');
      this.shake(this.hippo, 8);
      this.hop(this.duck, 24, 2, 260);
    });
    this.later(1250, () => this.keepWrong());
  }

  protected override keepRight(): void {
    this.pile('hippo', this.rights);
  }
  protected override keepWrong(): void {
    this.pile('duck', this.wrongs);
  }

  override won(): number {
    this.hippo.skin = 'stomach/hippo-full';
    this.duck.skin = 'stomach/duck-glad';
    this.hop(this.hippo, 40, 3, 400);
    this.later(200, () => this.hop(this.duck, 50, 3, 400));
    return 1800;
  }

  /** A plate with food and the number slides along the table. */
  private serve(tapped: Tapped, skin: Picture): void {
    const { plate, food } = this;
    this.sound('stomach/slide');
    const from = tapped.x < 0 ? -900 : 900;
    plate.set({ visible: true, x: from });
    food.set({ skin, visible: true, x: from, y: TABLE - 58, scale: 1, rotation: 0, alpha: 1 });
    this.slide(plate, { x: 0 }, 280);
    this.slide(food, { x: 0 }, 280);
    this.fling(tapped, 0, TABLE + 62);
  }

  private gulp(who: Eater, lean = 0): void {
    const { food } = this;
    const mouth = MOUTHS[who];
    this.sound('stomach/gulp');
    animate(food, to(food, { x: mouth.x + lean, y: mouth.y, scale: 0.4, rotation: 120 }, 280, 'sineOut'));
    this.later(280, () => {
      food.visible = false;
      this.scatter('stomach/crumb', mouth.x + lean, mouth.y + 20, 7, 110, 600);
    });
  }

  /** Adds a clean plate to the pile, which shows how much each of them has eaten. */
  private pile(who: Eater, count: number): void {
    this.plate.visible = false;
    const clean = this.place('stomach/empty', 0, TABLE);
    const high = Math.min(count, HIGHEST);
    this.fly(clean, PILES[who], TABLE + 8 - high * 15, 110, 420, () => {
      this.sound('stomach/clink');
      if (count > HIGHEST) clean.destroy();
    });
  }
}
