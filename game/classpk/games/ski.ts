import {
  animate,
  Box,
  call,
  Drawing,
  Image,
  inTurn,
  repeat,
  stopTweens,
  to,
  together,
  wait,
  type Picture,
} from '../../../engine';
import type { RoundPlan } from '../../../protocol/contest/events';
import { SoundManager } from '../../kit/SoundManager';
import { isCalm } from '../../ui';
import { isWall } from '../place';
import { move, READ, SCENE, standing, Typed } from '../typed';

const FALL = 0.16;
const TILT = 9;
const SIZE = 0.85;
const SKIER = 330;
/** Returns the y of the slope at an x. */
const slope = (x: number) => 610 + FALL * (x - SKIER);
const [ENTRY, EXIT] = [SCENE.width + 160, -420];
/** Milliseconds in which an animal crosses the screen. `timeTo` returns after how many of them it is at an x. */
const CROSSING = 1500;
const timeTo = (x: number) => (CROSSING * (ENTRY - x)) / (ENTRY - EXIT);
const JUMP = { ms: 760, high: 240 };
const HEAP = { x: 800, y: 764 };
/** Px after which the things beside the slope repeat, and milliseconds in which they pass by. */
const PERIOD = 1800;
const ROUND = 5200;
/** Px that the slope still moves when the skier stops. */
const BRAKE = 155;
/** Px between the skier and the fans beside the finish. */
const ASIDE = 390;
const LIFT = { seats: 12, y: 70, pitch: 88, fall: 0.05 };

const animals = ['seal', 'bear', 'snowman'] as const;

/** A penguin on skis jumps over animals that cross its slope. */
export class Ski extends Typed {
  private readonly passing = new Box();
  private readonly skiing = standing('classpk/skiing');
  private readonly jump = standing('classpk/jump');
  private readonly animal = new Image();
  private readonly ball = new Image();
  private readonly heap = new Box();
  private readonly gondolas: Image[] = [];
  /** Animals that stand beside the slope and cheer. */
  private readonly fans: Image[] = [];
  private readonly spray = new Box();
  private turn = 0;

  constructor(plan: RoundPlan) {
    super(plan, 'bg/piste');
    for (const skier of [this.skiing, this.jump]) skier.set({ scale: SIZE, rotation: TILT });
    this.skiing.name = 'skiing';
    this.jump.name = 'jump';
    this.animal.set({ name: 'animal', anchorX: 0.5, anchorY: 1, scale: SIZE, rotation: TILT, visible: false });
    this.ball.set({ name: 'ball', anchorX: 0.5, anchorY: 0.6, visible: false });
    this.heap.set({ name: 'heap', ...HEAP, visible: false }).add(standing('classpk/heap'), this.solution);
    const lift = this.makeLift();
    this.scene.add(lift, this.passing, this.animal, this.spray, this.skiing, this.jump, this.ball, this.heap);
    for (let x = 0; x < 3 * PERIOD; x += PERIOD) {
      this.plant('classpk/pine', x + 260, 130, 0.8);
      this.plant('classpk/pine', x + 700, 150, 0.62);
      this.fans.push(this.plant('classpk/bear', x + 480, 120, 0.5));
      this.plant('classpk/pine', x + 1090, 140, 0.7);
      this.plant('classpk/pine', x + 1600, 150, 0.62);
      this.fans.push(this.plant('classpk/seal', x + 1360, 120, 0.5));
    }
    this.passing.x = -400;
    this.passing.y = -400 * FALL;
    this.on('answer', this, this.showLift);
    this.glide();
  }

  private plant(skin: Picture, x: number, behind: number, scale: number): Image {
    const one = standing(skin, x, slope(x) - behind).set({ scale });
    this.passing.add(one);
    return one;
  }

