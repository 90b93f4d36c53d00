import { clock, Image, timers, View } from '../../../engine';
import type { IconName } from '../../../art/icons';
import { tokens } from '../../../art/tokens';
import type { RoundRecord } from '../../../protocol/rounds';
import type { Flag } from '../../../protocol/records';
import { AbacusMental, DragAbacus } from '../../abacus/drag-abacus';
import { calA, termsOf, workOf } from '../../abacus/work';
import { storeVabacus, type VabacusSettings } from '../../abacus/vabacus';
import { $_configs, FONT_TYPE } from '../../kit/records';
import { makeRecord } from '../../kit/results';
import { SApi } from '../../kit/SApi';
import { SoundManager } from '../../kit/SoundManager';
import { isProduct, writeCalculation, writeSolved } from '../../question';
import { DoubleTap, evenTiles, Ground, heading, Pill, RoundButton, Text, Tile, type Words } from '../../ui';
import { AnswerDialog } from './answer-dialog';
import { ChainStrip } from './chain-strip';
import { RuleCard } from './rule-card';
import { VabacusDialog } from './settings-dialog';

const NEXT = 1500;
const HEAD = 168;
const BOARD = { top: 300, bottom: 920 };
const FOOT = { y: 930, height: 116 };

/**
 * Returns the number of rods that the example needs: 9, or else 11. If neither is enough, throws an error whose message
 * is shown to the pupil.
 */
export function rodsFor(question: string): 9 | 11 {
  try {
    workOf(question, 9);
    return 9;
  } catch {
    workOf(question, 11);
    return 11;
  }
}

export interface Example {
  q: string;
  a: string;
  /** The pupil's first choice, and whether it was right. */
  u?: string;
  r?: Flag;
}

/** Converts an example to the usual form of a question: 12+34 becomes 12,34. */
const asked = ({ q }: Example, a = '') => ({ t: '', q: termsOf(q).join().replaceAll('+', ''), a });

/**
 * Works examples on the virtual abacus, with the sum as a chain, hands that move the beads, and the rule in words.
 *
 * An example plays by itself or step by step. It can also be played on the mental abacus, where the pupil has to say
 * the total.
 */
export abstract class ExampleView extends View {
  questions: Example[] = [];
  /** Index of the current example, or -1 if there is none. */
  qindex = -1;
  /** When the examples began. */
  private starttime = 0;
  /** True once all examples have been shown. Playing them again sends no further result. */
  private isToldOf = false;
  private readonly taps = new DoubleTap();
  protected abacus = new DragAbacus(9);
  protected mental?: AbacusMental;
  protected readonly chain = new ChainStrip();
  protected readonly card = new RuleCard();
  protected readonly mascot = new Image();
  protected readonly count = new Pill();
  protected readonly titleLabel = new Text();
  protected readonly settingBtn = new RoundButton({ name: 'settingBtn', icon: 'set', y: 32 });
  protected readonly backPlayBtn = new Tile({ name: 'backPlayBtn', words: '上一步', icon: 'prev', size: 44 });
  protected readonly playPauseBtn = new Tile({ name: 'playPauseBtn', words: '自动播放', icon: 'play', size: 44 });
  protected readonly exampleBtn = new Tile({ name: 'exampleBtn', words: '重播', icon: 'replay', size: 44 });
  protected readonly mentalBtn = new Tile({ name: 'mentalBtn', words: '心算盘', icon: 'eye', size: 44 });
  protected readonly nextPlayBtn = new Tile({
    name: 'nextPlayBtn',
    words: '下一步',
    icon: 'step',
    look: 'gold',
    size: 56,
  });

