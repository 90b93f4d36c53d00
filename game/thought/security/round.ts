import {
  animate,
  Animation,
  Box,
  Drawing,
  finishTweens,
  Image,
  repeat,
  timers,
  to,
  tween,
  wait,
  type Node,
} from '../../../engine';
import { tokens } from '../../../art/tokens';
import { FONT_TYPE } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { findLangAudio, initLangAudio } from '../../kit/speech';
import { RoundView, type Room } from '../../play/thinking/round';
import { Speaker } from '../../play/thinking/speaker';
import { isCalm, Option, popIn, Text, Tile, type EndChoice } from '../../ui';
import { PLACE, SignPlace } from './place';
import { LEVELS, Question } from './rules';
import { Way } from './way';

const FIELD = { width: PLACE.width, height: 900 };
const STRIP = { y: 524, height: 112 };
const ANSWERS = { y: 656, gap: 18 };
/** Milliseconds after the sound of a wrong answer, so that the pupil can see its mark. */
const REST = 500;
/** Milliseconds for the sound and the mark of a right answer, before the sign is explained. */
const PRAISE = 1300;

/** One sign: a question about it, and its explanation after the right answer. */
export class SignRound extends RoundView {
  readonly question = new Question(this.level);
  private readonly field = new Box();
  private readonly place_ = new SignPlace(this.level, this.question.sign);
  private readonly strip = new Drawing();
  private readonly words = new Text();
  private readonly speaker = new Speaker(() => this.phrases);
  private readonly way = new Way(this.level, (level) => this.start.records.isWon({ ...this.start.choice, level }));
  private options = new Map<number, Option>();
  /** Original heights of the answers. */
  private readonly homes = new Map<Node, number>();
  /** Whether an answer is being shown, during which taps are ignored. */
  private isLocked = false;

  protected rules() {
    return {};
  }

  protected override get readAloud() {
    return this.phrases.flatMap(({ sound }) => sound ?? []);
  }

  protected counts() {
    return {};
  }

  protected override params() {
    const { records } = this.start;
    const passed = records.all().filter((choice) => records.isWon(choice));
    return { totalUsetime: Math.round(this.round.clock.used), passLevelId: passed.at(-1)?.level ?? 0 };
  }

  protected override topBar() {
    return { ...super.topBar(), middle: this.way };
  }

  protected override hint() {
    return [this.options.get(0)!];
  }

  override lastLook(): number {
    return PRAISE;
  }

  protected begin(): void {
    const { field, place_, strip, words, speaker, question } = this;
    const { white, paperEdge } = tokens.color;
    strip.rect(0, 8, FIELD.width, STRIP.height, { fill: paperEdge, radius: 44 });
    strip.rect(0, 0, FIELD.width, STRIP.height, { fill: white, radius: 44 });
    strip.set({ y: STRIP.y, mouseEnabled: false });
    speaker.set({ x: 12, y: STRIP.y + 2 });
    words.set({
      name: 'question',
      words: question.sign.ask,
      font: 'title',
      size: 60,
      align: 'center',
      valign: 'middle',
    });
    words.set({ x: 150, y: STRIP.y, width: FIELD.width - 300, height: STRIP.height, mouseEnabled: false });
    this.options = new Map(question.answers.map((answer, i) => [answer, this.option(answer, i)]));
    field.set({ ...FIELD, mouseThrough: true });
    field.add(place_, strip, words, speaker, ...this.options.values());
    this.add(field);
    place_.arrive();
    const { name, ask, answers, tell } = question.sign;
    const phrases = [name, tell, ask, ...answers].map((text) => ({ key: text, text }));
    void initLangAudio(phrases, () => {
      if (!this.destroyed && !this.isLocked) speaker.say();
    });
  }

  protected layout({ x, y, width, height }: Room): void {
    const scale = Math.min(1, width / FIELD.width, height / FIELD.height);
    this.field.set({ scale, x: x + (width - FIELD.width * scale) / 2, y: y + (height - FIELD.height * scale) / 2 });
  }

  /** Places two or three answers side by side, and four in two rows. */
  private option(answer: number, i: number): Option {
    const { sign, answers } = this.question;
    const columns = answers.length === 3 ? 3 : 2;
    const { y, gap } = ANSWERS;
    const width = (FIELD.width - (columns - 1) * gap) / columns;
    const [height, size] = answers.length > 3 ? [116, 54] : [210, 64];
    const option = new Option({ name: `answer${answer}`, words: sign.answers[answer]!, size, width, height });
    option.set({ x: (i % columns) * (width + gap), y: y + Math.floor(i / columns) * (height + 10) });
    this.homes.set(option, option.y);
    return option.on('click', this, this.choose, answer);
  }

  /**
   * Returns the sound of one of the sign's texts. `part`: 0 is the name, 1 the explanation, 2 the question, and from 3
   * on the answers.
   */
  private phrase(part: number, text: string) {
    return FONT_TYPE === 'CN' ? `security/${this.level}-${part}-CN` : findLangAudio(text)?.url;
  }

