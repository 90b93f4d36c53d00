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
  type Touch,
} from '../../../engine';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { Lanes } from '../../play/thinking/lanes';
import { RoundView } from '../../play/thinking/round';
import { Bubble, playMark, pointAlong, sideEdge } from '../../ui';
import { CATCH, levels, WORMS } from './levels';
import { fits, nameOf, Pond, wordOf, type Fish, type Question } from './rules';
import { PondFish } from './swimmer';

const LANES = 5;
const SURFACE = 440;
const DEEP = 1040;
const REACH = 190;
const DOWN = 300;
const UP = 500;
const TEACH = 1100;
/** Number of fish side by side in the bucket. */
const IN_ROW = 4;
/** The frog jumps after every third fish. */
const JUMP = 3;

const voice = ({ id, color }: Question) => `fish/${color ? 'color' : 'graphics'}_${id}-${FONT_TYPE}`;
const say = (question: Question) => SoundManager.playSound(voice(question));

export class FishRound extends RoundView {
  readonly pond = new Pond(levels[this.level - 1]!);
  /** The sprite's question. A tap repeats it aloud. */
  readonly qLabe = new Bubble('', 'left');
  private readonly shore = new Box();
  private readonly water = new Lanes(
    Array.from({ length: LANES }, (_, lane) => levels[this.level - 1]!.speed * (1 + ((lane % 3) - 1) * 0.12)),
  );
  private readonly frog = new Image();
  private readonly bucket = new Image();
  private readonly thread = new Drawing();
  private readonly hook = new Box();
  private readonly worm = new Image();
  private isBusy = false;

  protected rules() {
    return { hearts: WORMS, questions: CATCH };
  }

  protected override topBar() {
    return { ...super.topBar(), heart: 'fish/worm' as const };
  }

  /** Includes the names of wrong fish, because those are also read aloud. */
  protected override get sounds() {
    const { asks } = levels[this.level - 1]!;
    return this.pond.fish.flatMap(({ color, shape }) => [
      ...(asks === 'shape' ? [] : [voice({ id: color, color: true })]),
      ...(asks === 'color' || !shape ? [] : [voice({ id: shape })]),
    ]);
  }

  protected counts() {
    return { qtotal: CATCH, qright: this.round.right, qwrong: WORMS - this.round.hearts };
  }

  protected override missing() {
    return { text: '还差【-x1-】条鱼', values: [CATCH - this.round.right] };
  }

  /** Everybody on the jetty, and the fish in the bucket. The first child is the jetty itself. */
  protected override posing() {
    return this.shore.children.slice(1);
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
    water.on('press', this, this.cast);
    qLabe.set({ name: 'qLabe', mouseEnabled: undefined, scale: 1.5, x: 790, y: 168 });
    qLabe.on('click', this, this.onClickQLabel);
    this.add(water, shore, thread, hook, qLabe);
    for (const fish of this.pond.fish) water.enter(new PondFish(fish), true);
    this.hang();
    this.ask();
    if (this.start.records.isNew) timers.once(3000, this, this.showHand);
  }

  protected layout(): void {
    const { width } = stage;
    this.water.set({ y: SURFACE, width, height: DEEP - SURFACE });
    this.shore.x = this.edge;
    this.fitLabel();
    this.hang();
  }

  /** Left margin, because wide phones have round corners. */
  private get edge(): number {
    return sideEdge(0);
  }

  /** The tip of the rod, from which the line hangs. */
  private get tip() {
    return { x: this.edge + 704, y: 152 };
  }

  private showHand(): void {
    const fish = this.water.swimmers as PondFish[];
    const right = fish.find((one) => fits(this.pond.question, one.fish));
    if (right && !this.isUnderWay) pointAlong(right);
  }

  private ask(): void {
    this.qLabe.words = wordOf(this.pond.question);
    this.fitLabel();
    this.onClickQLabel();
  }

  /** Places the question to the right of the fish on the line, as large as possible. */
  private fitLabel(): void {
    const { qLabe } = this;
    const x = this.edge + 900;
    qLabe.set({ x, scale: Math.min(1.5, (stage.width - x - 40) / qLabe.width) });
  }

  onClickQLabel(): void {
    say(this.pond.question);
  }

  /** Lets the line hang into the water until a fish is tapped. */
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

