import {
  clock,
  keepAwake,
  measureText,
  stage,
  timers,
  View,
  type Box,
  type Button,
  type Image,
  Label,
} from '../../engine';
import { tokens } from '../../art/tokens';
import {
  isFleeting,
  isTimed,
  kindName,
  shortKindName,
  spansOf,
  timeLimitOf,
  withDetail,
  type SlotKind,
} from '../../protocol/kinds';
import type { Begun, OtherParts, ToastRequest, TypedCells } from '../../protocol/messages';
import type { QuestionTemplate, Reply } from '../../protocol/records';
import { quicklyAdaptfontSize, replaceTextAll, t } from '../kit/fit';
import { GApi } from '../kit/GApi';
import { keepPaper } from '../kit/paper';
import { rounds } from '../kit/rest';
import { whenStill } from '../kit/still-hands';
import { waitFor, waitForArt } from '../kit/waiting';
import { templates } from '../play/question-kinds';
import { QuestionAudios } from '../play/question-kinds/audio';
import type { PaperQuestion, TemplateController } from '../play/question-kinds/controller';
import { SlotLimits } from '../play/question-kinds/limits';
import { examProfile } from '../play/question-kinds/profile';
import { templateIn } from '../play/question-kinds/registry';
import { normalize } from '../play/question-kinds/normalize';
import type { TemplateView } from '../play/question-kinds/template';
import { narrowScale, Trail, type Step } from '../ui';
import { AiTest } from './ai-test';
import { Notice } from './notice';
import { sizeOf, slotsOf, type Paper } from './paper';
import { examUI, TITLE_X } from './screen';

const { night } = tokens;
/** Number of last seconds in which the clock is red. */
const HURRY = 10;
const TICK = 250;
/** Milliseconds to wait for a question that adapts to the pupil. After that the spare one is asked. */
const PATIENCE = 3000;
/** The place of the next question stays empty for this many milliseconds before it says why. */
const UNSEEN = 300;
/** Free pixels at the sides of the screen. */
const EDGE = 64;
/** If the clock would leave the title less width than this, it moves to the corner of the screen. */
const LEAST_TITLE = 300;
/** Font size of the title, and the smallest one at which it stays on one line. */
const TITLE = { size: 52, line: 38 };
/** Width of the clock's pill without its text. */
const CLOCK_EDGES = 134;

/** Plays a paper. It presents the slots one after another, marks the answers and hands them back. */
export class Exam extends View implements TemplateController {
  static override uiView = examUI;

  declare modeNameNode: Label;
  declare clockNode: Image;
  declare clockIcon: Image;
  declare timeNode: Label;
  declare loadingTip01: Label;
  declare endNode: Box;
  declare endMascot: Image;
  declare endText: Label;
  declare btnRepeat: Button;

  readonly profile = examProfile;
  readonly beadColor = 'gold';
  readonly canDoAgain = true;
  readonly questions: PaperQuestion[];
  readonly templateSettings: readonly QuestionTemplate[];
  readonly spans: readonly number[];
  readonly qparams: Readonly<Record<string, unknown>>;
  /** For each slot: its name, the detail, and a shorter name for the title. */
  readonly templateInfos: readonly (readonly [name: string, detail: string, short: string])[];
  readonly replies: (Reply | undefined)[] = [];

  current = 0;
  /** When the paper began. With a time limit, when its time will be over. */
  startTime = 0;

  private readonly views = new Map<string, TemplateView>();
  private readonly audios: QuestionAudios;
  readonly guide = new Trail(0.6);
  private readonly notice = new Notice();
  private readonly timeLimit: number;
  /** Whether the paper has a time limit. Its clock then only stops for delays that aren't the pupil's fault. */
  private readonly isTimed: boolean;
  /** Milliseconds by which the paper's time is ahead of the page's. */
  private ahead = 0;
  private heldSince?: number;
  private awaySince?: number;
  /** Contents of a table that was being filled when the app was closed. */
  private cells?: TypedCells;
  private readonly spoilt: readonly number[];
  /** The parts of the paper that other pages play. */
  private readonly others: OtherParts;
  /** Template of the current slot. */
  private template?: TemplateView;
  private readonly limits = new SlotLimits(
    () => this.template,
    () => this.now,
  );
  private questionStart = 0;
  private isAnswered = false;
  private isFinished = false;
  /** Resolves when the paper has been handed back. Set after the last answer. */
  private handedBack?: Promise<unknown>;
  readonly aiTest?: AiTest;
  /** Loads the next question of an adaptive test, while the mark of the last answer is shown. */
  private nextQuestion?: Promise<void>;
  private loadTips?: Label;

