/*
 * Plays the flights of a parrot between its perch and six homes. deliver() is the shared flight
 * there and back, and what happens on arrival is passed in: goOn() drops the letter, while
 * mishap() leaves it in the beak. The share p selects the home. The arrays of homes, friends and
 * mail share one index, so they must keep the same order.
 */
import { animate, Box, call, nth, repeat, to, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';
import { begunOf } from '../../ui';

/** Positions of the homes, and the side on which each owner comes out. */
const homes = [
  { x: -420, y: -30, side: 1 },
  { x: -330, y: 148, side: -1 },
  { x: -190, y: -38, side: 1 },
  { x: 104, y: -40, side: 1 },
  { x: 370, y: -30, side: 1 },
  { x: 440, y: 150, side: -1 },
] as const;
const PERCH = { x: -66, y: 120 };
/** Number of letters in front of a door. */
const MAIL = 2;
const POND = { x: 190, y: 190 };

/** A parrot delivers letters from door to door, and everybody writes back. */
export class PostStory extends Story {
  private friends: Image[] = [];
  private parrot!: Box;
  private wing!: Image;
  private letter!: Image;
  private mail: number[] = [];

  protected start(): void {
    this.friends = [];
    this.mail = homes.map(() => 0);
    homes.forEach(({ x, y, side }, i) => {
      this.place(nth('game1016/home', i + 1), x, y);
      // The chick lives upstairs.
      const friend = i === 2 ? { x: x + 8, y: y - 62 } : { x: x + side * 92, y: y + 44 };
      this.friends.push(this.place(nth('game1016/friend', i + 1), friend.x, friend.y));
    });
    this.keep(this.friends);
    this.place('game1016/pond', POND.x, POND.y);
    this.place('game1016/postbox', PERCH.x + 108, PERCH.y + 38);
    this.parrot = new Box();
    this.parrot.set(PERCH);
    this.wing = this.place('game1016/wing', 20, -2, { anchorX: 0.25, anchorY: 0.15, visible: false });
    this.letter = this.place('game1016/letter', -74, -22, { rotation: -12 });
    const parrot = this.place('game1016/parrot', 0, 0);
    this.parrot.add(parrot, this.wing, this.letter);
    this.add(this.parrot);
    this.hero = this.parrot;
    this.cast = [parrot];
  }

  /** The parrot takes the letter there and returns for the next one. */
  private deliver(x: number, y: number, ms: number, there: () => void): void {
    const { parrot, wing, letter } = this;
    // The picture looks left, so 1 suits a goal to the left of the perch and -1 mirrors it for one
    // to the right. The same sign stops the parrot 70 short of the goal: for x = 370 it halts at
    // 300.
    const side = x > PERCH.x ? -1 : 1;
    parrot.scaleX = side;
    wing.visible = true;
    this.sound('game1016/wings');
    // Flaps for the flight both ways: 400 ms gives 11 moves of 70 ms, about 770 of the 800 ms.
    animate(wing, repeat(to(wing, { rotation: -110 }, 70, 'sineInOut'), { times: Math.round(ms / 35), back: true }));
    this.fly(parrot, x + side * 70, y, 110, ms, () => {
      there();
      parrot.scaleX = -side;
      this.fly(parrot, PERCH.x, PERCH.y, 90, ms, () => {
        parrot.scaleX = 1;
        wing.visible = false;
        letter.visible = true;
      });
    });
  }

  goOn(p: number): void {
    // begunOf() has to give at least 1 here, as 0 would lead to index -1.
    const goal = Math.min(homes.length, begunOf(homes.length, p)) - 1;
    const { x, y, side } = homes[goal]!;
    this.deliver(x, y - 10, 400, () => {
      // Hides the letter in the beak while a second image drops at the door. deliver() shows the
      // first one again at the perch.
      this.letter.visible = false;
      this.sound(nth('game1016/door', goal + 1));
      const letter = this.place('game1016/letter', x, y, { scale: 0.8 });
      // Uses the value before the increment: the first letter lands 14 to the side, the second 54.
      // From a count of 2 on, letters are removed again, so the pile stops growing.
      const count = this.mail[goal]!++;
      this.fly(letter, x - side * (14 + count * 40), y + 78 + count * 6, 20, 160, () => {
        if (count >= MAIL) this.later(240, () => letter.destroy());
      });
      this.show(p, (friend, i) => {
        // The final x is read before the friend is moved to its door, from where it slides out.
        const { x: end } = friend;
        friend.x = homes[i]!.x;
        this.slide(friend, { x: end }, 160);
        this.wave(friend);
      });
    });
  }

  private wave(friend: Image): void {
    animate(friend, ...[14, -14, 14, 0].map((rotation) => to(friend, { rotation }, 100, 'sineInOut')));
  }

  /** The letter is delivered to the frog by mistake, who returns it. */
  mishap(): void {
    const frog = this.place('game1016/frog', POND.x, POND.y + 8, { scale: 0.35 });
    const water = this.place('game1016/water', POND.x, POND.y + 22);
    // The parrot flies in front of everything.
    this.add(this.parrot);
    this.deliver(POND.x, POND.y - 96, 290, () => {});
    animate(
      frog,
      wait(170),
      to(frog, { y: POND.y - 28, scale: 1 }, 140, 'backOut'),
      call(() => this.sound('calls/frog')),
      ...[-14, 14, -14, 14, 0].map((rotation) => to(frog, { rotation }, 66, 'sineInOut')),
      to(frog, { y: POND.y + 8, scale: 0.35 }, 160, 'cubicIn'),
      call(() => {
        frog.destroy();
        water.destroy();
      }),
    );
  }

  won(): void {
    this.show(1);
    this.letter.visible = false;
    this.friends.forEach((friend, i) => {
      const home = homes[i]!;
      const portrait = this.place(nth('game1016/portrait', i + 1), home.x, home.y, { scale: 0.3 });
      // Spreads the portraits in an arch from -1.05 to 1.05 radians above the perch. The first
      // lands near (-352, 63), tilted by about -23 degrees.
      const angle = (i - 2.5) * 0.42;
      this.later(100 + i * 90, () => {
        this.sound(nth('game1016/door', i + 1));
        this.hop(friend, 34, 3, 300);
        this.grow(portrait, 1, 420);
        this.slide(portrait, { rotation: angle * 22 }, 420);
        this.fly(portrait, PERCH.x + Math.sin(angle) * 330, PERCH.y + 40 - Math.cos(angle) * 195, 80, 420);
      });
    });
    // The last portrait starts at 550 ms and lands at 970 ms, so the arch is complete when the
    // parrot hops.
    this.later(1050, () => {
      this.sound('game1016/squawk');
      this.hop(this.parrot, 46, 4, 330);
    });
  }
}
