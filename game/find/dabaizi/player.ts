import { Box, build, clock, Image, NumberLabel, stage, timers, View, type Input } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { normalizeAnswer } from '../../../protocol/marking';
import type { Flag } from '../../../protocol/records';
import type { RoundRecord } from '../../../protocol/rounds';
import { starsOfSums } from '../../../protocol/stars';
import { bindKeys, keyGrid, replyField, type KeyName } from '../../abacus/keypad';
import { playKey } from '../../abacus/sounds';
import { Backwards } from '../../kit/Backwards';
import { replaceTextAll } from '../../kit/fit';
import { thousandSeparator } from '../../kit/format';
import { GApi } from '../../kit/GApi';
import { $_configs, FONT_TYPE } from '../../kit/records';
import { rounds } from '../../kit/rest';
import { makeRecord } from '../../kit/results';
import { SApi } from '../../kit/SApi';
import { whenStill } from '../../kit/still-hands';
import { waitForArt } from '../../kit/waiting';
import { AHEAD, Reader } from '../../kit/reader';
import { SoundManager } from '../../kit/SoundManager';
import { remindOfSound } from '../../play/sound-reminder';
import { factsOf, isPassed, verdict, type Played } from '../../play/report/facts';
import { flashAll, speakQuestions, speechSpeed, splitQ } from '../../question';
import {
  answersStay,
  dropIn,
  EndGround,
  evenTiles,
  fitMiddle,
  Ground,
  heading,
  Hearts,
  leaveRound,
  narrowScale,
  Pill,
  playMark,
  ResultCard,
  sumsEndArt,
  Text,
  Tile,
  type LeaveWords,
  type Words,
} from '../../ui';
import { ExampleMainView } from './example';
import { Ladder } from './ladder';
import {
  createBaiziQ,
  createFixedQ,
  questionOf,
  totalBefore,
  type ChainQuestion,
  type ChainSegment,
  type DrillParams,
} from './rules';

const { color } = tokens;
const HEARTS = 3;
const TOP = 160;
const KEYS = { size: 162, pitch: 180 };
const KEYS_WIDTH = 2 * KEYS.pitch + KEYS.size;
const PAD = 48;
/** Milliseconds to read the instruction before the numbers of a segment begin. */
const LEAD = 1800;
/** Milliseconds between two spoken numbers. */
const BREATH = 260;
const MOST_DIGITS = 13;

/** The result of a segment. Only the first answer counts. */
interface Answered {
  u: string;
  r: Flag;
}

/** Plays a long chain of numbers in segments. The pupil hears or sees the numbers, and then types the total. */
export class BdMainView extends View {
  question!: ChainQuestion;
  private answers: (Answered | undefined)[] = [];
  /** The first segment of this round. It isn't 0 if the pupil has continued after losing all hearts. */
  private first = 0;
  private heart = HEARTS;
  private starttime = 0;
  /** The text typed so far. */
  private a = '';
  private presenting = false;
  private hasBegun = false;
  private isDoing = true;

  private readonly ladder = new Ladder();
  private readonly hearts = new Hearts(HEARTS);
  private readonly count = new Pill();
  private readonly titleLabel = new Text();
  private readonly board = new Image();
  private readonly ear = new Image();
  /** An instruction, and the current number. */
  private readonly prompt = new Text();
  private readonly qLabel = new NumberLabel();
  private readonly kbBox = new Box();
  private readonly aLabel: Input;
  private readonly seal = new Image();
  private readonly replayBtn: Tile;
  private readonly exampleBtn = new Tile({ name: 'exampleBtn', words: '看拨珠', icon: 'eye', size: 50 });
  private readonly continueBtn = new Tile({
    name: 'continueBtn',
    words: '继续挑战',
    icon: 'next',
    look: 'gold',
    size: 56,
  });
  private example?: ExampleMainView;
  private watchedAt = 0;
  /** Whether a number had to be shown because its sound failed. The pupil may then hear it again while typing. */
  private isMissed = false;
  private readonly reader = new Reader({
    says: (isOn, text) => {
      if (text) this.isMissed = true;
      if (text !== undefined) this.show({ number: text, isLarge: true });
      else if (isOn && !this.ear.visible) this.show({ prompt: '请听题', hasEar: true });
    },
  });

