import { animate, Drawing, stage, timers, to, wait } from '../../../engine';
import { quizQuestions } from '../../../art/games/animal';
import { FONT_TYPE } from '../../kit/records';
import { getStar } from '../../kit/results';
import { SoundManager } from '../../kit/SoundManager';
import { RoundView, type Room } from '../../play/thinking/round';
import { Bubble, DoubleTap, drawFrame, Option, playMark, popIn, Progress } from '../../ui';
import { HEARTS, levels, limitOf, QUESTIONS } from './levels';
import { Owl } from './owl';
import { Pupils } from './pupils';
import { animalNames, type Animal } from './questions';
import { Answer, deal } from './rules';

const RIGHT = 800;
const WRONG = 2500;
/** Number of right answers in a row after which the owl turns its head. */
const STREAK = 3;
/** Space for the owl above the board, and width of the board's frame. */
const ABOVE = 190;
const FRAME = 26;
const BEADS = 84;
const GAP = 22;

const voice = ({ id }: { id: number | string }) => `animal/ask-${id}-${FONT_TYPE}`;

export class AnimalRound extends RoundView {
  private readonly questions = deal(levels[this.level - 1]!);
  /** The pupil's answer to the current question. */
  answer = new Answer(this.questions[0]!);
  private readonly owl = new Owl();
  /**
   * Limited in width, so that a long question takes two lines on narrow screens and the found animals fit beside it.
   */
  private readonly bubble = new Bubble('', 'left', Math.min(1150, stage.width - 770));
  private readonly pupils = new Pupils();
  private readonly board = new Drawing();
  private readonly needed = new Progress();
  private cards = new Map<Animal, Option>();
  private readonly taps = new DoubleTap();
  private room: Room = { x: 0, y: 0, width: 0, height: 0 };
  private streak = 0;
  /** The question that was last read aloud. */
  private said = '';

  protected rules() {
    return { hearts: HEARTS, questions: QUESTIONS, limit: limitOf(this.level) };
  }

  protected override topBar() {
    return { ...super.topBar(), middle: 'stars' as const, clock: false };
  }

  protected override get readAloud() {
    return this.questions.map(voice);
  }

  protected counts() {
    const { qright, qwrong } = this.round.result;
    return { qtotal: QUESTIONS, qright, qwrong, questions: this.questions.map(({ id }) => id) };
  }

  /** Depends on the time, minus one star for each mistake. */
  override get stars(): number {
    return Math.max(1, getStar(this.round.clock.used, this.round.rules.limit) - (HEARTS - this.round.hearts));
  }

  protected override missing() {
    const { right } = this.round;
    return right ? { text: '答对了【-x1-】题，再想一想！', values: [right] } : '再想一想，你一定行！';
  }

  protected override hint() {
    return [...this.answer.question.right].map((animal) => this.cards.get(animal)!);
  }

  /** Offers the same level again before the next one, because each round has new questions. */
  override ending(isWon: boolean) {
    return { ...super.ending(isWon), again: true };
  }

  protected begin(): void {
    this.owl.on('click', this, this.say);
    this.bubble.mouseEnabled = undefined;
    this.bubble.on('click', this, this.say);
    this.add(this.pupils, this.board, this.owl, this.bubble, this.needed);
    this.ask();
  }

  protected layout(room: Room): void {
    this.room = room;
    const { x, y, width, height } = room;
    const top = y + ABOVE;
    this.owl.set({ x: x + 120, y: top + 14, scale: 0.58 });
    this.board.clear();
    drawFrame(this.board, { x, y: top, width, height: height - ABOVE - 16, frame: FRAME, radius: 48, fill: '#3F7F66' });
    this.lay();
  }

