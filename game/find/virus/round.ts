import { stage } from '../../../engine';
import { $_GET, $_params } from '../../kit/records';
import { bestResult, finishLevel, timeIn, type BestTime } from '../../kit/results';
import { BeadRound } from '../../play/numbered/beads';
import { byStory } from '../../play/numbered/timing';
import { narrowScale } from '../../ui';
import { showStoryCard } from './end';
import { chapters } from './places';
import type { Settings } from './modes';
import { modeName } from './rod';
import type { Place } from './scenes/place';
import { LAST, type Level } from './telling';

const QUESTIONS = 12;
/** Height of a board with beads. */
const BOARD = 355;
/** Heights of signs with beads and with digits. Numbers with more digits than `ONE_LINE` take two lines. */
const HIGH = { beads: 184, digits: 124 };
const ONE_LINE = 7;

export interface Ways {
  /** Returns to the title. */
  leave(): void;
  /** Opens the choice of modes. */
  choose(): void;
  next(): void;
}

/** The questions of one level. The settings come from `$_params`. */
export class GameMainView extends BeadRound {
  /** Each scene returns its own duration. */
  protected override readonly timing = byStory;

  constructor(
    private readonly level: Level,
    private readonly ways: Ways,
  ) {
    const { scene, ground, options } = chapters[level];
    // Only the first two levels read the mode from the page's address. The others keep it.
    if (level < 3 && $_GET.type) $_params.type = parseInt($_GET.type);
    const { type = 1, min = 1, max = 1, speed = 0 } = $_params as Partial<Settings>;
    // The menu's speeds start at 0.
    const choice = { type, min, max, count: QUESTIONS, speed: speed + 1 };
    super({ story: scene, ground, options, onLeave: ways.leave }, choice);
    $_params.levelId = level;
    $_params.mode = modeName();
  }

  private get place(): Place {
    return this.story as Place;
  }

  protected override begin(questions: this['questions']): void {
    super.begin(questions);
    this.story.mouseEnabled = true;
    this.place.holders.forEach((holder, i) => holder.set({ mouseEnabled: true }).on('click', this, this.tap, i));
  }

  protected override next(): void {
    super.next();
    // The options do this by themselves.
    for (const holder of this.place.holders) holder.renew();
  }

  /** After each answer, the board shows the number in digits and in beads. */
  protected override count(isRight: boolean): void {
    const { question } = this;
    super.count(isRight);
    this.solve(question);
  }

  protected override finish(): { best?: BestTime } {
    const { round, begun } = this;
    const { result } = round;
    $_params.starttime = begun;
    $_params.finishTime = result.usetime;
    $_params.endtime = this.now();
    const score = round.hearts;
    finishLevel({ ...result, score, stars: this.stars });
    return { best: () => timeIn(bestResult()) };
  }

  protected override async over(isWon: boolean): Promise<void> {
    const { level, ways } = this;
    if (isWon) await showStoryCard(level);
    const choice = await this.showCard(isWon, isWon && level === LAST ? { go: null } : {});
    if (choice === 'leave') ways.choose();
    else if (isWon) ways.next();
    else this.play();
  }

  override onPause(): void {
    this.stopSounds();
  }
  /** Repeats a spoken question that was interrupted. */
  override onResume(): void {
    if (this.speaker.visible && !this.isTaken) this.listenAgain();
  }

  /**
   * Keeps the landscape at its full size, because a smaller one wouldn't reach the screen's edges. There is still
   * enough space for the board.
   */
  protected override zoom(most: number): number {
    return most;
  }

  protected override lay(): void {
    super.lay();
    const { signs } = this.place;
    if (!signs.length || !this.bar) return;
    const { width, height } = stage;
    const scale = narrowScale();
    const free = (height - BOARD) * (1 - scale);
    const middle = { x: width / 2, y: height - 540 * scale - free * this.place.rises, scale };
    for (const part of [this.scene, this.story.above]) part.set(middle);
    const isBeads = this.optionHeight > 150;
    const digits = String(Math.max(...(this.question?.o ?? [0]))).length;
    const isHigh = isBeads || digits > ONE_LINE;
    const needed = isBeads ? 90 + digits * 38 : 80 + digits * 50;
    signs.forEach((sign, i) => {
      const wide = Math.min(sign.width, Math.max(220, needed));
      this.options[i]!.set({
        x: middle.x + (sign.x - wide / 2) * scale,
        y: middle.y + sign.y * scale,
        width: wide,
        height: isHigh ? HIGH.beads : HIGH.digits,
        scale,
      });
    });
    this.placeQuestion();
  }
}