  constructor(
    readonly params: DrillParams,
    private readonly home: View,
  ) {
    super();
    this.name = 'player';
    const isHeard = params.mode === 'listen';
    this.replayBtn = new Tile({
      name: 'replayBtn',
      words: isHeard ? '再听一次' : '再看一次',
      icon: 'replay',
      size: 50,
    });
    this.titleLabel.set({ ...heading, words: params.from === 'baizi' ? '打百子' : '定数加减' });
    this.board.skin = 'common/card';
    this.ear.set({ name: 'ear', skin: 'dabaizi/ear', mouseEnabled: false });
    this.prompt.set({ name: 'prompt', font: 'title', align: 'center', valign: 'middle' });
    this.qLabel.set({ name: 'qLabel', align: 'center' });
    this.aLabel = build(replyField({ x: 0, y: 0, width: 500, height: 170 }, 100, 'paper')) as Input;
    this.aLabel.set({ name: 'aLabel', align: 'center' });
    this.seal.set({ anchorX: 0.5, anchorY: 0.5, scale: 0.5, mouseEnabled: false });
    this.kbBox.set({ name: 'kbBox', mouseThrough: true });
    for (const key of keyGrid({ rows: ['1 2 3', '4 5 6', '7 8 9', 'del 0 ok'], x: 0, y: 0, ...KEYS, theme: 'paper' }))
      this.kbBox.add(build(key));
    replaceTextAll(this.kbBox);
    bindKeys(this.kbBox, this, this.onClickKb);
    this.kbBox.child('keyboardBtnOkNode')!.on('click', this, this.onClickSure);
    const { replayBtn, exampleBtn, continueBtn } = this;
    replayBtn.on('click', this, this.present);
    exampleBtn.on('click', this, this.onClickExample);
    continueBtn.on('click', this, this.goOn);
    this.board.add(this.ear, this.prompt, this.qLabel, this.aLabel, this.seal, this.kbBox);
    this.board.add(replayBtn, exampleBtn, continueBtn);
    this.add(new Ground('bg/paper'), this.titleLabel, this.count, this.hearts, this.ladder, this.board);
    this.on('resize', this, this.lay).on('added', this, this.lay);
  }

  // ---- Round

  play(): void {
    this.question = this.params.from === 'baizi' ? createBaiziQ(this.params) : createFixedQ(this.params);
    this.answers = [];
    this.hasBegun = false;
    this.ladder.start(splitQ(this.question.q).length);
    this.begin();
    void this.prepare();
    waitForArt(() => this.leaveNow(), [], sumsEndArt);
  }

  /** Begins a round at the current segment, with all hearts. */
  private begin(): void {
    rounds.begin(this);
    this.first = this.question.i;
    this.heart = this.hearts.value = HEARTS;
    this.starttime = clock.now();
  }

  /** Loads the spoken numbers. */
  private async prepare(): Promise<void> {
    const { question, params } = this;
    this.showCount();
    if (params.mode === 'listen' && !question.urls) {
      this.show({ prompt: '正在努力加载音频...' });
      try {
        const spoken = splitQ(question.q).map((term) => term.replace('+', ''));
        const [urls] = await speakQuestions([spoken], speechSpeed(params.speed));
        question.urls = urls;
      } catch (error) {
        console.warn('[BdMainView prepare]', error);
        if (!this.isDoing) return;
        this.show({
          prompt: '声音没有加载出来',
          buttons: [this.continueBtn.set({ words: '重新加载', icon: 'replay' })],
        });
        return;
      }
    }
    if (!this.isDoing) return;
    if (params.mode === 'listen') remindOfSound(this.board);
    Backwards.play(() => this.present());
    this.show({});
  }

  /** Tells the pupil the total so far, and then presents the numbers of the segment. */
  private present(): void {
    const { question } = this;
    const before = totalBefore(question, question.i);
    this.presenting = this.hasBegun = true;
    this.a = '';
    this.ladder.calm();
    this.showCount();
    this.show(question.i ? { prompt: '接着打', number: thousandSeparator(before) } : { prompt: '请清盘' });
    const urls = question.urls?.slice(question.rangs[question.i]!.s) ?? [];
    // Also loads the next segment.
    SoundManager.load(urls.slice(0, 2 * AHEAD));
    this.isMissed = false;
    if (this.params.mode !== 'listen') return timers.once(LEAD, this, this.watch);
    const said = question.i ? 0 : SoundManager.playSound(`speech/clear-${FONT_TYPE}`).duration + BREATH;
    timers.once(Math.max(LEAD, said), this, this.listen);
  }