  constructor(
    paper: Paper,
    readonly chapterName = paper.setting.name ?? '',
  ) {
    super();
    const { setting } = paper;
    const slots = slotsOf(paper);
    this.questions = slots.questions;
    this.templateSettings = slots.templates;
    this.spoilt = slots.spoilt;
    this.others = setting.others ?? { before: [], after: 0 };
    this.spans = spansOf(
      slots.templates.map(({ group }) => group),
      slots.templates.map(({ isFirst }) => isFirst),
    );
    this.aiTest = AiTest.of(setting);
    this.qparams = { ...setting.qparams };
    this.timeLimit = setting.timeLimit || timeLimitOf(this.templateSettings);
    this.isTimed = this.timeLimit > 0 || isTimed(this.templateSettings);
    this.templateInfos = this.templateSettings.map(({ group }, slot) => [
      t(kindName(group)),
      // Adaptive tests replace these questions, so their size says nothing.
      this.aiTest ? '' : sizeOf(this.questions[slot]!),
      t(shortKindName(group)),
    ]);
    this.audios = new QuestionAudios(this.questions, this.templateSettings, !!this.aiTest);
    replaceTextAll(this);
    this.add(this.guide.set({ name: 'steps' }), this.notice);
    stage.on('resize', this, this.layout);
  }

  /** Starts with the first slot, or where the paper was interrupted. */
  start(begun?: Begun): void {
    const { replies, usetime, time, cells }: Begun = begun ?? { replies: [], usetime: 0 };
    rounds.begin(this, this.isTimed);
    this.cells = cells;
    replies.forEach((reply, i) => {
      this.replies[i] = reply ?? undefined;
      if (reply) this.aiTest?.answered(reply.r === 'T', this.questions[i]!, i);
    });
    this.layout();
    // The time of a test has gone on while the app was closed.
    const away = this.timeLimit && time ? Math.max(0, clock.wall() - time) : 0;
    this.startTime = this.now + this.timeLimit - usetime - away;
    timers.loop(TICK, this, () => this.clockTimer());
    const next = replies.length;
    if (next && this.aiTest) this.keepAnswers(next);
    // A test that was interrupted already has its next question.
    if (this.aiTest && !begun)
      this.playWhenCome(
        next,
        waitFor(this.follow(next), () => false),
      );
    else this.play(next);
    this.clockTimer(true);
  }

  /** Current time of the paper, in milliseconds. */
  private get now(): number {
    return (this.heldSince ?? clock.now()) + this.ahead;
  }

  holdTime(isHeld: boolean): void {
    if (isHeld === (this.heldSince !== undefined)) return;
    if (this.heldSince !== undefined) this.ahead -= clock.now() - this.heldSince;
    this.heldSince = isHeld ? clock.now() : undefined;
  }

  /** Milliseconds that the paper has taken so far. */
  private get usetime(): number {
    const used = this.now - this.startTime + this.timeLimit;
    return Math.round(this.timeLimit ? Math.min(used, this.timeLimit) : used);
  }

  // ---- the slots

  private play(slot: number): void {
    this.template?.stop();
    this.template = undefined;
    this.hideTips();
    this.onendTimer();
    this.holdTime(false);
    this.audios.release(this.current);
    const next = this.nextSlot(slot);
    if (next < 0) return this.finish();
    if (!this.needsNotice(next)) return this.ask(next);
    this.holdTime(true);
    void this.audios.prepare(next);
    this.notice.show(this.templateSettings[next]!.group, () => {
      this.holdTime(false);
      this.ask(next);
    });
  }

  /** Returns the first slot from here on that asks something, or -1. */
  private nextSlot(from: number): number {
    return this.questions.findIndex(({ a }, slot) => slot >= from && a);
  }

  /** Whether the question before was of another kind, and the pupil must be ready for this one. */
  private needsNotice(slot: number): boolean {
    const setting = this.templateSettings[slot]!;
    const before = this.templateSettings.findLast((_, i) => i < slot && this.questions[i]!.a);
    return !!before && before.group !== setting.group && isFleeting(setting);
  }

  get announcesNext(): boolean {
    const next = this.nextSlot(this.current + this.spans[this.current]!);
    return next >= 0 && !this.needsNotice(next);
  }

