import { animate, Box, call, nth, to, together, wait, type Image } from '../../../engine';
import { Story } from '../../play/numbered/story';
import { begunOf } from '../../ui';

const PLAYERS = 6;
const FEET = 222;
const BARS = 4;
/** Distance from a player's feet to its centre. */
const BODY = 126;
/** Height of an instrument in its player's hands, and on its stand. */
const [HELD, RESTS] = [-94, -112];
/** Where flowers are thrown from, and where they land. */
const FLOWERS = { from: 460, y: 236, width: 980 };
const mod = (value: number, by: number) => ((value - 1) % by) + 1;

/** The players come on stage one after another with their instruments. Each one adds a voice to the music. */
export class BandStory extends Story {
  private places: Box[] = [];
  private players: Image[] = [];
  private things: Image[] = [];
  private bar = 0;
  private flowers = 0;

  protected start(): void {
    this.bar = this.flowers = 0;
    this.players = [];
    this.things = [];
    this.places = Array.from({ length: PLAYERS }, (_, i) => {
      const place = new Box();
      place.set({ x: (i - 2.5) * 178, y: FEET - (i % 2) * 26 });
      const player = this.place(nth('game1013/player', i + 1), 0, -BODY);
      const thing = this.place(nth('game1013/thing', i + 1), 0, RESTS);
      place.add(this.place('game1013/stand', 0, -30), player, thing);
      this.players.push(player);
      this.things.push(thing);
      this.add(place);
      return place;
    });
    this.keep(this.players);
    // The drummer is there from the beginning.
    this.show(1 / PLAYERS, () => this.takeUp(0));
    this.hero = this.places[0];
    this.cast = this.players;
  }

  private get playing(): Box[] {
    return this.places.filter((_, i) => this.players[i]!.visible);
  }

  private enter(count: number): void {
    this.show(count / PLAYERS, (player, i) => {
      player.x = i < PLAYERS / 2 ? -700 : 700;
      this.fly(player, 0, -BODY, 60, 420, () => this.takeUp(i));
    });
  }

  private takeUp(i: number): void {
    this.places[i]!.children[0]!.visible = false;
    this.things[i]!.y = HELD;
  }

  goOn(p: number): void {
    const count = Math.max(1, begunOf(PLAYERS, p));
    this.bar = mod(this.bar + 1, BARS);
    this.sound(`game1013/bar-${this.bar as 1}-${count as 1}`);
    this.playing.forEach((place, i) => {
      this.hop(place, 20 + (i % 2) * 10, 4, 220);
      this.note(place, i);
    });
    this.enter(count);
    this.thank(p);
  }

  /** Somebody in the audience throws a flower after each right answer. */
  private thank(p: number): void {
    const id = mod(++this.flowers, 3);
    const x = FLOWERS.width * (p - 0.5) - 40;
    const flower = this.place(nth('game1013/flower', id), x * 0.5, FLOWERS.from, { rotation: -120 });
    this.slide(flower, { rotation: id * 40 - 80 }, 600);
    this.fly(flower, x, FLOWERS.y + (id - 2) * 10, 260, 600);
  }

  private note(place: Box, i: number): void {
    const note = this.place(nth('game1013/note', (i % 3) + 1), place.x, place.y - 256, { scale: 0.4 });
    animate(
      note,
      wait(i * 90),
      together(
        to(note, { y: place.y - 350, x: place.x + (i % 2 ? 34 : -34) }, 420, 'sineOut'),
        to(note, { scale: 1 }, 300),
      ),
      to(note, { alpha: 0 }, 130),
      call(() => note.destroy()),
    );
  }

  /** One player honks by mistake. All others look at it, and it hides. */
  mishap(k: number): void {
    const { playing } = this;
    const guilty = playing[(k * 2) % playing.length]!;
    const i = this.places.indexOf(guilty);
    const thing = this.things[i]!;
    this.sound('game1013/honk');
    this.shake(thing, 12);
    for (const other of playing) {
      if (other === guilty) continue;
      const rotation = other.x < guilty.x ? 11 : -11;
      animate(other, wait(120), to(other, { rotation }, 160, 'backOut'), wait(440), to(other, { rotation: 0 }, 160));
    }
    animate(
      thing,
      wait(380),
      to(thing, { y: -176, scale: 1.6 }, 160, 'backOut'),
      wait(200),
      to(thing, { y: HELD, scale: 1 }, 150),
    );
  }

  /** At the end, each player takes its neighbour's instrument. */
  won(): void {
    this.enter(PLAYERS);
    const { things, places } = this;
    things.forEach((thing, i) => {
      const place = places[i]!;
      const next = places[(i + 1) % PLAYERS]!;
      next.add(thing);
      thing.set({ x: place.x - next.x, y: place.y - next.y + HELD });
      this.fly(thing, 0, HELD, 190, 420);
    });
    this.later(400, () => {
      this.sound('game1013/finale');
      places.forEach((place, i) => this.hop(place, 18 + (i % 3) * 14, 9, 176 + (i % 2) * 30));
      for (let round = 0; round < 3; round++)
        this.later(round * 400, () => places.forEach((place, i) => i % 3 === round && this.note(place, i)));
    });
  }
}