  private ask(): void {
    for (const card of this.cards.values()) card.destroy();
    const { question } = this.answer;
    this.bar.moveOn();
    this.bubble.words = quizQuestions[question.id];
    this.cards = new Map(
      question.animals.map((animal, i) => {
        const card = new Option({ name: animal, picture: `animal/${animal}`, words: animalNames[animal], size: 44 });
        card.set({ anchorX: 0.5, anchorY: 0.5 }).on('click', this, this.choose, animal);
        this.add(card);
        popIn(card, i * 50);
        return [animal, card];
      }),
    );
    if (this.bar.parent) this.add(this.bar);
    this.lay();
    this.say();
  }

  private say(): void {
    this.owl.tilt();
    if (this.said) SoundManager.stopSound(this.said);
    this.said = voice(this.answer.question);
    SoundManager.playSound(this.said);
  }

  /** Arranges up to five cards in one row, and more in two. */
  private lay(): void {
    const { x, y, width, height } = this.room;
    const { bubble, needed, cards } = this;
    const middle = x + width / 2;
    const scale = Math.min(1, (width - 250) / bubble.width, (ABOVE - 20) / bubble.height);
    bubble.set({ x: x + 250, y: y + (ABOVE - bubble.height * scale) / 2 - 4, scale });
    const beside = width - 250 - bubble.width * scale - 60;
    this.pupils.set({ x: x + width - beside - 30, y: y + ABOVE }).lay(beside);
    const { right } = this.answer.question;
    needed.show(
      Array.from(right, (_, i) => (i < this.answer.chosen.size ? 'right' : 'open')),
      600,
    );
    const beads = 1.25;
    needed.set({ scale: beads, x: middle - (right.size * 58 * beads) / 2, y: y + ABOVE + FRAME + 8 });
    const rows = cards.size > 5 ? 2 : 1;
    const columns = Math.ceil(cards.size / rows);
    const top = y + ABOVE + FRAME + BEADS;
    const free = { width: width - 2 * FRAME - 30, height: y + height - 16 - FRAME - top - 12 };
    const wide = Math.min(330, free.width / columns - GAP);
    const high = Math.min(390, free.height / rows - GAP);
    [...cards.values()].forEach((card, i) => {
      const row = Math.floor(i / columns);
      const inRow = Math.min(columns, cards.size - row * columns);
      card.set({
        width: wide,
        height: high,
        x: middle + ((i % columns) - (inRow - 1) / 2) * (wide + GAP),
        y: top + (row + 0.5) * (free.height / rows),
      });
    });
  }

  private choose(animal: Animal): void {
    const { answer, taps } = this;
    if (this.round.isOver || answer.isFull || taps.repeats(animal)) return;
    answer.tap(animal);
    const { chosen, isFull } = this.answer;
    this.cards.get(animal)!.state = chosen.has(animal) ? 'chosen' : 'open';
    this.lay();
    if (isFull) this.judge();
  }

  private judge(): void {
    const { isRight, chosen, question } = this.answer;
    playMark(isRight);
    this.streak = isRight ? this.streak + 1 : 0;
    for (const [animal, card] of this.cards) {
      const fits = question.right.has(animal);
      card.state = fits ? 'right' : chosen.has(animal) ? 'wrong' : 'faded';
      if (fits && isRight) this.nod(card);
    }
    if (this.streak === STREAK) {
      this.owl.marvel();
      SoundManager.playSound('calls/owl');
      this.streak = 0;
    }
    if (isRight) this.pupils.join(question.right);
    this.round.answer(isRight);
    if (this.round.isOver && this.round.hearts) this.pupils.cheer();
    if (!this.round.isOver) timers.once(isRight ? RIGHT : WRONG, this, this.next);
  }

  private nod(card: Option): void {
    const bow = (rotation: number) => to(card, { rotation }, 120, 'sineOut');
    animate(card, bow(5), bow(-4), wait(60), bow(0));
  }

  private next(): void {
    this.answer = new Answer(this.questions[this.round.marks.length]!);
    this.ask();
  }

  override lastLook(isWon: boolean): number {
    return isWon ? 1900 : WRONG;
  }
}