  /** Creates the lift over the slope. Each sum has a gondola, and when all are full the next ones come. */
  private makeLift(): Box {
    const lift = new Box();
    const rope = new Drawing();
    const first = (SCENE.width - LIFT.pitch * (LIFT.seats - 1)) / 2;
    rope.line(-700, LIFT.y - 700 * LIFT.fall, 2600, LIFT.y + 2600 * LIFT.fall, '#5B6F8A', 7);
    lift.add(rope);
    for (let i = 0; i < LIFT.seats; i++) {
      const x = first + i * LIFT.pitch;
      const y = LIFT.y + x * LIFT.fall;
      rope.line(x, y, x, y + 26, '#5B6F8A', 7);
      const gondola = new Image();
      gondola.set({ anchorX: 0.5, x, y: y + 20, scale: 1.1 });
      this.gondolas.push(gondola);
      lift.add(gondola);
    }
    return lift;
  }

  private showLift(): void {
    const isShared = isWall();
    const now = isShared ? this.qright : this.next(0, this.questions.length);
    const first = now - (now % LIFT.seats);
    this.gondolas.forEach((gondola, seat) => {
      const i = first + seat;
      const mark = isShared && i < now ? 'right' : this.marks.get(i);
      const open = i === now ? 'now-paper' : 'open-paper';
      gondola.skin = `common/step-${mark === 'given' ? 'right' : (mark ?? open)}`;
    });
  }

  override open(first: number, end: number): void {
    super.open(first, end);
    this.showLift();
  }

  protected override advance(): void {
    this.showLift();
  }

  /** Lets the slope pass by. The skier sways, hops now and then, and throws up snow. */
  private glide(): void {
    const { skiing, jump, passing } = this;
    skiing.set({ x: SKIER, y: slope(SKIER) + 24, visible: true });
    jump.set({ x: SKIER, y: slope(SKIER) + 24, visible: false });
    if (isCalm()) return;
    animate(passing, repeat(to(passing, { x: passing.x - PERIOD, y: passing.y - PERIOD * FALL }, ROUND)));
    animate(skiing, repeat(to(skiing, { rotation: TILT - 6 }, 650, 'sineInOut'), { back: true }));
    const { y } = skiing;
    const hop = (high: number) => [to(skiing, { y: y - high }, 170, 'sineOut'), to(skiing, { y }, 170, 'cubicIn')];
    animate(skiing, repeat(inTurn(wait(1300), ...hop(46), wait(900), ...hop(30), ...hop(46))));
    const clap = (n: 1 | 2) =>
      call(() => this.fans.forEach((fan, i) => (fan.skin = `classpk/${i % 2 ? 'seal' : 'bear'}-clap-${n}`)));
    // The fans keep clapping after the slope has stopped.
    animate(this.fans[0]!, repeat(inTurn(clap(1), wait(220), clap(2), wait(220))));
    for (let i = 0; i < 5; i++) this.puff(i);
  }

  private puff(i: number): void {
    const puff = new Drawing();
    puff.circle(0, 0, 26, { fill: '#C9DDF1' }).circle(-3, -4, 22, { fill: '#FFFFFF' });
    this.spray.add(puff);
    const x = SKIER - 70;
    const start = { x, y: slope(x) + 14, scale: 0.3, alpha: 1 };
    const end = { x: x - 150 - 24 * (i % 3), y: slope(x) - 40 - 22 * (i % 2), scale: 1, alpha: 0 };
    puff.set({ ...start, alpha: 0 });
    animate(
      puff,
      wait(i * 110),
      repeat(
        inTurn(
          call(() => puff.set({ ...start, alpha: this.skiing.visible ? 1 : 0 })),
          to(puff, end, 550, 'quadOut'),
        ),
      ),
    );
  }

  /** Stops the slope. Fans that would be hidden behind the skier run on a little. */
  private stop(): void {
    const { passing, spray, fans } = this;
    spray.visible = false;
    const end = passing.x - (isCalm() ? 0 : BRAKE);
    for (const fan of fans) {
      const far = end + fan.x - SKIER;
      if (Math.abs(far) > ASIDE) continue;
      const x = SKIER + ASIDE - end;
      animate(fan, to(fan, { x, y: fan.y + FALL * (x - fan.x) }, move(700), 'sineOut'));
    }
    if (isCalm()) return;
    stopTweens(passing);
    animate(passing, to(passing, { x: end, y: passing.y - BRAKE * FALL }, 900, 'quadOut'));
  }