  constructor(protected title: Words) {
    super();
    this.titleLabel.set({ ...heading, name: 'title', words: title });
    this.mascot.set({ skin: 'common/mascot-happy', mouseEnabled: false });
    this.count.set({ name: 'count', y: 40 });
    this.add(new Ground('bg/paper'), this.titleLabel, this.count, this.settingBtn, this.chain, this.mascot, this.card);
    this.add(this.backPlayBtn, this.playPauseBtn, this.exampleBtn, this.mentalBtn, this.nextPlayBtn);
    this.settingBtn.on('click', this, this.openSettings);
    this.backPlayBtn.on('click', this, this.onClickBackPlay);
    this.playPauseBtn.on('click', this, this.onClickPlayPause);
    this.exampleBtn.on('click', this, this.onClickExample);
    this.mentalBtn.on('click', this, this.onClickMental);
    this.nextPlayBtn.on('click', this, this.onClickNextPlay);
    this.listen(this.abacus);
    this.on('resize', this, this.lay).on('added', this, this.lay);
  }

  /** The visible abacus. */
  protected get shown(): DragAbacus {
    return this.mental?.visible ? this.mental : this.abacus;
  }

  protected get question(): Example | undefined {
    return this.questions[this.qindex];
  }

  protected get isLast(): boolean {
    return this.qindex === this.questions.length - 1;
  }

  /** Whether the pupil has to say the total, which is hidden on the mental abacus. */
  private get isAsked(): boolean {
    return this.shown === this.mental && !!this.question && !this.question.r;
  }

  private listen<A extends DragAbacus>(abacus: A): A {
    abacus.on('step', this, this.update).on('complete', this, this.onExampleCompleteHandle);
    this.add(abacus.on('change', this, this.update));
    return abacus;
  }

  // ---- examples

  /** Plays one example, or several in a row. */
  playExamples(questions: readonly Example[]): void {
    this.halt();
    this.showAbacus();
    this.isFollowing = true;
    this.questions = questions.map(({ q, a }) => ({ q, a }));
    this.qindex = 0;
    this.isToldOf = false;
    this.starttime = clock.now();
    this.onClickExample();
  }

  /** Plays the current example from its beginning. */
  onClickExample(): void {
    const { question } = this;
    if (!question) return;
    this.halt();
    const rods = rodsFor(question.q);
    if (rods !== this.abacus.count) this.setRods(rods);
    this.shown.playExample(question.q, this.shown === this.mental && !this.isFollowing);
    this.update();
  }

  /** Cancels everything that would follow the current example. */
  protected halt(): void {
    timers.clear(this);
    this.child('answerDialog')?.destroy();
  }

  /** Creates an empty abacus with this many rods. */
  protected setRods(rods: 9 | 11): void {
    const isMental = this.shown === this.mental;
    this.abacus.destroy();
    this.mental?.destroy();
    this.abacus = this.listen(new DragAbacus(rods));
    this.mental = isMental ? this.listen(new AbacusMental(rods)) : undefined;
    this.abacus.visible = !isMental;
    this.lay();
  }

  protected onExampleCompleteHandle(): void {
    this.update();
    const { question } = this;
    if (!question) return;
    if (this.isAsked) return timers.once(300, this, this.popAnswerDialog);
    if (this.questions.length > 1 && (this.isLast || this.isFollowing)) timers.once(NEXT, this, this.onExampleComplete);
  }

  /** True while the examples follow one another. A step by hand ends this. */
  private isFollowing = true;

  /** Goes on to the next example, or ends after the last one. */
  private onExampleComplete(): void {
    this.halt();
    if (!this.isLast) {
      this.qindex++;
      return this.onClickExample();
    }
    if (!this.isToldOf) this.gameOver(true);
    this.isToldOf = true;
    this.qindex = -1;
    this.abacus.unlock();
    this.finished();
    this.update();
  }

  /** Called when all examples have been shown. */
  protected finished(): void {}

  /** The written calculation of a product or quotient, because the chain only shows its parts. */
  private get asking(): string | undefined {
    const { question } = this;
    const { work } = this.shown;
    const whole = question && work && asked(question, work.answer);
    return whole && isProduct(whole.q) ? writeCalculation(whole) : undefined;
  }