  /** Catches the fish nearest to the tap. */
  private cast(touch: Touch): void {
    if (this.isBusy || this.round.isOver) return;
    const nearest = this.water.nearest(touch, REACH) as PondFish | undefined;
    if (!nearest) return;
    this.isBusy = true;
    if (this.pond.caught === CATCH - 1 && fits(this.pond.question, nearest.fish)) this.round.decide(true);
    this.water.leave(nearest);
    SoundManager.playSound('comic/whoosh');
    const { hook } = this;
    timers.frame(hook, () => this.draw());
    animate(
      hook,
      to(hook, { x: nearest.x, y: nearest.y + SURFACE - 40 }, DOWN, 'sineOut'),
      call(() => this.pull(nearest)),
    );
  }

  private pull(swimmer: PondFish): void {
    const { question } = this.pond;
    const next = this.pond.take(swimmer.fish);
    playMark(!!next);
    const { hook, tip, worm } = this;
    // Moves the fish out of the water to a layer in front of the jetty.
    this.insert(swimmer.set({ y: swimmer.y + SURFACE }), this.children.indexOf(this.shore));
    worm.visible = false;
    const up = { x: tip.x, y: tip.y + 120 };
    const rise = together(
      to(hook, { x: up.x, y: up.y - 40 }, UP, 'sineOut'),
      to(swimmer, { ...up, rotation: swimmer.isBackwards ? 60 : -60 }, UP, 'sineOut'),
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

  /** Drops the fish into the bucket. */
  private keep(swimmer: PondFish, next: Fish): void {
    const { bucket, edge } = this;
    const [x, y] = [edge + bucket.x + 75, bucket.y + 30];
    animate(
      swimmer,
      together(to(swimmer, { x }, 320), to(swimmer, { y: y - 90, scale: 0.6 }, 320, 'sineOut')),
      together(to(swimmer, { y: y + 60, scale: 0.4 }, 160, 'cubicIn')),
      call(() => {
        this.store(swimmer);
        SoundManager.playSound('comic/splash');
        if (this.pond.caught % JUMP === 0) this.leap();
      }),
    );
    this.round.answer(true);
    if (this.round.isOver) return;
    this.water.enter(new PondFish(next));
    this.rest();
    this.waitForQuestion();
    this.ask();
  }

  /** The fish looks out of the bucket, which gets fuller with each catch. */
  private store(swimmer: PondFish): void {
    const { bucket, shore } = this;
    const count = this.pond.caught - 1;
    const [place, row] = [count % IN_ROW, Math.floor(count / IN_ROW)];
    const lean = (place - (IN_ROW - 1) / 2) * 12;
    swimmer.set({
      name: 'caught',
      x: bucket.x + 76 + lean * 2.4,
      y: bucket.y + 36 - row * 22,
      scale: 0.4,
      rotation: lean + (swimmer.isBackwards ? 90 : -90),
    });
    // Later fish are behind the earlier ones.
    shore.insert(swimmer, 1);
  }

  /** A wrong fish: it says its own name and jumps back into the water. */
  private teach(swimmer: PondFish, question: Question): void {
    const name = nameOf(swimmer.fish, question);
    say(name);
    const sign = new Bubble(wordOf(name), 'left');
    this.add(sign.set({ x: swimmer.x + 160, y: swimmer.y + 120 }));
    this.round.loseHeart();
    const home = { x: swimmer.x, y: this.water.depth(swimmer.lane) + SURFACE };
    animate(
      swimmer,
      wait(TEACH),
      call(() => sign.destroy()),
      to(swimmer, { ...home, rotation: 0 }, 300, 'cubicIn'),
      call(() => {
        SoundManager.playSound('comic/splash');
        this.water.comeBack(swimmer);
        if (!this.round.isOver) this.rest();
      }),
    );
  }

  private rest(): void {
    this.isBusy = false;
    this.worm.visible = true;
    timers.clear(this.hook);
    tween(this.hook, { x: this.tip.x, y: SURFACE - 60 }, 200, 'sineOut', () => this.draw());
    this.thread.clear();
  }

  /** The frog jumps into the bucket after the fish, and out again. */
  private leap(): void {
    const { frog, bucket } = this;
    const { x, y } = frog;
    const hop = (toX: number, toY: number) => together(to(frog, { x: toX }, 360), to(frog, { y: toY }, 360, 'backOut'));
    SoundManager.playSound('calls/frog');
    animate(frog, hop(bucket.x + 75, bucket.y + 40), to(frog, { y: y - 10 }, 160, 'cubicIn'), wait(500), hop(x, y));
  }
}