  /** Lets the next animal come up the slope. */
  private cross(): (typeof animals)[number] {
    const name = animals[this.turn++ % animals.length]!;
    this.animal.set({ skin: `classpk/${name}`, x: ENTRY, y: slope(ENTRY) + 16, visible: true });
    return name;
  }

  private walk(from: number, x: number) {
    return to(this.animal, { x, y: slope(x) + 16 }, timeTo(x) - timeTo(from));
  }

  protected override succeed(): void {
    const { animal, jump, skiing } = this;
    const name = this.cross();
    const ground = slope(SKIER) + 24;
    const start = timeTo(SKIER) - JUMP.ms / 2;
    const clap = (n: 1 | 2) => call(() => (animal.skin = `classpk/${name}-clap-${n}`));
    const hands = inTurn(clap(1), wait(110), clap(2), wait(110));
    animate(
      animal,
      together(
        this.walk(ENTRY, EXIT),
        inTurn(
          wait(start),
          call(() => {
            skiing.visible = false;
            jump.visible = true;
            SoundManager.playSound('comic/whoosh');
          }),
          to(jump, { y: ground - JUMP.high }, move(JUMP.ms / 2), 'sineOut'),
          call(() => SoundManager.playSound('classpk/clap')),
          together(to(jump, { y: ground }, move(JUMP.ms / 2), 'cubicIn'), repeat(hands, { times: 3 })),
          call(() => {
            skiing.visible = true;
            jump.visible = false;
          }),
        ),
      ),
      call(() => this.rest()),
    );
  }

  /** Turns skier and animal into one snowball. Both laugh. */
  protected override fail(): void {
    const { animal, ball, heap, skiing } = this;
    const name = this.cross();
    const meet = SKIER + 130;
    const home = { x: SKIER + 60, y: slope(SKIER) - 60 };
    heap.set({ visible: true, y: HEAP.y + 230 });
    ball.set({ skin: `classpk/${name}-ball`, ...home, scale: 0.5, rotation: 0 });
    const sway = (rotation: number) => to(ball, { rotation }, move(180), 'sineInOut');
    animate(
      animal,
      together(this.walk(ENTRY, meet), to(heap, { y: HEAP.y }, move(300), 'backOut')),
      call(() => {
        animal.visible = skiing.visible = false;
        ball.visible = true;
        SoundManager.playSound('classpk/snow');
        SoundManager.playSound('comic/giggle');
      }),
      to(ball, { rotation: 360, scale: 0.9 }, move(420), 'quadOut'),
      repeat(inTurn(sway(368), sway(352)), { times: isCalm() ? 1 : 3 }),
      wait(isCalm() ? READ : READ - 1080),
      call(() => {
        ball.visible = heap.visible = false;
        animal.visible = skiing.visible = true;
        SoundManager.playSound('comic/pop');
      }),
      this.walk(meet, EXIT),
      call(() => this.rest()),
    );
  }

  /** Lets the skier arrive at the finish. */
  protected override leave(done: () => void): void {
    const { skiing, jump, scene } = this;
    const gate = standing('classpk/gate', ENTRY + 200, slope(ENTRY + 200));
    scene.insert(gate, scene.children.indexOf(this.animal));
    skiing.visible = false;
    jump.visible = true;
    this.stop();
    SoundManager.playSound('common/star-3');
    animate(
      gate,
      together(
        to(gate, { x: SKIER, y: slope(SKIER) }, move(900), 'quadOut'),
        repeat(to(jump, { y: jump.y - 50 }, move(150), 'sineOut'), { times: isCalm() ? 1 : 8, back: true }),
      ),
      call(done),
    );
  }
}