  private ask(slot: number): void {
    const setting = this.templateSettings[slot]!;
    this.current = slot;
    this.isAnswered = false;
    this.questionStart = this.now;
    const isFirst = !this.views.has(setting.group);
    this.template = this.viewOf(setting.group);
    this.placeTop();
    this.showProgress();
    this.template.start(setting, slot);
    // Waits for the pictures, so that no key is missing and a slow connection costs no time.
    if (isFirst) waitForArt(() => false);
    if (!this.aiTest) void this.audios.prepareFrom(slot + this.spans[slot]!);
  }

  private viewOf(group: SlotKind): TemplateView {
    let view = this.views.get(group);
    if (!view) {
      view = new (templateIn(templates, group))();
      this.views.set(group, view);
      this.add(view);
      view.init(this);
    }
    return view;
  }

  confirm(val: string, template: TemplateView): Reply {
    const m = Math.round(this.now - this.questionStart);
    const marks = template.mark(val);
    const reply: Reply = { u: val, r: marks.every(({ right }) => right) ? 'T' : 'F', m };
    if (template !== this.template || this.isFinished || this.isAnswered) return reply;
    this.isAnswered = true;
    marks.forEach(({ u, right }, i) => (this.replies[this.current + i] = { u, r: right ? 'T' : 'F', m }));
    this.showProgress();
    if (this.aiTest) {
      this.aiTest.answered(reply.r === 'T', this.questions[this.current]!, this.current);
      this.nextQuestion = this.follow(this.current + 1);
    }
    const next = this.current + marks.length;
    if (this.nextSlot(next) >= 0) this.keepAnswers(next);
    else {
      // The mark is still shown, but that time doesn't count.
      this.holdTime(true);
      this.handedBack = this.handBack();
    }
    return reply;
  }

  confirmDone(template: TemplateView): void {
    if (template !== this.template || this.isFinished || !this.isAnswered) return;
    const next = this.current + this.spans[this.current]!;
    if (this.nextQuestion) this.playWhenCome(next, this.nextQuestion);
    else this.play(next);
  }

  private playWhenCome(slot: number, question: Promise<void>): void {
    this.holdTime(true);
    timers.once(UNSEEN, this, this.showLoading);
    void question.then(() => {
      timers.clear(this, this.showLoading);
      this.loadingTip01.visible = false;
      if (!this.isFinished) this.play(slot);
    });
  }

  private showLoading(): void {
    this.template?.hideNext();
    this.loadingTip01.set({ x: EDGE, width: this.leftWidth - EDGE, visible: true });
  }

  /**
   * Replaces the question of a slot with one of the current difficulty. If that doesn't arrive in time, the slot keeps
   * its own.
   */
  private async follow(slot: number): Promise<void> {
    const setting = this.templateSettings[slot];
    if (!setting) return;
    // This timer also runs while the loading sign is shown.
    const patience = {};
    const sleep = keepAwake(patience);
    const late = new Promise<undefined>((resolve) => timers.once(PATIENCE, patience, resolve, undefined));
    const question = await Promise.race([this.aiTest!.ask(setting, slot), late]);
    timers.clear(patience);
    sleep();
    if (!question || this.isFinished) return;
    this.questions[slot] = normalize(question);
    void this.audios.prepare(slot);
    // An interrupted test continues with the questions that were asked.
    void GApi.post('setPeloraQuestions', [...this.questions]);
    void GApi.post('keepTime', this.usetime);
  }

  keepCells(cells: TypedCells): void {
    if (this.isAnswered) return;
    void GApi.post('keepCells', cells);
    void GApi.post('keepTime', this.usetime);
  }

  /** Returns the stored cells only once, because they belong to the table that was on the screen. */
  keptCells(): TypedCells | undefined {
    const { cells } = this;
    this.cells = undefined;
    return cells;
  }

  /** Called when the question is presented again. Its time goes on. */
  doAgain(): void {
    this.hideTips();
  }

  /** Ends the paper, after its last answer or when its time is over. */
  finish(isLate = false): void {
    if (this.isFinished) return;
    this.isFinished = true;
    rounds.end(this);
    timers.clear(this);
    this.onendTimer();
    this.template?.stop();
    this.template = undefined;
    this.notice.destroy();
    this.hideTips();
    this.clockNode.visible = this.modeNameNode.visible = this.guide.visible = false;
    // Without a right answer nobody cheers.
    this.endMascot.skin = this.replies.some((reply) => reply?.r === 'T')
      ? 'common/mascot-cheer'
      : 'common/mascot-think';
    const isTimeUp = this.timeLimit > 0 && this.usetime >= this.timeLimit;
    // Otherwise the next page opens immediately.
    const isLast = isTimeUp || !this.others.after;
    this.endNode.visible = isLast;
    this.btnRepeat.visible = GApi.alone;
    // When the time is up, the app itself waits before it shows the result.
    void this.end(isLate, isLast && !isTimeUp);
  }

