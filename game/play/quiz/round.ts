import { Box, clock, pick, randomInt, timers, type Picture, type Sound } from '../../../engine';
import { TIME_IS_UP } from '../../../protocol/marking';
import type { OtherParts } from '../../../protocol/messages';
import type { Question, Reply } from '../../../protocol/records';
import { GApi } from '../../kit/GApi';
import { keepPaper } from '../../kit/paper';
import { $_configs, $_GET, $_params, $_qparams, FONT_TYPE } from '../../kit/records';
import { rounds } from '../../kit/rest';
import { keepBest, resultOrigin, timeIn, type BestTime } from '../../kit/results';
import { SApi } from '../../kit/SApi';
import { SoundManager } from '../../kit/SoundManager';
import { dropIn, EndGround, ResultCard, RoundButton, showEnd, timeFacts, type RoundRules } from '../../ui';
import { CalcGameView } from '../numbered/sums';
import { byStory } from '../numbered/timing';
import { mended, paperSeed, readBegun, readPaper, readReplies, withAttempt, type QuizQuestion } from './paper';
import type { QuizScene } from './scene';

/** Milliseconds before the pupil gets buttons, if the shell hasn't opened its result page by then. */
const PATIENCE = 4000;
/** Distance from the edge to the arrows of a preview. */
const ARROW = 40;
const PRAISE = ['speech/praise-1', 'speech/praise-2', 'speech/praise-3'] as const;
const COMFORT = ['speech/comfort-1', 'speech/comfort-2'] as const;

/** A short story that covers the screen until it has ended. */
export abstract class Tale extends Box {
  abstract tell(done: () => void): void;
}

export interface QuizGame {
  scene: () => QuizScene;
  ground: Picture;
  front?: Picture;
  preload?: readonly string[];
  music: Sound;
  /** Number of hearts. Each mistake costs one, but the game goes on without hearts, too. */
  hearts?: number;
  /** Whether questions are written as columns, if the paper doesn't say it. */
  isColumn?: boolean;
  /** Whether leaving the game leads to the classroom's games. */
  isFromClass?: boolean;
  /** Creates a story that is told before the first question. */
  tale?: () => Tale;
  /** Returns the milliseconds for the answer to a question. */
  limit?: (question: Question) => number;
}