  protected popAnswerDialog(): void {
    const { question } = this;
    const { answer } = this.shown.work ?? {};
    if (!question || !answer || this.child('answerDialog')) return;
    SoundManager.playSound(`speech/equals-${FONT_TYPE}`);
    this.add(
      new AnswerDialog(this.asking ?? '现在是多少？', answer, (first) => {
        question.u = first;
        question.r = first === answer ? 'T' : 'F';
        this.update();
        if (this.questions.length > 1) this.onExampleComplete();
        else this.gameOver(question.r === 'T');
      }),
    );
  }

  /** Sends the record. */
  protected readonly send: (record: RoundRecord) => Promise<unknown> = SApi.add_game_result;

  /** Sends what was shown and answered. */
  protected gameOver(isSuccess: boolean): void {
    const { questions, starttime } = this;
    const count = (mark: Flag) => questions.filter(({ r }) => r === mark).length;
    const record = makeRecord({
      params: $_configs.params,
      isSuccess,
      usetime: clock.now() - starttime,
      qright: count('T'),
      qwrong: count('F'),
      qtotal: questions.length,
      // A single example is no round, so it brings no stars.
      stars: questions.length > 1 ? undefined : 0,
      questions: questions.map(({ u, r, ...example }) => {
        const { q } = asked(example);
        return { t: q.includes('*') ? 'multiply' : q.includes('/') ? 'divide' : 'plus', a: calA(q), q, u, r };
      }),
    });
    this.send(record).catch((error: unknown) => console.warn('[ExampleView gameOver]', error));
  }

  // ---- buttons

  private onClickPlayPause(): void {
    const { shown } = this;
    this.isFollowing = !shown.isRunning;
    if (shown.isRunning) shown.pauseExample();
    else if (shown.isExampleComplete) this.onClickExample();
    else shown.resumeExample();
    this.update();
  }

  protected onClickNextPlay(): void {
    const { shown, questions } = this;
    this.isFollowing = false;
    const isSecond = this.taps.repeats('next');
    if (!shown.isExampleComplete) shown.stepFingerings('next');
    // The pupil is still asked for the total, or has only tapped the last step twice.
    else if (this.isAsked || isSecond) return;
    else if (questions.length > 1 && this.question) this.onExampleComplete();
    else return this.leave();
    this.update();
  }

  /** Text and icon of the button that leaves after a single example. */
  protected abstract readonly way: { words: Words; icon: IconName };
  protected abstract leave(): void;

  private onClickBackPlay(): void {
    this.isFollowing = false;
    this.halt();
    if (!this.question && this.questions.length) {
      this.qindex = this.questions.length - 1;
      this.onClickExample();
      this.lay();
    } else this.shown.stepFingerings('back');
    this.update();
  }

  /** Switches between the abacus and the mental abacus. The example starts again. */
  private onClickMental(): void {
    const toMental = this.shown === this.abacus;
    // On the mental abacus the pupil sets the pace.
    this.isFollowing = !toMental;
    this.shown.stopExample();
    this.shown.clear();
    if (toMental) this.mental ??= this.listen(new AbacusMental(this.abacus.count));
    this.abacus.visible = !toMental;
    this.mental!.visible = toMental;
    this.lay();
    this.onClickExample();
  }

  /** Removes the mental abacus and shows the usual one. */
  protected showAbacus(): void {
    this.mental?.destroy();
    this.mental = undefined;
    this.abacus.visible = true;
  }

  protected openSettings(): void {
    const { shown } = this;
    const { isRunning } = shown;
    if (isRunning) shown.pauseExample();
    // Also cancels what would follow the example.
    this.halt();
    const anew = new Set<keyof VabacusSettings>(['fingering', 'multiply']);
    let isAnew = false;
    const changed = (field: keyof VabacusSettings) => {
      if (field === 'style') for (const abacus of [this.abacus, this.mental]) abacus?.setStyle();
      isAnew ||= anew.has(field);
    };
    const closed = () => {
      storeVabacus();
      if (isAnew && this.question) this.onClickExample();
      else if (isRunning) shown.resumeExample();
      else if (shown.isExampleComplete) this.onExampleCompleteHandle();
      this.update();
    };
    this.add(new VabacusDialog(changed, closed));
  }