  /** Passes the answers before this slot to the app, which stores them. */
  private keepAnswers(next: number): void {
    this.aiTest?.keepScore(this.questions.length - next);
    void keepPaper(this.handedReplies(next), this.usetime);
  }

  /** Returns the replies, with null for slots that ask nothing or weren't reached. The app knows how to count them. */
  private handedReplies(length: number): (Reply | null)[] {
    return Array.from({ length }, (_, i) => this.replies[i] ?? null);
  }

  /**
   * Passes the replies, the questions and the time to the app. The app can then hand in the paper while the page is
   * still showing something.
   */
  private handBack(): Promise<unknown> {
    const replies = this.handedReplies(this.questions.length);
    return Promise.all([
      this.aiTest?.saveAiTest(replies, this.questions),
      GApi.post('setPeloraQuestions', [...this.questions]),
      keepPaper(replies, this.usetime),
    ]);
  }

  private async end(isLate: boolean, waitsForHands: boolean): Promise<void> {
    if (this.spoilt.length) {
      const numbers = this.spoilt.map((slot) => slot + 1).join(', ');
      this.say('第【-x1-】题出不来，已跳过，不算错', numbers);
    }
    if (GApi.alone) {
      const right = this.replies.filter((reply) => reply?.r === 'T').length;
      this.endText.text = `${right} / ${this.questions.length}`;
      this.btnRepeat.on('click', this, () => location.reload());
      return;
    }
    await (this.handedBack ?? this.handBack());
    if (waitsForHands) await new Promise<void>((resolve) => whenStill(this, resolve));
    void GApi.post('goFinish', isLate);
  }

  private say(text: string, ...values: string[]): void {
    const message = t(text, { customize: values });
    void GApi.post('message', JSON.stringify({ type: 'warning', message, duration: 5000 } satisfies ToastRequest));
  }

  // ---- pauses: the app is in the background, or a dialog covers the page

  override onPause(): void {
    this.awaySince ??= clock.wall();
    if (!this.isFinished) void GApi.post('keepTime', this.usetime);
    this.template?.pause();
  }

  /**
   * Continues with the question. In a test the time away counts, so that nobody can stop the clock by leaving the app.
   */
  override onResume(): void {
    const away = clock.wall() - (this.awaySince ?? clock.wall());
    this.awaySince = undefined;
    // If only questions have a time limit, no more than the current limit is lost. The phone's date may have been
    // changed meanwhile.
    const most = this.timeLimit ? Infinity : this.limits.left;
    if (this.isTimed && this.heldSince === undefined && !this.isAnswered)
      this.ahead += Math.max(0, Math.min(away, most));
    this.template?.resume();
    this.limits.check();
    if (!this.isFinished) this.clockTimer(true);
  }

  // ---- clock, title, progress

  /**
   * Shows the time, which counts down if the paper has a time limit. `isBack` is true if the pupil has just returned to
   * the paper.
   */
  clockTimer(isBack = false): void {
    const kind = this.timeLimit ? 'timeLimit' : undefined;
    const ms = kind ? this.startTime - this.now : this.now - this.startTime;
    // Counted up like the result, which leaves out the begun second.
    const seconds = Math.max(0, kind ? Math.round(ms / 1000) : Math.floor(ms / 1000));
    const { timeNode, clockNode } = this;
    const isHurry = !!kind && seconds <= HURRY;
    timeNode.text = this.timeText(seconds);
    timeNode.color = isHurry ? tokens.color.white : night.text;
    this.clockIcon.skin = isHurry ? 'common/clock-hurry' : 'common/clock';
    clockNode.skin = isHurry ? 'common/pill-night-hurry' : 'common/pill-night';
    clockNode.width = CLOCK_EDGES + timeNode.textWidth;
    if (!kind || ms > 0) return;
    if (!isBack) this.endText.text = t('时间到！');
    this.template?.handIn();
    this.finish(isBack);
  }