/** Returns the address of the page that sets up the classroom's games. That page reads "|" as "=". */
function classroom(): string {
  const settings = JSON.stringify($_qparams)
    .replaceAll('=', '|')
    .replace(/[%&#+]/g, encodeURIComponent);
  return `${$_configs.url}/ketang/game/custom/index.html?qparams=${settings}&r=${randomInt(0, 99)}`;
}

/** Plays a paper's questions in a scene. The replies go back to the shell, which saves the paper. */
export class QuizRound extends CalcGameView {
  declare protected readonly story: QuizScene;
  protected override readonly longestLine = 20;
  /** The paper itself is the result, so nothing else is stored. */
  protected override readonly keepsAnswers = false;
  /** The scene decides how long each answer takes. */
  protected override readonly timing = byStory;
  private readonly isPreview = $_GET.mode === 'preview';
  private readonly isExam = $_GET.mode === 'exam';
  private replies: Reply[] = [];
  /** Replies from before the paper was interrupted. */
  private earlier: readonly Reply[] = [];
  private earlierTime = 0;
  /** The parts of the paper that other pages play. */
  private others?: OtherParts;
  private answeredAt = 0;
  /** Resolves when the paper has been handed back. Set after the last answer. */
  private handedBack?: Promise<unknown>;
  /** Index of the visible question. */
  private at = 0;
  private readonly arrows = [-1, 1].map((way) =>
    new RoundButton({ name: way < 0 ? 'previous' : 'following', icon: way < 0 ? 'back' : 'next', centerY: -60 }).on(
      'click',
      this,
      () => this.turn(way),
    ),
  ) as [RoundButton, RoundButton];

  constructor(private readonly game: QuizGame) {
    super({ story: game.scene, ground: game.ground, front: game.front, onLeave: () => {} }, {}, false);
    const [previous, following] = this.arrows;
    this.story.seed = paperSeed();
    previous.visible = false;
    following.set({ right: ARROW, visible: false });
    this.add(previous, following);
  }

  /** Ends a preview. A paper is left by the shell, which asks first. */
  override onBack(): boolean {
    if (this.isPreview) void GApi.post('previewFinish');
    return this.isPreview;
  }
  protected override giveUp(): boolean {
    return this.onBack();
  }

  protected override async load(): Promise<QuizQuestion[]> {
    this.handedBack = undefined;
    if (!this.replies.length && !this.isPreview) {
      if (this.isExam) ({ replies: this.earlier, usetime: this.earlierTime, others: this.others } = readBegun());
      this.replies = [...this.earlier, ...readReplies().slice(this.earlier.length)];
    }
    const { questions, isHorizontal = !this.game.isColumn } = readPaper(this.isPreview);
    this.isColumn = !isHorizontal;
    const { reqFrom, sameNumber } = $_qparams as { reqFrom?: string; sameNumber?: string };
    const { options } = await SApi.gen_options({
      list: JSON.stringify(questions.map(({ a }) => ({ a, o: 4 }))),
      option: 4,
      reqFrom,
      ...(sameNumber === 'T' && { isSame: 'T' }),
    });
    return questions.map((question, i) => ({ ...question, list: mended(options[i], question.a) }));
  }

  protected override get rules(): RoundRules {
    return { hearts: this.game.hearts, goesOn: true };
  }

  protected override begin(questions: QuizQuestion[]): void {
    const { tale } = this.game;
    // An interrupted paper continues without the story.
    if (!tale || this.earlier.length) return this.start(questions);
    const told = tale();
    this.add(told);
    told.tell(() => {
      told.destroy();
      this.start(questions);
    });
  }

  /** Milliseconds of work. Neither loading the questions nor the story counts. */
  private get usetime(): number {
    return this.earlierTime + this.round.clock.used;
  }

  private start(questions: QuizQuestion[]): void {
    this.answeredAt = clock.now();
    this.waited = 0;
    SoundManager.playMusic(this.game.music, { volume: this.volume });
    super.begin(questions);
  }

  protected override choices(question: Question): readonly string[] {
    return (question as QuizQuestion).list;
  }

  protected override next(): void {
    const { game, isPreview, round, questions, arrows } = this;
    for (const { r, u } of this.earlier) {
      round.answer(r === 'T');
      this.story.recall(r === 'T', u === TIME_IS_UP);
    }
    this.earlier = [];
    if (round.isOver) return void this.over();
    super.next();
    const at = (this.at = this.bar.at = round.marks.length);
    const { before = [], after = 0 } = this.others ?? {};
    this.bar.others = { before: before.length, after };
    this.bar.update();
    arrows[0].set({ visible: isPreview, disabled: !at });
    arrows[1].set({ visible: isPreview, disabled: at === questions.length - 1 });
    if (!game.limit) return;
    if (isPreview) return void this.options.forEach((option) => (option.mouseEnabled = false));
    const ms = game.limit(this.question);
    this.story.timed(ms);
    timers.once(ms, this, this.timeIsUp);
  }

  /** Passes the time to the app, because the phone may close it before the next answer. */
  override onPause(): void {
    if (this.isExam && this.questions.length && !this.handedBack) void GApi.post('keepTime', this.usetime);
  }

  /** No hints, because this is homework. */
  protected override hint(): void {}

  private timeIsUp(): void {
    for (const option of this.options) option.set({ mouseEnabled: false, state: 'faded' });
    this.take(TIME_IS_UP, this.bar, -1);
  }

  protected override keep(_question: Question, u: string, isRight: boolean): void {
    timers.clear(this, this.timeIsUp);
    SoundManager.playSound(`${pick<string>(isRight ? PRAISE : COMFORT)}-${FONT_TYPE}`);
    if (this.isPreview) return;
    const now = clock.now();
    const i = this.round.marks.length;
    const m = Math.round(now - this.answeredAt);
    this.replies[i] = withAttempt(this.replies[i], { r: isRight ? 'T' : 'F', u, m });
    this.answeredAt = now;
    if (i + 1 === this.questions.length) this.handedBack = this.handBack();
    else if (this.isExam) void keepPaper(this.replies.slice(0, i + 1), this.usetime);
  }

  /** A preview stays at its last question, so that one isn't counted. */
  protected override count(isRight: boolean): void {
    if (!this.isPreview || this.round.marks.length < this.questions.length - 1) super.count(isRight);
  }

  protected override lay(): void {
    super.lay();
    // Places the arrow beside a column, not on it.
    this.arrows[0].left = this.column + ARROW;
    const { scaleX } = this.story.parent!;
    this.story.settle(this.options.map((one) => ({ ...this.inScene(one), width: one.width / scaleX })));
  }

  /** Shows another question of a preview. */
  private turn(way: number): void {
    const { round, questions, story } = this;
    // Two fingers may tap the same arrow.
    if (!questions[this.at + way]) return;
    timers.clear(this);
    this.stopSounds();
    round.marks.splice(0, Infinity, ...questions.slice(0, this.at + way).map(() => true));
    this.bar.update();
    story.open(questions.length);
    this.next();
  }

  protected override close(_isWon: boolean, ...end: [p: number, wait: number]): void {
    if (!this.isPreview) super.close(this.isGood, ...end);
  }

  /** Without a right answer nobody cheers. */
  private get isGood(): boolean {
    return this.round.right > 0;
  }

  protected override finish(): { best?: BestTime } {
    return {};
  }

  protected override async over(): Promise<void> {
    SoundManager.stopAllSound();
    const { isGood, round, questions, others: { before = [], after = 0 } = {} } = this;
    // Another page continues the paper.
    if (after) return this.tellEnd();
    const { mode, levelId } = $_params;
    const usetime = Math.round(this.usetime);
    const best = timeIn(keepBest({ ...resultOrigin(), mode, levelId, isSuccess: isGood ? 'T' : 'F', usetime }));
    const card = new ResultCard({
      title: '全部做完啦！',
      mascot: isGood ? 'cheer' : 'think',
      facts: [
        {
          name: 'right',
          icon: 'common/mark-right',
          caption: '做对:',
          value: `${before.filter(Boolean).length + round.right} / ${before.length + questions.length}`,
        },
        ...timeFacts({ time: usetime, best }),
      ],
      buttons: [],
    });
    const ground = new EndGround(isGood ? 'bg/sums-won' : 'bg/round-lost');
    card.set({ width: 900, height: 560, centerX: 0, centerY: 60 });
    this.add(ground, card);
    ground.fadeIn(200);
    if (isGood) SoundManager.playSound('common/win');
    dropIn(card, 'centerY');
    card.celebrate();
    timers.once(PATIENCE, this, async () => {
      for (const part of [ground, card]) part.destroy();
      const choice = await showEnd({ isWon: isGood, time: usetime, best });
      if (choice !== 'leave') {
        this.earlierTime = 0;
        return this.play();
      }
      if (!this.game.isFromClass) return GApi.leave();
      rounds.close();
      location.assign(classroom());
    });
    await this.tellEnd();
  }

  private async tellEnd(): Promise<void> {
    await (this.handedBack ?? this.handBack());
    await GApi.post('goFinish');
  }

  /**
   * Passes the replies, the questions and the time to the app. The app can then hand in the paper while the scene is
   * still playing.
   */
  private handBack(): Promise<unknown> {
    const { replies, questions, isExam } = this;
    return Promise.all(
      isExam
        ? [GApi.post('setPeloraQuestions', questions), keepPaper(replies, this.usetime)]
        : [GApi.post('setReplies', replies), GApi.post('setQuestions', questions)],
    );
  }
}
