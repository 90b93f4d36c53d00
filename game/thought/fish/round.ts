import {
  animate,
  Box,
  call,
  Drawing,
  Image,
  stage,
  timers,
  to,
  together,
  tween,
  wait,
  type Node,
  type Touch,
} from '../../../engine';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { Bubble } from '../../ui/bubble';
import { pointAlong } from '../../ui/first-move';
import { playMark } from '../../ui/sounds';
import { CATCH, levels, WORMS } from './levels';
import { nameOf, Pond, wordOf, type Fish, type Question } from './rules';
import { OUT, Swimmer } from './swimmer';

const LANES = 5;
const SURFACE = 440;
const DEEP = 1040;
/** Fish of one lane never come closer. */
const APART = 320;
const REACH = 190;
const DOWN = 300;
const UP = 500;
const TEACH = 700;
/** The frog goes after every third fish. */
const JUMP = 3;

const say = ({ id, color }: Question) =>
  SoundManager.playSound(`fish/${color ? 'color' : 'graphics'}_${id}-${FONT_TYPE}`);

export class FishRound extends RoundView {
  readonly pond = new Pond(levels[this.level - 1]!);
  /** What the sprite asks for; a tap says it again. */
  readonly qLabe = new Bubble('', 'left');
  private readonly shore = new Box();
  private readonly water = new Box();
  private readonly frog = new Image();
  private readonly bucket = new Image();
  private readonly thread = new Drawing();
  private readonly hook = new Box();
  private readonly worm = new Image();
  private swimmers: Swimmer[] = [];
  private isBusy = false;
  private time = 0;

  protected rules() {
    return { hearts: WORMS, questions: CATCH };
  }

  protected override topBar() {
    return { ...super.topBar(), heart: 'fish/worm' as const };
  }

  protected counts() {
    return { qtotal: CATCH, qright: this.round.right, qwrong: WORMS - this.round.hearts };
  }

  protected override missing() {
    return { text: '还差【-x1-】条鱼', values: [CATCH - this.round.right] };
  }

  protected begin(): void {
    const { shore, water, frog, bucket, thread, hook, worm, qLabe } = this;
    const [jetty, angler] = [new Image(), new Image()];
    jetty.set({ skin: 'fish/jetty', x: -20, y: 372 });
    angler.set({ skin: 'fish/angler', x: 330, y: 132, scale: 0.88 });
    bucket.set({ skin: 'fish/bucket', x: 40, y: 236, scale: 0.88 });
    frog.set({ skin: 'fish/frog', anchorX: 0.5, anchorY: 1, x: 270, y: 392 });
    shore.add(jetty, frog, bucket, angler);
    hook.add(
      new Image().set({ skin: 'fish/hook', x: -22 }),
      worm.set({ skin: 'fish/worm', x: -62, y: 26, scale: 0.8 }),
    );
    for (const one of [shore, thread, hook]) one.mouseEnabled = false;
    water.mouseThrough = true;
    water.on('press', this, this.cast);
    qLabe.set({ name: 'qLabe', mouseEnabled: undefined, scale: 1.5, x: 790, y: 168 });
    qLabe.on('click', this, this.onClickQLabel);
    this.add(water, shore, thread, hook, qLabe);
    this.pond.fish.forEach((fish, i) =>
      this.spawn(fish, i % LANES, i < LANES ? 0.2 + ((i * 37) % 50) / 100 : undefined),
    );
    this.hang();
    this.ask();
    timers.frame(this as FishRound, this.swim);
    if (this.start.records.isNew) timers.once(3000, this, this.showHand);
  }

  protected layout(_room: Room): void {
    const { width } = stage;
    this.water.set({ y: SURFACE, width, height: DEEP - SURFACE });
    this.shore.x = this.edge;
    this.qLabe.x = this.edge + 790;
    this.hang();
  }

  /** Wide phones have round corners. */
  private get edge(): number {
    return stage.width > 2100 ? 64 : 0;
  }

  /** The rod's tip, where the line hangs from. */
  private get tip() {
    return { x: this.edge + 704, y: 152 };
  }

  private get circuit(): number {
    return stage.width + 2 * OUT;
  }

  private showHand(): void {
    const right = this.swimmers.find(({ fish }) => nameOf(fish, this.pond.question).id === this.pond.question.id);
    if (right && !this.isUnderWay) pointAlong(right);
  }

  /** Into the lane with the fewest fish; without a place it comes in from the side. */
  private spawn(fish: Fish, lane: number, place?: number): void {
    const swimmer = new Swimmer(fish, lane);
    const other = this.swimmers.find((one) => one.lane === lane);
    if (place !== undefined) swimmer.way = OUT + place * stage.width;
    else if (other && place === undefined && !this.round.marks.length && this.time === 0)
      swimmer.way = (other.way + this.circuit / 2) % this.circuit;
    else if (other && other.way < APART) swimmer.way = other.way - APART;
    else if (other && other.way > this.circuit - APART) swimmer.way = other.way - this.circuit - APART;
    swimmer.name = [fish.color, fish.shape].filter(Boolean).join('-');
    this.swimmers.push(swimmer);
    this.water.add(swimmer);
  }

  private swim(passed: number): void {
    this.time += passed;
    const { speed } = levels[this.level - 1]!;
    const { circuit, swimmers, water } = this;
    for (const one of swimmers) {
      if (one.isHooked) continue;
      // Who has just come hurries until it can be seen.
      const pace = one.way < 1.5 * OUT ? Math.max(speed, 260) : speed * (1 + ((one.lane % 3) - 1) * 0.12);
      one.way += (pace * passed) / 1000;
      if (one.way > circuit) one.way -= circuit;
      const x = one.way - OUT;
      const y = ((one.lane + 0.5) * water.height) / LANES + 8 * Math.sin(this.time / 500 + one.lane);
      one.set({ x: one.isBackwards ? stage.width - x : x, y });
    }
  }

