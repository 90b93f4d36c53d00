import type { Image } from '../../../engine';
import { Story } from '../../play/numbered/story';

const helpers = ['rabbit', 'pig', 'ewe', 'dog', 'cat', 'mouse'] as const;
const GROUND = 206;

/** Heave! One friend after the other takes hold of a carrot as big as a house. Somebody pulls the other way. */
export class CarrotStory extends Story {
  private carrot!: Image;
  private friends: Image[] = [];

  protected start(): void {
    this.carrot = this.place('game1018/carrot', 260, GROUND + 130);
    this.friends = helpers.map((name, i) => this.place(`game1018/${name}`, 80 - i * 112, GROUND - 60));
    this.keep(this.friends);
    const earth = this.place('game1018/earth', 260, GROUND + 60);
    this.insert(earth, 1);
    this.hero = this.friends[0]!;
    this.hero.visible = true;
  }

  goOn(p: number): void {
    this.sound('common/wrong-2');
    this.show(p, (friend) => {
      const { x } = friend;
      friend.x = -700;
      this.slide(friend, { x }, 380);
    });
    this.later(380, () => {
      for (const friend of this.friends)
        this.slide(friend, { rotation: -16 }, 200, () => this.slide(friend, { rotation: 0 }, 240));
      this.slide(this.carrot, { y: GROUND + 130 - 240 * p }, 420);
    });
  }

  /** All sit down backwards, one after another, and get up. */
  mishap(): void {
    this.sound('comic/boing');
    this.friends.forEach((friend, i) => {
      this.later(i * 60, () =>
        this.slide(friend, { rotation: -70 }, 160, () => this.slide(friend, { rotation: 0 }, 260)),
      );
    });
  }

  won(): void {
    const hamster = this.place('game1018/hamster', 260, GROUND - 30);
    this.insert(hamster, 0);
    this.sound('comic/pop');
    this.slide(this.carrot, { y: GROUND - 250 }, 300);
    this.slide(hamster, { y: GROUND - 20 }, 300);
    this.later(450, () => {
      this.sound('comic/giggle');
      this.hop(hamster, 50, 2);
      for (const friend of this.friends) this.hop(friend, 40, 2);
    });
  }
}
