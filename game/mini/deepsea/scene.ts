import { animate, nth, stage, stopTweens, to, wait, type Box, type Image, type Picture } from '../../../engine';
import { QuizScene, type Tapped } from '../../play/quiz/scene';

const WATER = 4;
const HOME = { x: -40, y: -96 };
/** Position where the rope leaves the crane, relative to the ship's centre. */
const CRANE = { x: 210, y: -104 };
/** Position beside the captain where treasures are opened. */
const DECK = { x: 176, y: -62 };
/** Distance beyond the screen's edge at which the whole ship is hidden. */
const HALF = 280;
const HOOK = 60;
/** Height above its tile at which the number waits for the hook. */
const LURE = 66;
const surprises = ['jellyfish', 'octopus', 'shark'] as const;
const finds = ['chest', 'oyster'] as const;

/** A cat on a little steamship fishes for treasures in the sand. Some of them turn out to be animals. */
export class DeepSeaScene extends QuizScene {
  protected readonly times = { right: 2500, wrong: 3400 };
  private ship!: Box;
  private captain!: Image;
  private rope!: Image;
  private hook!: Box;
  private heaps: Image[] = [];

  protected start(): void {
    this.heaps = [0, 1, 2, 3].map(() => this.place('deepsea/heap', 0, 0));
    this.rope = this.place('deepsea/rope', CRANE.x, CRANE.y, { anchorY: 0, height: 40 });
    this.hook = this.figure(CRANE.x, CRANE.y + 40);
    this.hook.add(this.place('deepsea/hook', 0, HOOK));
    this.captain = this.place('deepsea/captain', 42, -72);
    this.ship = this.figure(HOME.x, HOME.y, this.rope, this.hook, this.captain, this.place('deepsea/ship', 0, 0));
    this.place('deepsea/wave', 0, WATER + 42);
  }

  protected override dress(): void {
    this.tiles.forEach(({ x, y, width }, i) => this.heaps[i]?.set({ x, y: y + 16, scaleX: (width + 90) / 460 }));
  }

  protected rest(): void {
    this.ship.set({ y: HOME.y, rotation: 0, scaleX: 1 });
    this.slide(this.ship, { x: HOME.x }, 500);
    this.hook.set({ x: CRANE.x, y: CRANE.y + 40, rotation: 0 });
    this.rope.set({ height: 40, scaleX: 1, visible: true });
    this.hook.visible = true;
  }

  protected works(tapped: Tapped): void {
    this.lower(tapped);
    const find = this.choose('find', finds);
    this.later(700, () => {
      this.bite(tapped);
      const thing = this.place(`deepsea/${find}`, 0, HOOK + 70, { scale: 0.4 });
      this.hook.add(thing);
      this.grow(thing, 1, 250);
      this.wind(0, 560);
      this.later(600, () => {
        // Lifts the treasure over the deck, where it opens.
        this.ship.add(thing.set({ x: CRANE.x, y: CRANE.y + HOOK + 70 }));
        this.fly(thing, DECK.x, DECK.y, 60, 200, () => {
          if (find === 'chest') thing.skin = 'deepsea/chest-open';
          this.sound('deepsea/treasure');
          this.grow(thing, 1.25, 260);
          this.hop(this.captain, 50, 2, 300);
        });
      });
      this.later(1500, () => {
        thing.destroy();
        this.keepRight();
      });
    });
  }

  protected fails(tapped: Tapped): number {
    this.lower(tapped);
    const who = this.choose('surprise', surprises);
    this.later(700, () => {
      this.bite(tapped);
      if (who === 'shark') this.slurp(tapped);
      else this.carryOff(who, tapped);
    });
    return who === 'shark' ? 3200 : 3400;
  }

  private get out(): number {
    return stage.width / 2 / this.parent!.scale + HALF;
  }