  private ask(): void {
    this.qLabe.words = wordOf(this.pond.question);
    this.onClickQLabel();
  }

  onClickQLabel(): void {
    say(this.pond.question);
  }

  /** The line hangs in the water until somebody is to be caught. */
  private hang(): void {
    const { tip } = this;
    this.hook.set({ x: tip.x, y: SURFACE - 60 });
    this.draw();
  }

  private draw(): void {
    const { thread, hook, tip } = this;
    thread.clear().line(tip.x, tip.y, hook.x, hook.y + 8, '#FFFFFF', 7);
    thread.line(tip.x, tip.y, hook.x, hook.y + 8, '#1B3350', 3);
  }

  /** The nearest fish takes the tap. */
  private cast(touch: Touch): void {
    if (this.isBusy || this.round.isOver) return;
    const { x, y } = this.water.fromStage(touch.x, touch.y);
    const far = (one: Swimmer) => Math.hypot(one.x - x, one.y - y);
    const [nearest] = [...this.swimmers].sort((a, b) => far(a) - far(b));
    if (!nearest || far(nearest) > REACH) return;
    this.isBusy = nearest.isHooked = true;
    SoundManager.playSound('comic/whoosh');
    const { hook } = this;
    timers.frame(hook, () => this.draw());
    animate(
      hook,
      to(hook as Node, { x: nearest.x, y: nearest.y + SURFACE - 40 }, DOWN, 'sineOut'),
      call(() => this.pull(nearest)),
    );
  }

  private pull(swimmer: Swimmer): void {
    const { question } = this.pond;
    const next = this.pond.take(swimmer.fish);
    playMark(!!next);
    const { hook, tip, worm } = this;
    // Out of the water, above the jetty.
    this.insert(swimmer.set({ y: swimmer.y + SURFACE }), this.children.indexOf(this.shore));
    worm.visible = false;
    const up = { x: tip.x, y: tip.y + 120 };
    const rise = together(
      to(hook as Node, { x: up.x, y: up.y - 40 }, UP, 'sineOut'),
      to(swimmer as Node, { ...up, rotation: swimmer.isBackwards ? 60 : -60 }, UP, 'sineOut'),
    );
    if (next)
      animate(
        swimmer,
        rise,
        call(() => this.keep(swimmer, next)),
      );
    else
      animate(
        swimmer,
        rise,
        call(() => this.teach(swimmer, question)),
      );
  }

  /** Into the bucket. */
  private keep(swimmer: Swimmer, next: Fish): void {
    const { bucket, edge } = this;
    const [x, y] = [edge + bucket.x + 75, bucket.y + 30];
    this.swimmers.splice(this.swimmers.indexOf(swimmer), 1);
    animate(
      swimmer,
      together(to(swimmer as Node, { x }, 320), to(swimmer as Node, { y: y - 90, scale: 0.6 }, 320, 'sineOut')),
      together(to(swimmer as Node, { y: y + 60, scale: 0.4 }, 160, 'cubicIn')),
      call(() => {
        swimmer.destroy();
        SoundManager.playSound('comic/splash');
        if (this.pond.caught % JUMP === 0) this.leap();
      }),
    );
    this.round.answer(true);
    if (this.round.isOver) return;
    const lanes = Array.from({ length: LANES }, (_, lane) => this.swimmers.filter((one) => one.lane === lane).length);
    this.spawn(next, lanes.indexOf(Math.min(...lanes)));
    this.rest();
    this.ask();
  }

  /** Not this one: it says who it is, and splashes back. */
  private teach(swimmer: Swimmer, question: Question): void {
    const name = nameOf(swimmer.fish, question);
    say(name);
    const sign = new Bubble(wordOf(name), 'left');
    this.add(sign.set({ x: swimmer.x + 150, y: swimmer.y + 20 }));
    this.round.loseHeart();
    const home = { x: swimmer.x, y: ((swimmer.lane + 0.5) * this.water.height) / LANES + SURFACE };
    animate(
      swimmer,
      wait(TEACH),
      call(() => sign.destroy()),
      to(swimmer as Node, { ...home, rotation: 0 }, 300, 'cubicIn'),
      call(() => {
        SoundManager.playSound('comic/splash');
        swimmer.way = (swimmer.isBackwards ? stage.width - swimmer.x : swimmer.x) + OUT;
        swimmer.isHooked = false;
        this.water.add(swimmer);
        if (!this.round.isOver) this.rest();
      }),
    );
  }

  private rest(): void {
    this.isBusy = false;
    this.worm.visible = true;
    timers.clear(this.hook);
    tween(this.hook as Node, { x: this.tip.x, y: SURFACE - 60 }, 200, 'sineOut', () => this.draw());
    this.thread.clear();
  }

  /** After the fish, and out again. */
  private leap(): void {
    const { frog, bucket } = this;
    const { x, y } = frog;
    const hop = (toX: number, toY: number) =>
      together(to(frog as Node, { x: toX }, 360), to(frog as Node, { y: toY }, 360, 'backOut'));
    SoundManager.playSound('calls/frog');
    animate(
      frog,
      hop(bucket.x + 75, bucket.y + 40),
      to(frog as Node, { y: y - 10 }, 160, 'cubicIn'),
      wait(500),
      hop(x, y),
    );
  }
}