  private timeText(seconds: number): string {
    const text = t('【-x1-】 秒', { customize: [seconds] });
    return this.timeLimit ? t('【-x1-】：【-x2-】', { customize: [t('倒计时'), text] }) : text;
  }

  updateTemplateInfo(index = this.current): void {
    const [template, detail, short] = this.templateInfos[index]!;
    const { modeNameNode: node, chapterName, templateSettings } = this;
    // If all questions are of one kind, the paper's own name is enough, which is simpler.
    const isOnly = !!chapterName && templateSettings.every(({ group }) => group === templateSettings[0]!.group);
    const name = isOnly ? chapterName : template;
    const kind = detail ? withDetail(name, detail) : name;
    // If there is little room, the title takes two lines. If it is still too long, parts of it are left out.
    const ways: [text: string, most: number, least: number][] = [
      [kind, TITLE.size, TITLE.line],
      ...(detail ? [[`${name}\n(${detail})`, TITLE.line, tokens.type.minimum] as [string, number, number]] : []),
      [name, TITLE.size, TITLE.line],
      [short, TITLE.size, 0],
    ];
    // If a part has the same name as its kind, the name is shown only once.
    if (chapterName && chapterName !== name)
      ways.unshift(
        [`${chapterName}_${kind}`, TITLE.size, TITLE.line],
        [`${chapterName}\n${kind}`, TITLE.line, tokens.type.minimum],
      );
    for (const [text, most, least] of ways) {
      const { width } = measureText(text, { font: node.font, fontSize: most });
      const fontSize = Math.min(most, (node.width * most) / width);
      if (fontSize >= least) return void node.set({ text, fontSize });
    }
  }

  /** Places the clock at the right end of the question's area. The title gets the rest. */
  private placeTop(): void {
    const { font, fontSize } = this.timeNode;
    const clockWidth = CLOCK_EDGES + measureText(this.timeText(888), { font, fontSize }).width;
    const titleIn = (width: number) => width - clockWidth - TITLE_X - 24;
    const whole = stage.width - EDGE;
    const beside = EDGE + this.leftWidth;
    const end = this.template?.keyboardNode && titleIn(beside) >= LEAST_TITLE ? beside : whole;
    this.clockNode.right = stage.width - end;
    this.modeNameNode.width = titleIn(end);
    if (this.template) this.updateTemplateInfo();
  }

  private showProgress(): void {
    const { before, after } = this.others;
    const own = this.spans.flatMap((span, slot): Step[] => {
      const replies = this.replies.slice(slot, slot + span);
      if (!span) return [];
      if (replies[0]) return [replies.every((reply) => reply?.r === 'T') ? 'right' : 'wrong'];
      return [slot === this.current ? 'now' : 'open'];
    });
    const steps: Step[] = [
      ...before.map((isRight) => (isRight ? 'right' : 'wrong')),
      ...own,
      ...Array.from({ length: after }, () => 'open' as const),
    ];
    const marks = this.templateSettings.every(({ answerMode }) => answerMode !== 'last');
    this.guide.show(steps, EDGE + this.leftWidth, marks);
  }

  /** Width that a keypad leaves free. */
  private get leftWidth(): number {
    return stage.width - EDGE - 820 * narrowScale() - (stage.width > 2100 ? 40 : 0);
  }

  private layout(): void {
    this.guide.y = 968;
    this.placeTop();
    this.showProgress();
    for (const view of this.views.values()) view.resize();
  }

  // ---- other methods that templates call

  findAudios(index: number) {
    return this.audios.sets[index]!;
  }

  prepareAudios(index: number): Promise<void> {
    return this.audios.prepare(index);
  }

  replaceAudioUrl(first: number): void {
    this.audios.replaceAudioUrl(first);
  }

  onstartTimer(readTimes: number, writeTimes: number): void {
    this.limits.start(readTimes, writeTimes);
  }

  onendTimer(): void {
    this.limits.end();
  }

  showTips(text: string): void {
    this.hideTips();
    const tips = new Label();
    tips.set({ name: 'loadTips', text, fontSize: 36, color: night.text, align: 'center' });
    // Places the text above the keypad, or above the question if there is none, because the mascot walks below it.
    const from = this.template?.keyboardNode?.visible ? EDGE + this.leftWidth : 0;
    tips.set({ x: from, y: 124, width: stage.width - from });
    quicklyAdaptfontSize(tips);
    this.loadTips = tips;
    this.add(tips);
  }

  hideTips(): void {
    this.loadTips?.destroy();
    this.loadTips = undefined;
  }
}