  private watch(): void {
    const { question, params } = this;
    flashAll(this, splitQ(question.rangs[question.i]!.q), {
      ms: params.stay * 1000,
      pause: params.interval * 1000,
      show: (number) => this.show({ number, isLarge: true }),
      hide: () => (this.qLabel.visible = false),
      done: () => this.ask(),
    });
  }

  private listen(): void {
    const { rangs, i, urls } = this.question;
    const { q, s } = rangs[i]!;
    const terms = splitQ(q).map((text, j) => ({ text, clip: urls?.[s + j], pause: BREATH }));
    this.reader.read([...terms, { text: '', clip: `speech/equals-${FONT_TYPE}`, pause: BREATH }], () => this.ask());
  }

  private ask(): void {
    this.presenting = false;
    SoundManager.playSound(`speech/answer-${FONT_TYPE}`);
    this.showAnswer();
    this.show({ prompt: '写答案', isAsking: true, buttons: this.isMissed ? [this.replayBtn] : [] });
  }

  // ---- Answers

  private onClickKb(key: KeyName): void {
    if (key === 'ok') return;
    playKey();
    if (key === 'del') this.a = this.a.slice(0, -1);
    else if (this.a.length < MOST_DIGITS) this.a = normalizeAnswer(this.a + key);
    this.showAnswer();
  }

  private onClickSure(): void {
    const { question, a } = this;
    const { i, rangs } = question;
    const isRight = a === String(rangs[i]!.a);
    this.answers[i] ??= { u: a, r: isRight ? 'T' : 'F' };
    playMark(isRight);
    this.showMark(isRight);
    const { outcome } = this;
    SApi.keep_begun_result(this.recordOf(outcome ?? false), outcome !== undefined);
  }

  private showMark(isRight: boolean): void {
    const { question, ladder } = this;
    const { i, rangs } = question;
    if (isRight) {
      const isLast = i === rangs.length - 1;
      this.continueBtn.set({ words: isLast ? '完成' : '继续挑战', icon: isLast ? 'check' : 'next' });
      this.show({ prompt: '真棒！', mark: 'right', buttons: [] });
      ladder.climb(rangs[i + 1]?.s ?? splitQ(question.q).length, rangs[i]!.a, () =>
        this.show({ prompt: '真棒！', mark: 'right', buttons: [this.exampleBtn, this.continueBtn] }),
      );
      return;
    }
    ladder.comfort();
    this.hearts.value = --this.heart;
    this.continueBtn.set({ words: '继续挑战', icon: 'next' });
    this.show({ prompt: '差一点点！', mark: 'wrong' });
    if (this.heart) whenStill(this, () => this.offerHelp());
    else timers.once(1500, this, this.gameOver, false);
  }

  private offerHelp(): void {
    this.show({ ...this.shown, buttons: [this.replayBtn, this.exampleBtn, this.continueBtn] });
  }

  /** Goes on to the next segment. After a wrong answer, the pupil hears the right total first. */
  private goOn(): void {
    const { question } = this;
    if (this.params.mode === 'listen' && !question.urls) return void this.prepare();
    const { i, rangs } = question;
    if (i === rangs.length - 1) return this.gameOver(true);
    question.i++;
    const reached = rangs[question.i]!.s;
    if (this.ladder.rung < reached) this.ladder.climb(reached, rangs[i]!.a);
    this.present();
  }

  private onClickExample(): void {
    if (this.continueBtn.disabled) return;
    this.remove();
    this.watchedAt = clock.now();
    GApi.styleBack({ display: 'none' });
    this.example ??= new ExampleMainView(this.titleLabel.words, () => {
      this.example!.remove();
      // Watching the demonstration doesn't count towards the time.
      this.starttime += clock.now() - this.watchedAt;
      GApi.styleBack({ display: 'block' });
      stage.views.add(this);
    });
    stage.views.add(this.example);
    this.example.playExample(questionOf(this.question, this.question.i));
  }

  // ---- End

  private gameOver(isDone: boolean): void {
    rounds.end(this);
    const { qright = 0, qwrong = 0, usetime, stars } = this.keep(isDone);
    this.showEnd(isDone, { qright, qwrong, usetime }, stars);
  }

  private keep(isDone: boolean) {
    const record = this.recordOf(isDone);
    SApi.add_game_result(record).catch((error: unknown) => console.warn('[BdMainView gameOver]', error));
    return record;
  }

