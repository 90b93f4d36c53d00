import { animate, Box, Drawing, Image, sounds, stage, timers, to } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { listenQuestions, listenStart } from '../../../art/games/listen';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { animalCall, animalNames, animalPicture } from '../../play/thinking/animals';
import { RoundView } from '../../play/thinking/round';
import { Bubble, Option, playMark, pointAlong, popIn, RoundButton } from '../../ui';
import { Fireflies } from './fireflies';
import { Hedge } from './hedge';
import { HEARTS, levels, QUESTIONS } from './levels';
import { deal, type Task } from './rules';

/** Shortest time from one call to the next, and the silence between them, in milliseconds. */
const STEP = 1200;
const SILENCE = 250;
const BEFORE = 800;
const NEXT = 1500;
const BEAD = 150;
const HINT = 3000;
/** Number of animals that sing at the end. */
const CHOIR = 8;

/** Whether the greeting was played. It is only played once per visit. */
let isGreeted = false;

const voice = (name: string) => `listen/${name}-${FONT_TYPE}`;

export class ListenRound extends RoundView {
  task: Task = deal(levels[this.level - 1]!);
  /** The speaker button. It repeats the calls, once per question. */
  readonly laba = new RoundButton({ name: 'laba', icon: 'sound' });
  private readonly text = new Bubble('', 'left', 900);
  private readonly rabbit = new Image();
  private readonly rod = new Drawing();
  private readonly beadBox = new Box();
  private readonly hedge = new Hedge();
  private readonly fireflies = new Fireflies();
  private beads: Image[] = [];
  private options: Option[] = [];
  /** Animals that have called in this round. */
  private readonly heard = new Set<number>();
  /** Number of the current sound. After another one has started, callbacks of the earlier sound do nothing. */
  private turn = 0;

  protected rules() {
    return { hearts: HEARTS, questions: QUESTIONS };
  }

  protected counts() {
    const { qright, qwrong } = this.round.result;
    return { qtotal: QUESTIONS, qright, qwrong };
  }

  protected override missing() {
    const { right } = this.round;
    return right ? { text: '答对了【-x1-】题，再听一听！', values: [right] } : '再想一想，你一定行！';
  }

  override lastLook(isWon: boolean): number {
    return isWon ? 3200 : 1200;
  }

  protected begin(): void {
    const { rabbit, text, rod, beadBox, hedge, laba, fireflies } = this;
    rabbit.set({ name: 'rabbit', skin: 'listen/rabbit', anchorX: 0.5, anchorY: 1, mouseEnabled: false });
    for (const part of [rod, beadBox]) part.mouseEnabled = false;
    laba.on('click', this, this.repeat);
    text.mouseEnabled = undefined;
    text.on('click', this, this.skip);
    this.add(fireflies, rod, beadBox, hedge, rabbit, text, laba);
    this.clearAll();
    if (isGreeted) timers.once(BEFORE, this, this.gameStart);
    else this.gameReady();
    isGreeted = true;
  }

  protected layout(): void {
    const { width } = stage;
    const middle = width / 2;
    this.hedge.set({ y: 800 }).lay();
    this.fireflies.lay();
    this.rabbit.set({ x: middle - 470, y: 486, scale: 0.84 });
    this.text.set({ x: middle - 310, y: 284 });
    this.laba.set({ x: this.text.x + this.text.width + 30, y: 288 });
    this.layBeads();
    const { options } = this;
    const wide = Math.min(330, (width - 120) / Math.max(3, options.length) - 24);
    options.forEach((option, i) =>
      option.set({ width: wide, height: 286, x: middle + (i - (options.length - 1) / 2) * (wide + 24), y: 904 }),
    );
  }

  private layBeads(): void {
    const { beads, rod } = this;
    const long = (beads.length + 0.6) * BEAD;
    rod.clear();
    if (beads.length) rod.rect((stage.width - long) / 2, 192, long, 18, { fill: tokens.color.wood, radius: 9 });
    beads.forEach((bead, i) => bead.set({ x: stage.width / 2 + (i - (beads.length - 1) / 2) * BEAD, y: 201 }));
  }

  /** Plays the spoken introduction. */
  private gameReady(): void {
    timers.once(BEFORE, this, () => {
      this.say(listenStart);
      this.listen();
      this.playThen(voice('gamestart'), this.gameStart);
    });
  }

  /** Skips the rest of the greeting for pupils who know it. */
  private skip(): void {
    if (!this.beads.length) this.gameStart();
  }

  /** Starts a new row of calls. */
  private gameStart(): void {
    this.clearAll();
    this.bar.moveOn();
    if (this.round.marks.length) {
      this.task = deal(levels[this.level - 1]!);
      this.waitForQuestion();
    }
    this.beads = this.task.calls.map(() => new Image().set({ skin: 'listen/bead-open', anchorX: 0.5, anchorY: 0.5 }));
    this.beadBox.add(...this.beads);
    this.layBeads();
    this.playRow(false, this.ask);
  }

