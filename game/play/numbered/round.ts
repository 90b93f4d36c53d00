import { Box, clock, Image, stage, timers, View, type Button, type Picture } from '../../../engine';
import { GApi } from '../../kit/GApi';
import { SoundManager } from '../../kit/SoundManager';
import { askToLeave } from '../../ui/dialog';
import { showEnd } from '../../ui/end-card';
import { showFirstMove } from '../../ui/first-move';
import { Option } from '../../ui/option';
import { Round } from '../../ui/round';
import { playMark } from '../../ui/sounds';
import { TopBar } from '../../ui/top-bar';
import { Trouble } from '../../ui/trouble';
import type { Story } from './story';

export const HEARTS = 3;
const EDGE = 40;
/** Here the ground meets the answers. A story that is drawn larger grows upwards from this line. */
const FOOT = 790;
/** The land before the story begins here. */
const FRONT = 780;
/** Room that a story takes, with some air beside it. */
const STORY = 1100;
const TALL = 1320;
const ROW = { bottom: 60, height: 150, widest: 400, gap: 40 };
/** The hand waits so long for a new pupil's first tap. */
const HINT = 5000;

/** Milliseconds after a tap on an answer. */
export interface Timing {
  /** The story moves on, or has its mishap. */
  right: number;
  wrong: number;
  sealRight: number;
  sealWrong: number;
  nextRight: number;
  nextWrong: number;
  /** From the last answer's move to the story's end, and from there to the card. */
  end: number;
  card: number;
}

export interface NumberedSettings {
  story: () => Story;
  ground: Picture;
  /** The land behind the answers, before the story: what sinks vanishes behind it. */
  front?: Picture;
  onLeave: () => void;
}

/** One question with four answers: what both kinds of round have in common. */
export abstract class NumberedRound<Q> extends View {
  round!: Round;
  questions: Q[] = [];
  readonly options: Option[];
  protected bar!: TopBar;
  protected readonly story: Story;
  /** Room that a column at the left takes. */
  protected column = 0;
  protected abstract readonly timing: Timing;
  private readonly ground = new Image();
  private readonly front = new Image();
  private readonly scene = new Box();
  private readonly trouble = new Trouble(() => this.play());
  private run = 0;
  private isTaken = false;
  /** What the options say. */
  private values: readonly string[] = [];

  constructor(protected readonly settings: NumberedSettings) {
    super();
    this.name = 'round';
    this.ground.set({ name: 'ground', skin: settings.ground, anchorX: 0.5, mouseEnabled: false });
    this.story = settings.story();
    this.story.mouseEnabled = false;
    this.scene.add(this.story);
    this.options = Array.from({ length: 4 }, (_, i) => new Option({ name: `option${i + 1}`, size: 96 }));
    this.options.forEach((option, i) => option.on('click', this, this.tap, i));
    this.front.set({ name: 'front', skin: settings.front ?? '', anchorX: 0.5, mouseEnabled: false });
    this.add(this.ground, this.scene, this.front, ...this.options, this.trouble);
    this.on('resize', this, this.lay);
  }

  /** The questions of a new round. Throws what the pupil should be told. */
  protected abstract load(): Promise<Q[]>;
  /** Shows a question, and gives what each option says. */
  protected abstract ask(question: Q): readonly string[];
  /** Shows the question with its answer: after a mistake, until the next one. */
  protected abstract solve(question: Q): void;
  protected abstract answerOf(question: Q): string;
  protected abstract finish(isWon: boolean): { best?: number };
  /** Takes note of an answer. */
  protected keep(_question: Q, _value: string, _isRight: boolean): void {}

  get question(): Q {
    return this.questions[this.round.marks.length]!;
  }

  /** Starts a new round, with new questions. */
  play(): void {
    const run = ++this.run;
    timers.clear(this);
    this.stopSounds();
    this.trouble.visible = false;
    for (const option of this.options) option.visible = false;
    void GApi.post('antiAddictionStop');
    this.load().then(
      (questions) => run === this.run && !this.destroyed && this.begin(questions),
      (error: unknown) => run === this.run && !this.destroyed && this.trouble.show(error),
    );
  }

  override onBack(): void {
    void this.askToLeave();
  }
  override onPause(): void {
    clock.pause();
  }
  override onResume(): void {
    clock.resume();
  }

  protected stopSounds(): void {}

  /** Room that a column at the left takes. */
  protected get columnWidth(): number {
    return 0;
  }

  /** Room of the question, for its own nodes. */
  protected placeQuestion(): void {}

  private begin(questions: Q[]): void {
    this.questions = questions;
    this.column = this.columnWidth;
    this.round?.leave();
    this.bar?.destroy();
    this.round = new Round({ hearts: HEARTS, questions: questions.length });
    this.bar = new TopBar({ round: this.round, middle: this.column ? undefined : 'board', button: 'sound' });
    this.add(this.bar);
    this.story.offAll(this);
    this.story.open(questions.length);
    this.round.start();
    this.lay();
    this.next();
  }