  /** Moves the ship above the answer, and then lowers the hook. */
  private lower(tapped: Tapped): void {
    const tag = this.fling(tapped, tapped.x, tapped.y - LURE);
    this.later(700, () => (tag.visible = false));
    // The ship turns around, so that its crane reaches both sides of the screen.
    const side = tapped.x < 0 ? -1 : 1;
    this.ship.scaleX = side;
    this.slide(this.ship, { x: tapped.x - side * CRANE.x }, 300);
    this.sound('deepsea/winch');
    this.later(200, () => this.wind(tapped.y - LURE - HOME.y - CRANE.y - HOOK - 90, 480));
  }

  /** Changes the length of the rope. */
  private wind(length: number, ms: number): void {
    this.slide(this.rope, { height: length + 40 }, ms);
    this.slide(this.hook, { y: CRANE.y + length + 40 }, ms);
  }

  private bite(tapped: Tapped): void {
    this.sound('deepsea/bite');
    this.scatter('deepsea/bubble', tapped.x, tapped.y - 20, 8, 130, 900);
  }

  /** A jellyfish lifts the ship like a balloon, or an octopus pulls it away. The ship comes back afterwards. */
  private carryOff(who: 'jellyfish' | 'octopus', { x, y }: Tapped): void {
    const { ship } = this;
    const guest = this.rising(`deepsea/${who}`, x, y);
    this.later(340, () => {
      this.sound(who === 'jellyfish' ? 'deepsea/float' : 'comic/whoosh');
      this.hop(this.captain, 40, 2, 260);
      if (who === 'jellyfish') {
        this.slide(guest, { y: -430 }, 1000);
        this.wind(-60, 500);
        animate(ship, wait(250), to(ship, { rotation: -8 }, 200), to(ship, { y: -760, rotation: 7 }, 800, 'cubicIn'));
      } else {
        this.slide(guest, { x: -this.out - 200, rotation: -30 }, 1000);
        this.slide(ship, { x: -this.out, rotation: -6 }, 1000);
      }
    });
    this.later(1480, () => {
      guest.destroy();
      // The ship may still be moving up.
      stopTweens(ship);
      ship.set({ x: this.out, y: HOME.y, rotation: 0, scaleX: 1 });
      this.hook.set({ x: CRANE.x, y: CRANE.y + 40 });
      this.rope.height = 40;
      this.sound('deepsea/horn');
      animate(ship, wait(220), to(ship, { x: HOME.x }, 1000));
    });
  }

  /** The shark slurps the rope like a noodle. */
  private slurp({ x, y }: Tapped): void {
    const shark = this.rising('deepsea/shark', x + 70, y);
    this.later(350, () => {
      this.sound('deepsea/slurp');
      this.hook.visible = false;
      this.slide(this.rope, { height: 30 }, 850);
      this.slide(shark, { y: this.ship.y + 220 }, 850, () => this.shake(this.ship, 12));
    });
    this.later(1300, () => {
      this.sound('comic/giggle');
      this.slide(shark, { x: -this.out, y: 120, rotation: -12 }, 1100, () => shark.destroy());
    });
    this.later(1800, () => this.slide(this.ship, { x: HOME.x }, 600));
  }

  /** Lets an animal rise from the sand. */
  private rising(skin: Picture, x: number, y: number): Image {
    const guest = this.place(skin, x, y - 30, { scale: 0.3 });
    this.grow(guest, 1, 300);
    this.slide(guest, { y: y - 120 }, 300);
    return guest;
  }

  /** The ship keeps a gem. */
  protected override keepRight(): void {
    const n = (this.rights - 1) % this.kept;
    const skin = nth('deepsea/gem', ((this.rights - 1) % 5) + 1);
    const gem = this.place(skin, DECK.x, DECK.y, { scale: 0.5 });
    this.ship.add(gem);
    this.leave(gem);
    this.sound('comic/pop');
    this.fly(gem, -190 + (n % 5) * 42, n < 5 ? 12 : -22, 120, 420);
    this.later(100, () => this.grow(gem, 0.9));
  }
}
