import { Box, stage } from '../../../engine';
import type { StudentRankRow, TeamBatonStatus } from '../../../protocol/contest/events';
import { lastGiven, StudentRankList } from '../../play/contest/records';
import type { GameAction } from '../game-action';
import { ModeCheckBox } from '../mode-check-box';
import { RelayRank } from './relay-rank';

/** Upper edge of the ranking in px, below the time. */
const RANK_TOP = 258;
const EDGE = 20;

/**
 * Parts of the race that only a teacher's page shows: the teams in their order, and the question of the chosen team's
 * runner.
 */
export class RelayTeacher extends Box {
  /** The team that was tapped. */
  chosen?: number;
  /** True if the map was dragged away from the team that it follows. */
  isDragged = false;
  private readonly rank = new RelayRank();
  private readonly modeCheckBox = new ModeCheckBox(250, 130);
  private teams: ReadonlyMap<number, TeamBatonStatus> = new Map();

  constructor(
    private readonly panel: GameAction,
    boxes: { x: number; y: number },
  ) {
    super();
    panel.watches = true;
    this.rank.on('select', this, this.select);
    this.modeCheckBox.on('modes', this, () => this.update(this.teams));
    this.add(this.rank, this.modeCheckBox.set(boxes));
    this.set({ name: 'relayTeacher', left: 0, right: 0, top: 0, bottom: 0, mouseThrough: true });
    stage.on('resize', this, () => this.update(this.teams));
  }

  /** Follows a team that was tapped. A second tap ends that, but after a drag it leads back to the team. */
  private select(group: number): void {
    this.chosen = this.chosen === group && !this.isDragged ? undefined : group;
    this.isDragged = false;
    this.emit('follow', this.chosen);
    this.update(this.teams);
  }

  update(teams: ReadonlyMap<number, TeamBatonStatus>): void {
    this.teams = teams;
    const { panel, rank } = this;
    const { isRankShown, isQuestionShown } = this.modeCheckBox;
    this.modeCheckBox.hasChosen = this.chosen !== undefined;
    const slot = this.slotNow();
    const isAsked = isQuestionShown && slot >= 0;
    if (isAsked && (slot !== panel.current || !panel.visible)) panel.go(slot);
    if (!isAsked && panel.visible) panel.stop();
    const runner = this.runner;
    if (isAsked && runner) panel.follow(runner);
    if (panel.visible !== isAsked) {
      panel.visible = isAsked;
      this.emit('question', isAsked);
    }
    const bottom = isAsked ? panel.keys.y : stage.height;
    rank.set({ x: panel.timePlace.x, y: RANK_TOP, height: bottom - RANK_TOP - EDGE, visible: isRankShown });
    rank.show(teams.values(), this.chosen);
    this.emit('ranked', isRankShown ? rank.x + rank.width : 0);
  }

  /** The leg that the chosen team is running, from 0, or -1. */
  private get leg(): number {
    const { baton, until } = this.teams.get(this.chosen ?? 0) ?? {};
    return until ? baton!.findIndex(({ status }) => status === 'run') : -1;
  }

  /** The chosen team's runner. */
  private get runner(): StudentRankRow | undefined {
    const runner = this.teams.get(this.chosen ?? 0)?.baton[this.leg]?.userId;
    return StudentRankList.find(({ id }) => id === runner);
  }

  /** Returns the slot that the runner is asked, or -1. */
  private slotNow(): number {
    const { leg } = this;
    if (leg < 0) return -1;
    const settings = this.panel.templateSettings;
    const last = lastGiven(this.runner?.lastU ?? '');
    const isOfLeg = (slot: number) => settings[slot]?.batonIndex === leg + 1;
    if (last && isOfLeg(last.qi)) return isOfLeg(last.qi + 1) ? last.qi + 1 : last.qi;
    return settings.findIndex((_, slot) => isOfLeg(slot));
  }
}