  // ---- what is shown

  protected update(): void {
    const { shown, question, questions, isAsked, card, mascot, nextPlayBtn, playPauseBtn, backPlayBtn } = this;
    const { work, step, stepIndex, isExampleComplete } = shown;
    const isShown = Boolean(question && work);
    const isMental = shown === this.mental;
    this.chain.show(isShown ? work : undefined, {
      now: isExampleComplete ? work!.terms.length - 1 : (shown.move?.t ?? 0),
      isDone: isExampleComplete && !isAsked,
      isAsked,
    });
    this.titleLabel.words = this.asking ?? this.title;
    this.count.visible = isShown && questions.length > 1;
    if (this.count.visible) this.count.words = { text: '第【-x1-】题', values: [this.qindex + 1] };
    mascot.skin = isExampleComplete ? 'common/mascot-cheer' : 'common/mascot-happy';
    if (isExampleComplete && question)
      card.say(isAsked ? (this.asking ?? '现在是多少？') : writeSolved(asked(question, work!.answer)));
    else if (step && work) card.explain(step, work);
    else if (question) card.say(isMental ? '珠子藏起来了，在心里拨' : '点“下一步”，看我一颗一颗拨');
    const { isRunning } = shown;
    playPauseBtn.set({ words: isRunning ? '暂停' : '自动播放', icon: isRunning ? 'pause' : 'play' });
    backPlayBtn.disabled = Boolean(question) && !stepIndex && !shown.isMoving;
    this.mentalBtn.set(isMental ? { words: '算盘', icon: 'table' } : { words: '心算盘', icon: 'eye' });
    const next = questions.length > 1 ? ({ words: '下一题', icon: 'step' } as const) : this.way;
    nextPlayBtn.set(isExampleComplete ? next : { words: '下一步', icon: 'step' });
    this.place();
  }

  /** Buttons below the board, from left to right. The golden one isn't among them. */
  protected get tools(): readonly Tile[] {
    return [this.backPlayBtn, this.playPauseBtn, this.exampleBtn, this.mentalBtn];
  }

  protected lay(): void {
    if (!this.parent) return;
    const { width } = this;
    const side = width > 2000 ? tokens.stage.safeSide : 40;
    // The card's text needs more width than the button below it.
    const share = Math.max(340, Math.min(560, width * 0.245));
    const column = Math.max(440, share);
    const left = width - side - column;
    const next = width - side - share;
    const room = { width: left - side - 36, height: BOARD.bottom - BOARD.top };
    this.settingBtn.x = width - side - 108;
    this.chain.set({ x: side, y: HEAD + 8, width: width - 2 * side });
    for (const abacus of [this.abacus, this.mental]) {
      if (!abacus) continue;
      const scale = Math.min(room.width / abacus.width, room.height / abacus.height);
      const free = { x: room.width - abacus.width * scale, y: room.height - abacus.height * scale };
      abacus.set({ scale, x: side + free.x / 2, y: BOARD.top + free.y / 2 });
    }
    this.card.set({ x: left, y: BOARD.top + 4, width: column, height: 366 });
    const mascot = Math.min(212 / this.mascot.height, 1);
    this.mascot.set({ scale: mascot, x: left + (column - this.mascot.width * mascot) / 2, y: 690 });
    this.nextPlayBtn.set({ x: next, y: 908, width: share, height: 140 });
    const tools = this.tools.filter(({ visible }) => visible);
    const pitch = (next - side - 36 + 20) / tools.length;
    tools.forEach((tile, i) => tile.set({ ...FOOT, x: side + i * pitch, width: pitch - 20 }));
    this.place();
  }

  private place(): void {
    const { count, settingBtn, titleLabel } = this;
    count.x = settingBtn.x - 28 - count.width;
    titleLabel.width = (count.visible ? count.x : settingBtn.x) - titleLabel.x - 40;
    evenTiles(this.tools.filter(({ visible }) => visible));
  }

  override onPause(): void {
    if (this.shown.isRunning) this.onClickPlayPause();
  }
}