  /**
   * The texts to read aloud: the question and the answers, whose tiles rise meanwhile. After the right answer: the
   * sign's name and its explanation.
   */
  private get phrases() {
    const { sign, answers, isSolved } = this.question;
    if (isSolved) return [sign.name, sign.tell].map((text, part) => ({ sound: this.phrase(part, text) }));
    return [
      { sound: this.phrase(2, sign.ask) },
      ...answers.map((answer) => ({
        sound: this.phrase(3 + answer, sign.answers[answer]!),
        begin: () => this.lift(this.options.get(answer)!),
      })),
    ];
  }

  private lift(option: Node): void {
    // Uses the original height, because the tile may still be raised.
    const y = this.homes.get(option)!;
    animate(option, to(option, { y: y - 16 }, 140, 'cubicOut'), wait(500), to(option, { y }, 160, 'cubicOut'));
  }

  private choose(answer: number): void {
    if (this.isLocked || this.round.isOver) return;
    this.isLocked = true;
    this.speaker.hush();
    const option = this.options.get(answer)!;
    const isRight = this.question.answer(answer);
    option.state = isRight ? 'right' : 'wrong';
    if (isRight) {
      SoundManager.playSound('common/right-4');
      this.praise();
      // The round is won from here on, even if the pupil leaves now.
      return this.round.end(true);
    }
    SoundManager.playSound('common/wrong-2', 1, () => {
      if (!this.destroyed) timers.once(REST, this, this.tryAgain, option);
    });
  }

  private tryAgain(option: Option): void {
    option.state = 'open';
    this.isLocked = false;
  }

  /** Celebrates with paper snippets and a seal, and moves the dog to the next sign. */
  private praise(): void {
    const { place_, way } = this;
    this.hop();
    way.go();
    const [seal, snippets] = [new Image(), new Animation()];
    const { x, y } = place_.sign;
    seal.set({
      name: 'seal',
      skin: 'common/mark-right',
      anchorX: 0.5,
      anchorY: 0.5,
      x: x + 150,
      y: y - 120,
      scale: 1.5,
    });
    snippets.set({ source: 'common/snippets', anchorX: 0.5, x, y: -180, mouseEnabled: false });
    place_.add(seal, snippets.once('complete', snippets, snippets.destroy));
    popIn(seal);
    if (isCalm()) snippets.destroy();
    else snippets.play();
  }

  private hop(): void {
    const { dog } = this.place_;
    // Stops the dog's arrival, which may still be running after a quick answer.
    finishTweens(dog);
    const { y } = dog;
    const up = [to(dog, { y: y - 70 }, 150, 'quadOut'), to(dog, { y }, 150, 'cubicIn')] as const;
    animate(dog, ...up, to(dog, { y: y - 40 }, 130, 'quadOut'), to(dog, { y }, 130, 'cubicIn'));
  }

  /** Shows the explanation of the sign. After that the pupil goes on. */
  override conclude(): Promise<EndChoice> {
    const { field, options, words, strip, speaker, place_, question, level } = this;
    const isLast = level === LEVELS;
    for (const option of options.values()) option.destroy();
    const { white, paperEdge } = tokens.color;
    const height = 228;
    strip.clear().rect(0, 8, FIELD.width, height, { fill: paperEdge, radius: 44 });
    strip.rect(0, 0, FIELD.width, height, { fill: white, radius: 44 });
    words.set({ name: 'sign', words: question.sign.name, size: 66, y: STRIP.y + 12, height: 88 });
    const tell = new Text();
    tell.set({ name: 'tell', words: question.sign.tell, flows: true, size: 44, align: 'center', valign: 'middle' });
    tell.set({ x: 140, y: STRIP.y + 100, width: FIELD.width - 280, height: 116, mouseEnabled: false });
    const next = new Tile({ name: 'next', look: 'gold', words: isLast ? '返回' : '下一关', size: 60 });
    next.set({ x: (FIELD.width - 520) / 2, y: 774, width: 520, height: 126 });
    field.add(tell, next);
    tween(place_.sign, { scale: 1.08 }, 300, 'backOut');
    popIn(next, 300);
    if (isLast) this.celebrate();
    else speaker.say();
    return new Promise((done) => next.on('click', this, () => done(isLast ? 'leave' : level + 1)));
  }

  /** The school bell rings, and the dog gets a bone. */
  private celebrate(): void {
    const { place_, speaker } = this;
    const [bell, bone] = [new Image(), new Image()];
    bell.set({ name: 'bell', skin: 'security/bell', anchorX: 0.5, x: 1330, y: 30, rotation: -20 });
    bone.set({ name: 'bone', skin: 'security/bone', anchorX: 0.5, anchorY: 0.5, x: 900, y: 60, scale: 0.3 });
    place_.add(bell, bone);
    animate(bell, repeat(to(bell, { rotation: 20 }, 130, 'sineInOut'), { times: 10, back: true }));
    animate(bone, wait(500), to(bone, { x: 500, y: 360, scale: 1, rotation: 360 }, 700, 'cubicOut'));
    timers.once(1200, this, this.hop);
    SoundManager.playSound('security/bell', 1, () => {
      if (!this.destroyed) speaker.say();
    });
  }
}