  /** Stops sounds and timers, and removes answers and beads. */
  private clearAll(): void {
    this.hush();
    timers.clear(this);
    for (const one of [...this.options, ...this.beads]) one.destroy();
    this.options = [];
    this.beads = [];
    this.layBeads();
    this.hedge.hide();
    this.text.visible = false;
    this.laba.visible = false;
  }

  protected override get sounds() {
    return this.task.calls.map((id) => animalCall(id));
  }

  private hush(): void {
    this.turn++;
    SoundManager.stopAllSound();
  }

  override destroy(): void {
    if (!this.destroyed) this.hush();
    super.destroy();
  }

  /** Plays a sound. Then calls `then` after a short pause, unless another sound has started. */
  private playThen(address: string, then?: () => void, least = 0): void {
    const turn = ++this.turn;
    let waits = 2;
    const goOn = () => {
      if (turn === this.turn) then?.call(this);
    };
    const done = () => {
      if (--waits === 0 && !this.destroyed) timers.once(SILENCE, this.beadBox, goOn);
    };
    SoundManager.playSound(address, 1, done);
    timers.once(Math.max(1, least), this.beadBox, done);
  }

  /**
   * Plays the calls one after another. With `isShown`, the animals look out of the bushes as well. An animal whose
   * sound can't be played does so for the length of a call.
   */
  private playRow(isShown: boolean, then: () => void): void {
    const { calls } = this.task;
    this.listen();
    const next = (i: number): void => {
      this.beads.forEach((bead, at) => (bead.skin = at < i ? 'listen/bead-heard' : 'listen/bead-open'));
      const id = calls[i];
      if (!isShown) this.hedge.hide();
      if (id === undefined) return then.call(this);
      this.beads[i]!.skin = 'listen/bead-heard';
      popIn(this.beads[i]!);
      this.heard.add(id);
      if (isShown || sounds.silent) this.hedge.peep(id, (i + 0.5) / calls.length);
      this.playThen(animalCall(id), () => next(i + 1), STEP);
    };
    next(0);
  }

  /** The rabbit raises its ears. */
  private listen(): void {
    const ears = (scaleY: number) => to(this.rabbit, { scaleY }, 200, 'backOut');
    animate(this.rabbit, ears(1), ears(0.94));
  }

  private say(words: string): void {
    this.text.words = words;
    this.text.visible = true;
    popIn(this.text);
  }

  private ask(): void {
    const { question, place, answers } = this.task;
    this.say(listenQuestions[question]);
    if (place !== undefined && question !== 'who') this.beads[place]!.skin = 'listen/bead-asked';
    this.laba.set({ visible: true, disabled: false });
    this.options = answers.map((id, i) => {
      const option = new Option({ name: `answer${id}`, picture: animalPicture(id), words: animalNames[id]!, size: 46 });
      option.set({ anchorX: 0.5, anchorY: 0.5 }).on('click', this, this.choose, id);
      this.add(option);
      popIn(option, i * 60);
      return option;
    });
    this.add(this.bar);
    this.layout();
    this.playThen(voice(`ask-${question}`));
    if (this.start.records.isNew && !this.round.marks.length) timers.once(HINT, this, this.help);
  }

  private help(): void {
    if (!this.isUnderWay) pointAlong(this.optionOf(this.task.right));
  }

  private optionOf(id: number): Option {
    return this.options[this.task.answers.indexOf(id)]!;
  }

  private repeat(): void {
    this.laba.disabled = true;
    const { place, question } = this.task;
    this.playRow(false, () => {
      if (place !== undefined && question !== 'who') this.beads[place]!.skin = 'listen/bead-asked';
    });
  }

  private choose(id: number): void {
    if (this.round.isOver || this.options.some(({ isMarked }) => isMarked)) return;
    const { right, calls } = this.task;
    const isRight = id === right;
    this.hush();
    this.laba.disabled = true;
    playMark(isRight);
    for (const option of this.options) option.state = 'faded';
    this.optionOf(id).state = 'wrong';
    this.optionOf(right).state = 'right';
    this.round.answer(isRight);
    // An animal that was silent has no position in the row, so it appears in the centre.
    const share = calls.includes(right) ? (calls.indexOf(right) + 0.5) / calls.length : 0.5;
    if (isRight) this.fireflies.rise(stage.width * (0.08 + 0.84 * share), 600);
    if (this.round.isOver) return isRight || this.round.hearts ? this.parade() : undefined;
    if (isRight) {
      this.hedge.peep(right, share);
      this.playThen(animalCall(right), this.gameStart, NEXT);
    } else timers.once(BEFORE, this, this.playRow, true, this.gameStart);
  }

  /** All animals that have called look out of the bushes and sing together. */
  private parade(): void {
    this.hedge.hide();
    const all = [...this.heard].slice(-CHOIR);
    all.forEach((id, i) =>
      timers.once(250 + i * 260, this.beadBox, () => {
        this.hedge.peep(id, (i + 0.5) / all.length);
        SoundManager.playSound(animalCall(id));
      }),
    );
  }
}