  private recordOf(isDone: boolean): RoundRecord {
    const { question, params, first, answers } = this;
    const played = question.rangs.flatMap((_, i) => {
      const answer = i >= first ? answers[i] : undefined;
      if (!answer) return [];
      const { q, a } = questionOf(question, i);
      return [
        {
          t: params.type,
          q: splitQ(q)
            .map((term) => term.replace('+', ''))
            .join(),
          a,
          ...answer,
        },
      ];
    });
    const qright = played.filter(({ r }) => r === 'T').length;
    const qwrong = played.length - qright;
    const isSuccess = isDone && isPassed({ qright, qwrong });
    // Counts numbers instead of segments for the stars, because a long chain only has a few segments.
    const numbersIn = (segments: readonly ChainSegment[]) => segments.reduce((sum, { n }) => sum + n, 0);
    const right = question.rangs.filter((_, i) => i >= first && answers[i]?.r === 'T');
    const most = starsOfSums(numbersIn(right), numbersIn(question.rangs.slice(first)));
    const stars = isSuccess ? Math.max(1, most) : 0;
    const { mode, from } = params;
    return makeRecord({
      params: { ...$_configs.params, ...params },
      qfrom: from,
      type: params.type,
      mode,
      usetime: clock.now() - this.starttime,
      score: qright,
      qright,
      qwrong,
      qtotal: question.rangs.length - first,
      isSuccess,
      stars,
      questions: played,
    });
  }

  private showEnd(isDone: boolean, played: Played, stars?: number) {
    const winBox = new Box();
    winBox.set({ name: 'winBox', left: 0, right: 0, top: 0, bottom: 0, zOrder: 100 });
    const again = new Tile({ name: 'againBtn', words: '重新挑战', icon: 'replay', size: 48 });
    const on = new Tile({ name: 'sureBtn', words: isDone ? '确认' : '继续挑战', look: 'gold', size: 54 });
    again.on('click', this, () => {
      winBox.destroy();
      this.play();
    });
    on.on('click', this, () => {
      winBox.destroy();
      if (isDone) return this.leave();
      // Repeats the segment that went wrong.
      this.answers.length = this.question.i;
      this.begin();
      this.present();
    });
    const climbed = this.ladder.rung;
    const card = new ResultCard({
      ...verdict(played, isDone),
      ...(isDone && { stars }),
      note: { text: '你爬了【-x1-】级', values: [climbed] },
      facts: factsOf(played),
      buttons: [again, on],
    });
    card.set({ width: 900, height: 780 });
    const ground = new EndGround(isDone ? 'bg/sums-won' : 'bg/round-lost');
    winBox.add(ground, card);
    // Leaves space for the mascot beside a card with stars.
    const side = () => (isDone && stars ? 420 * narrowScale() : 40);
    const fit = () => {
      fitMiddle(card, winBox, { top: 220, bottom: 40, side: side() });
      card.greet();
    };
    winBox.on('resize', winBox, fit);
    this.add(winBox);
    fit();
    ground.fadeIn(200);
    dropIn(card);
    card.celebrate();
    if (isDone && isPassed(played)) SoundManager.playSound('common/win');
  }

  private leave(): void {
    this.isDoing = false;
    rounds.end(this, 0);
    Backwards.stop();
    this.reader.stop();
    SoundManager.stopAllSound();
    this.example?.destroy();
    this.destroy();
    stage.views.add(this.home);
    GApi.styleBack({ display: 'block' });
  }

  override onBack(): void {
    void leaveRound(this);
  }

  /** Whether the round is won or lost by its last answer. `undefined` if it isn't decided yet. */
  private get outcome(): boolean | undefined {
    const { question, answers, shown, heart } = this;
    if (!heart) return false;
    return question.i === question.rangs.length - 1 && shown.mark === 'right' && !!answers[question.i]
      ? true
      : undefined;
  }

  private get answered(): number {
    return this.answers.filter((answer, i) => answer && i >= this.first).length;
  }

  get isUnderWay(): boolean {
    return this.hasBegun && !this.child('winBox') && this.outcome === undefined;
  }

  get leaveWords(): LeaveWords | undefined {
    return answersStay(this.answered);
  }

  leaveNow(): void {
    SApi.leave_begun_round();
    this.leave();
  }

  /** Presents the numbers again after a pause, because the pupil may have missed some. */
  override onPause(): void {
    if (!this.presenting) return;
    timers.clear(this);
    this.reader.stop();
    SoundManager.stopAllSound();
  }

  override onResume(): void {
    if (this.presenting) this.present();
  }

  // ---- Display