  private next(): void {
    this.isTaken = false;
    for (const option of this.options) option.set({ state: 'open', visible: true, mouseEnabled: true });
    this.values = this.ask(this.question);
    this.story.question(this.round.marks.length + 1, this.questions.length);
    if (!this.round.marks.length) timers.once(HINT, this, this.hint);
  }

  /** Passes over what can be tapped; it never shows the answer. */
  private hint(): void {
    showFirstMove(this.options as Button[]);
  }

  private tap(index: number): void {
    if (this.isTaken || this.round.isOver) return;
    this.isTaken = true;
    timers.clear(this, this.hint);
    this.stopSounds();
    const { question, timing, story } = this;
    const value = this.values[index]!;
    const isRight = value === this.answerOf(question);
    this.keep(question, value, isRight);
    const option = this.options[index]!;
    const { x, y, scaleX: scale } = this.scene;
    const tapped = { tile: index, x: (option.x + option.width / 2 - x) / scale, y: (option.y - y) / scale };
    this.options.forEach((one, i) => {
      one.mouseEnabled = false;
      if (i !== index) one.state = 'faded';
    });
    option.state = 'chosen';
    if (!isRight) this.solve(question);
    const { marks, hearts } = this.round;
    const right = this.round.right + (isRight ? 1 : 0);
    const p = right / this.questions.length;
    const isLast = marks.length + 1 >= this.questions.length || (!isRight && hearts <= 1);
    timers.once(isRight ? timing.right : timing.wrong, this, () => {
      if (isRight) story.goOn(p, tapped);
      else story.mishap(HEARTS - hearts + 1, tapped);
    });
    timers.once(isRight ? timing.sealRight : timing.sealWrong, this, () => this.seal(index, isRight));
    timers.once(isRight ? timing.nextRight : timing.nextWrong, this, () => {
      if (!isLast) this.next();
    });
    if (!isLast) return;
    const isWon = isRight || hearts > 1;
    const end = Math.max(timing.end, isRight ? timing.sealRight : timing.sealWrong);
    timers.once(end, this, () => {
      for (const one of this.options) one.visible = false;
      if (this.bar.board) this.bar.board.visible = false;
      if (isWon) story.won();
      else story.lost(p);
    });
    timers.once(end + timing.card, this, this.over, isWon);
  }

  private seal(index: number, isRight: boolean): void {
    playMark(isRight);
    this.round.answer(isRight);
    this.options[index]!.state = isRight ? 'right' : 'wrong';
    if (isRight) return;
    const answer = this.answerOf(this.questions[this.round.marks.length - 1]!);
    this.options[this.values.indexOf(answer)]!.state = 'right';
  }

  private async over(isWon: boolean): Promise<void> {
    const { best } = this.finish(isWon);
    const { round } = this;
    const choice = await showEnd({
      isWon,
      stars: isWon ? round.hearts : 0,
      time: round.clock.used,
      best,
      note: isWon
        ? undefined
        : { text: '答对了【-x1-】题，共【-x2-】题', values: [round.right, this.questions.length] },
    });
    if (choice === 'leave') this.settings.onLeave();
    else this.play();
  }

  protected get isUnderWay(): boolean {
    return !!this.round && !this.round.isOver && this.round.marks.length > 0;
  }

  private async askToLeave(): Promise<void> {
    if (this.isUnderWay && !(await askToLeave(this.round))) return;
    this.run++;
    this.round?.leave();
    SoundManager.stopAllSound();
    void GApi.post('antiAddictionStart');
    this.settings.onLeave();
  }

  protected lay(): void {
    const { width, height } = stage;
    const { column } = this;
    const room = width - column - 2 * EDGE;
    const wide = Math.min(ROW.widest, (room - 3 * ROW.gap) / 4);
    const gap = (room - 4 * wide) / 3;
    const tall = this.optionHeight;
    this.options.forEach((option, i) =>
      option.set({ x: column + EDGE + i * (wide + gap), y: height - ROW.bottom - tall, width: wide, height: tall }),
    );
    const { isTall } = this.story;
    const scale = Math.min(isTall ? 1 : this.zoom, (width - column) / (isTall ? TALL : STORY));
    const x = (width + column) / 2;
    this.scene.set({ x, y: FOOT - (FOOT - height / 2) * scale, scale });
    const wideGround = Math.max(1, scale);
    this.ground.set({ x, y: FOOT * (1 - wideGround), scale: wideGround });
    this.front.set({ x, y: FOOT + (FRONT - FOOT) * wideGround, scale: wideGround });
    this.bar?.set({ left: column ? column - 130 : 0 });
    this.placeQuestion();
  }

  /** How much larger than drawn the story may be. */
  protected get zoom(): number {
    return 1.25;
  }

  protected get optionHeight(): number {
    return ROW.height;
  }

  /** Milliseconds since the epoch. */
  protected now(): number {
    return Math.round(clock.wall());
  }
}
