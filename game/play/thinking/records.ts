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

/** Where a round belongs: games with several pictures or stories have five levels for each of these sets. */
export interface Choice<ModeId extends string = string> {
  mode: ModeId;
  set?: number;
  level: number;
}

export interface LevelSettings {
  levels: number;
  /** The first is where a new pupil begins. */
  modes: readonly string[];
  /** They have results too, but the game never opens in them. */
  otherModes?: readonly string[];
  sets?: readonly number[];
  /** Levels that are open from the start, beside the first. */
  open?: readonly number[];
  /** In these modes all are. */
  openModes?: readonly string[];
  /** False: the last round isn't kept beside the levels' best ones. Else the game opens again in its mode. */
  remembers?: boolean;
  /** Points that a round can bring at most, where they aren't stars. */
  points?: number;
}

/** Each set keeps levels of its own: its number is a part of the mode that is stored. */
export const modeOf = ({ mode, set }: Choice) => (set === undefined ? mode : `${mode}_${set}`);

/** A game's levels as this pupil knows them: which are open, and the stars they brought. */
export class LevelRecords {
  mode: string;
  /** Told when the server has answered. */
  changed?: () => void;
  /** The pupil has chosen a mode or a level: no late answer changes it any more. */
  private hasChosen = false;
  private reading?: Promise<void>;

  constructor(private readonly settings: LevelSettings) {
    keepWaiting();
    this.mode = settings.modes[0]!;
    this.setDefaultMode();
    const { mode } = $_GET;
    if (mode && settings.modes.includes(mode)) this.choose(mode);
  }

  get count(): number {
    return this.settings.levels;
  }

  choose(mode: string): void {
    if (this.settings.otherModes?.includes(mode)) return;
    this.mode = mode;
    this.hasChosen = true;
  }

  /** A game may know better where to begin: as `choose`, until the pupil has chosen. */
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

  /** From 0 to 3. */
  stars(choice: Choice): number {
    return this.isWon(choice) ? starsIn(this.best(choice)!) : 0;
  }

  /** 'next' is the one to play now. */
  state(choice: Choice): LevelState {
    if (!this.isOpen(choice)) return 'closed';
    if (this.isWon(choice)) return 'won';
    return choice.level === this.next(choice.set)?.level ? 'next' : 'open';
  }

  /** The level to play next: the first open one that isn't won. */
  next(set?: number): Choice | undefined {
    return this.all(set).find((choice) => this.isOpen(choice) && !this.isWon(choice));
  }

  all(set?: number): Choice[] {
    return Array.from({ length: this.settings.levels }, (_, i) => this.at(i + 1, set));
  }

  /** Whether this pupil has ever played the game to an end. */
  get isNew(): boolean {
    return !Object.keys($_cache).length;
  }

  /** Ends a round: its result is on its way, and the level's best comes back. */
  finish(choice: Choice, round: LevelRound, params: Params): GameResult {
    const { remembers = true } = this.settings;
    return finishLevel(round, {
      params: { ...params, mode: modeOf(choice), levelId: choice.level },
      dropped: drops.lists,
      recently: remembers,
    });
  }

  /** Takes over what the server knows, from other phones too. A refused or lost answer changes nothing. */
  refresh(): Promise<void> {
    return (this.reading ??= this.read().finally(() => (this.reading = undefined)));
  }

  private async read(): Promise<void> {
    const { modes, otherModes = [], sets } = this.settings;
    const gameName = $_configs.name;
    // One that is on its way now may come too late for the server's list.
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

  /** Opens in the mode that was played last, also if the server doesn't know of that round yet. */
  private setDefaultMode(): void {
    const { mode } = (waitingResults().at(-1) ?? $_cache.recently ?? {}) as { mode?: string };
    if (!this.hasChosen) this.mode = this.settings.modes.find((one) => one === mode) ?? this.settings.modes[0]!;
  }
}