  private showCount(): void {
    const { i, rangs } = this.question;
    this.count.words = { text: '第【-x1-】段，共【-x2-】段', values: [i + 1, rangs.length] };
    this.lay();
  }

  private showAnswer(): void {
    const { a, aLabel } = this;
    const text = thousandSeparator(a);
    aLabel.text = text;
    aLabel.fontSize = Math.min(110, ((aLabel.width - 60) / Math.max(1, text.length)) * 1.6);
    this.kbBox.child<Tile>('keyboardBtnOkNode')!.disabled = !a;
  }

  private shown: Shown = {};

  private show(shown: Shown): void {
    this.shown = shown;
    const { prompt = '', number, hasEar = false, isAsking = false, mark, buttons = [] } = shown;
    this.prompt.words = prompt;
    this.ear.visible = hasEar;
    this.qLabel.visible = number !== undefined;
    this.qLabel.text = number ?? '';
    this.kbBox.visible = isAsking;
    this.aLabel.visible = isAsking || Boolean(mark);
    this.seal.visible = Boolean(mark);
    if (mark) this.seal.skin = `common/seal-${mark}`;
    for (const tile of [this.replayBtn, this.exampleBtn, this.continueBtn]) tile.visible = buttons.includes(tile);
    this.layBoard();
  }

  private lay(): void {
    if (!this.parent) return;
    const { width, height, ladder, board, hearts, count, titleLabel } = this;
    const side = width > 2000 ? tokens.stage.safeSide : 40;
    const wide = Math.max(320, Math.min(520, width * 0.235));
    const high = height - TOP - 40;
    ladder.set({ x: side, y: TOP, width: wide, height: high });
    board.set({ x: side + wide + 28, y: TOP, width: width - 2 * side - wide - 28, height: high });
    hearts.set({ x: width - side - hearts.width, y: 46 });
    count.set({ x: hearts.x - 36 - count.width, y: 40 });
    titleLabel.width = count.x - titleLabel.x - 32;
    this.layBoard();
  }

  private layBoard(): void {
    const { board, prompt, qLabel, ear, kbBox, aLabel, seal } = this;
    const { isAsking, isLarge, hasEar, mark, buttons = [], number } = this.shown;
    const { width, height } = board;
    const middle = height / 2;
    // Keys and buttons are on the right, everything else on the left.
    const right = KEYS_WIDTH + PAD;
    const room = isAsking || mark ? width - right - 2 * PAD : width - 2 * PAD;
    const line = (y: number, size: number) =>
      prompt.set({ x: PAD, y: y - size * 0.75, width: room, height: size * 1.5, size });
    if (isAsking || mark) {
      line(middle - 190, 80);
      aLabel.set({ x: PAD, y: middle - 90, width: room, height: 180 });
      this.showAnswer();
      seal.set({ x: PAD + room - 30, y: middle - 84 });
    } else if (hasEar) {
      ear.set({ x: (width - ear.width) / 2, y: middle - 260 });
      line(middle + 160, 110);
    } else line(number === undefined && !buttons.length ? middle : middle - 190, 100);
    const size = isLarge ? 380 : 240;
    const text = String(qLabel.text);
    qLabel.set({
      x: PAD,
      y: isLarge ? 0 : 110,
      width: width - 2 * PAD,
      height,
      fontSize: Math.min(size, ((width - 2 * PAD) / Math.max(1, text.length)) * 1.6),
      color: color.ink,
    });
    kbBox.set({ x: width - right, y: (height - 3 * KEYS.pitch - KEYS.size) / 2 - 4 });
    const gap = 28;
    const heights = buttons.map((tile) => (tile.look === 'gold' ? 150 : 124));
    let y = middle - (heights.reduce((sum, high) => sum + high, 0) + gap * (buttons.length - 1)) / 2;
    // The buttons are below the answer, because the keypad takes the right side.
    if (isAsking) y = middle + 150;
    buttons.forEach((tile, i) => {
      const wide = mark ? KEYS_WIDTH : Math.min(room, KEYS_WIDTH);
      const x = mark ? width - right : PAD + (room - wide) / 2;
      tile.set({ x, y, width: wide, height: heights[i]! });
      y += heights[i]! + gap;
    });
    evenTiles(buttons);
  }
}

/** The parts that are currently visible. */
interface Shown {
  prompt?: Words;
  number?: string;
  isLarge?: boolean;
  hasEar?: boolean;
  isAsking?: boolean;
  mark?: 'right' | 'wrong';
  buttons?: readonly Tile[];
}
