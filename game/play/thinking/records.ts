import { call } from '../../kit/http';
import type { LevelState } from '../../ui';
import { $_cache, $_configs, $_GET, type Params } from '../../kit/records';
import {
  bestResult,
  drops,
  finishLevel,
  keepList,
  keepRecently,
  keepWaiting,
  waitingResults,
  levelKey,
  starsIn,
  type GameResult,
  type LevelRound,
} from '../../kit/results';

/**
 * A level, and where it belongs. Games with several pictures or stories have separate levels for each of these sets.
 */
export interface Choice<ModeId extends string = string> {
  mode: ModeId;
  set?: number;
  level: number;
}

export interface LevelSettings {
  levels: number;
  /** Number of levels after those on the map. */
  further?: number;
  /** Modes of the game. A new pupil begins with the first one. */
  modes: readonly string[];
  /** Modes that also have results, but in which the game never opens. */
  otherModes?: readonly string[];
  sets?: readonly number[];
  /** Levels that are open from the start, in addition to the first. */
  open?: readonly number[];
  /** Modes in which all levels are open. */
  openModes?: readonly string[];
  /**
   * If false, only the best round of each level is stored, not the last one. Otherwise the game opens again in the last
   * round's mode.
   */
  remembers?: boolean;
  /** Most points that a round can bring, if they aren't stars. */
  points?: number;
}

/**
 * Returns the mode under which a level is stored. It contains the number of the set, because each set has its own
 * levels.
 */
export const modeOf = ({ mode, set }: Choice) => (set === undefined ? mode : `${mode}_${set}`);

/** The levels of a game for this pupil: which of them are open, and the stars they have brought. */
export class LevelRecords {
  mode: string;
  /** Called when the server has replied. */
  changed?: () => void;
  /** True once the pupil has chosen a mode or a level. Late replies don't change the mode any more. */
  private hasChosen = false;
  private reading?: Promise<void>;

  constructor(private readonly settings: LevelSettings) {
    keepWaiting();
    this.mode = settings.modes[0]!;
    this.setDefaultMode();
    const { mode } = $_GET;
    if (mode && settings.modes.includes(mode)) this.choose(mode);
  }

  /** Number of levels on the map. */
  get count(): number {
    return this.settings.levels;
  }

  /** Number of all levels. */
  get total(): number {
    return this.count + (this.settings.further ?? 0);
  }

  choose(mode: string): void {
    if (this.settings.otherModes?.includes(mode)) return;
    this.mode = mode;
    this.hasChosen = true;
  }

  /** Sets the mode as `choose` does, unless the pupil has already chosen one. */
  suggest(mode: string): void {
    if (!this.hasChosen) this.choose(mode);
  }

  at(level: number, set?: number): Choice {
    return { mode: this.mode, set, level };
  }

  best(choice: Choice): GameResult | undefined {
    return bestResult(levelKey({ mode: modeOf(choice), levelId: choice.level }));
  }

  isWon(choice: Choice): boolean {
    return this.best(choice)?.isSuccess === 'T';
  }

  isOpen(choice: Choice): boolean {
    const { level, mode } = choice;
    const { open, openModes, sets } = this.settings;
    if (level === 1 || open?.includes(level) || openModes?.includes(mode)) return true;
    if (this.isWon({ ...choice, level: level - 1 })) return true;
    return sets ? this.isWon(choice) : !!this.best(choice);
  }

  /** Returns 0 to 3 stars. */
  stars(choice: Choice): number {
    return this.isWon(choice) ? starsIn(this.best(choice)!) : 0;
  }

  /** Returns the state of a level. 'next' is the one to play now. */
  state(choice: Choice): LevelState {
    if (!this.isOpen(choice)) return 'closed';
    if (this.isWon(choice)) return 'won';
    return choice.level === this.next(choice.set)?.level ? 'next' : 'open';
  }

  /** Returns the level to play next: the first open one that hasn't been won. */
  next(set?: number): Choice | undefined {
    return this.all(set).find((choice) => this.isOpen(choice) && !this.isWon(choice));
  }

  /** Returns the level to play after this one. Beyond the map, it is the first that hasn't been won. */
  after(choice: Choice): number {
    const level = choice.level + 1;
    if (level <= this.count) return level;
    for (let one = this.count + 1; one <= this.total; one++) if (!this.isWon({ ...choice, level: one })) return one;
    return level;
  }

  all(set?: number): Choice[] {
    return Array.from({ length: this.total }, (_, i) => this.at(i + 1, set));
  }

  /** Whether this pupil has no results in this game yet. */
  get isNew(): boolean {
    return !Object.keys($_cache).length;
  }

  /** Ends a round. Sends its result, and returns the best result of the level. */
  finish(choice: Choice, round: LevelRound, params: Params): GameResult {
    const { remembers = true } = this.settings;
    return finishLevel(round, {
      params: { ...params, mode: modeOf(choice), levelId: choice.level },
      dropped: drops.lists,
      recently: remembers,
    });
  }

  /** Loads the server's results, which may come from other phones. If the request fails, nothing changes. */
  refresh(): Promise<void> {
    return (this.reading ??= this.read().finally(() => (this.reading = undefined)));
  }

  private async read(): Promise<void> {
    const { modes, otherModes = [], sets } = this.settings;
    const gameName = $_configs.name;
    // Results that are being sent now may be missing from the server's list.
    const late = waitingResults();
    try {
      const { gameResults } = await call('listGameResults', { gameName });
      const all = [...modes, ...otherModes].flatMap(
        (mode) => sets?.map((set) => modeOf({ mode, set, level: 1 })) ?? [mode],
      );
      keepList(gameResults, all);
      keepWaiting(late);
      this.changed?.();
      keepRecently((await call('recentlyGameResult', { gameName })).recentlyResult);
      this.setDefaultMode();
      this.changed?.();
    } catch (error) {
      console.warn('[thinking records]', error);
    }
  }

  /** Chooses the mode that was played last, even if the server doesn't know of that round yet. */
  private setDefaultMode(): void {
    const { mode } = (waitingResults().at(-1) ?? $_cache.recently ?? {}) as { mode?: string };
    if (!this.hasChosen) this.mode = this.settings.modes.find((one) => one === mode) ?? this.settings.modes[0]!;
  }
}
