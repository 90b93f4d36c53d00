import { $_configs } from '../../kit/records';
import { GApi } from '../../kit/GApi';
import { reasonOf } from '../../kit/http';
import { ownPage } from '../../kit/page';
import { drawn } from '../../kit/start';
import { waitFor } from '../../kit/waiting';
import { timers } from '../../../engine';
import { keptTables, type BegunTables, type startRound } from '../calculation-round';
import { RaceDialog } from './race';
import { SettingsView, type Action } from '../settings-screen';
import { handOverRequest } from './hand-over';
import { refusal, type RoundPlan } from './plan';

/** This game can be played as a race, but its own first screen doesn't offer that. */
const RACE_GAME = 'game3005';
/** Pages with games that can ask the same questions in their own way. */
const launchers = [
  { name: 'levelplusBtn', page: 'vurerEdov', label: '能力加油站', icon: 'common/icon-flag' },
  { name: 'gameBtn', page: 'ketangGame', label: '闯关游戏', icon: 'common/icon-game' },
] as const;

/** Starts a round. `undefined` until its code has loaded, because the first screen doesn't wait for that. */
let start: typeof startRound | undefined;
const loadRound = async () => (start ??= (await import('../calculation-round/player')).startRound);

/** A settings screen that starts rounds, races and other games with its settings. It comes back after a round. */
export class GameStartView extends SettingsView {
  declare readonly plan: RoundPlan;
  readonly practiceStartBtn = this.button('practice');
  readonly startBtn = this.button('pass');
  private readonly race: RaceDialog;

  constructor(plan: RoundPlan) {
    const handOver = launchers
      .filter(({ page }) => plan.handsOver && ownPage.others.includes(page))
      .map(({ page, ...look }): Action => ({ ...look, press: () => this.onClickGameBtn(page) }));
    super(plan, [
      ...handOver,
      { name: 'sportsBtn', label: '竞速', icon: 'common/icon-clock', press: () => this.onClickSports() },
      {
        name: 'practice',
        label: '练一练',
        icon: 'common/icon-redo',
        press: () => this.onClickStart('practice'),
      },
      { name: 'pass', label: '开始', press: () => this.onClickStart('pass') },
    ]);
    this.race = new RaceDialog(plan.params, {
      start: () => this.startRace(() => void this.play()),
      back: () => this.endRace(),
      ...(plan.handsOver &&
        ownPage.others.includes(RACE_GAME) && {
          play: () => this.startRace(() => this.openGame(RACE_GAME)),
        }),
    });
    this.add(this.race);
    this.once('added', this, () => {
      // Unfinished tables load the code themselves. Two failed requests would reopen the page again and again.
      if (keptTables()) return void timers.later(this, this.goOn);
      // Without a network this fails, and the next tap tries again.
      drawn()
        .then(loadRound)
        .catch(() => {});
    });
  }

  /** Continues unfinished tables, if the app was closed in the middle of them. Returns whether there are any. */
  private goOn(): boolean {
    const begun = keptTables();
    if (!begun) return false;
    Object.assign(this.plan.params, begun.params);
    void this.play(begun);
    return true;
  }

  private isReady(needs?: Parameters<typeof refusal>[1]): boolean {
    const refused = refusal(this.plan, needs);
    if (refused) this.tip(refused, this.plan.messageTime);
    return !refused;
  }

  private onClickStart(study: 'pass' | 'practice'): void {
    if (this.goOn()) return;
    this.plan.params.isSports = false;
    this.plan.params.study = study;
    if (this.isReady()) void this.play();
  }

  private onClickSports(): void {
    if (this.goOn()) return;
    if (this.isReady({ count: false })) this.race.open();
  }

  private endRace(): void {
    const { params } = this.plan;
    if (params.isSports) Object.assign(params, { isSports: false, study: 'pass' });
  }

  /** Calls `play` with the settings of a race, unless it would be too long. */
  private startRace(play: () => void): void {
    const { params } = this.plan;
    const { isSports, study } = params;
    Object.assign(params, { isSports: true, study: 'practice' });
    const refused = refusal(this.plan);
    if (!refused) return play();
    Object.assign(params, { isSports, study });
    this.race.refuse(refused.text);
  }

  private async play(begun?: BegunTables): Promise<void> {
    const run = start ?? (await this.load());
    if (!run) return;
    this.plan.prepare?.();
    run({ ...this.plan.round?.(), params: this.plan.params, home: this, keepsTables: true, begun });
  }

  /** Loads the code of rounds. Returns `undefined` if that fails or the pupil has gone back. */
  private async load(): Promise<typeof start> {
    let isAwaited = true;
    // If the request gets lost, this loads the code again and restarts the page.
    globalThis.awaitCode?.(() => isAwaited);
    try {
      const run = await waitFor(loadRound(), () => void (isAwaited = false));
      return isAwaited ? run : undefined;
    } catch (error) {
      if (isAwaited) this.fail(reasonOf(error));
      return undefined;
    } finally {
      isAwaited = false;
    }
  }

  private fail(text: string): void {
    if (this.race.visible) this.race.refuse(text);
    else this.tip({ text }, this.plan.messageTime);
  }

  private onClickGameBtn(page: string): void {
    if (this.isReady({ mode: false })) this.openGame(page);
  }

  private openGame(page: string): void {
    void GApi.post('changeGame', { from: $_configs.name, to: page, param: handOverRequest(this.plan) });
  }
}
