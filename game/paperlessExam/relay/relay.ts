import { Box, Drawing, stage } from '../../../engine';
import type { BatonLeg, RoundPlan, TeamBatonStatus } from '../../../protocol/contest/events';
import { legNeeds } from '../../../protocol/contest/relay';
import { $_USER } from '../../play/contest/records';
import { contest } from '../../play/contest/session';
import type { Battle } from '../battles';
import { GameAction } from '../game-action';

/** Teams run with sums: whose leg it is answers, the others watch. */
export class Relay extends Box implements Battle {
  private readonly panel: GameAction;
  /** The legs of each team. */
  private readonly teams = new Map<number, BatonLeg[]>();

  constructor(plan: RoundPlan) {
    super();
    this.panel = new GameAction(plan, 'wide');
    this.panel.visible = false;
    this.panel.pause.wrong = 3000;
    this.set({ name: 'relay', left: 0, right: 0, top: 0, bottom: 0 });
    this.add(new Drawing().rect(0, 0, stage.width, stage.height, { fill: '#F0916B' }));
    contest.on('baton', this, this.onBaton);
  }

  getGameAction(): GameAction {
    return this.panel;
  }

  update(): void {}

  /** The own team's leg that is being run, counted from 1. */
  private get leg(): number {
    return (this.teams.get($_USER.group || 1)?.findIndex(({ status }) => status === 'run') ?? -1) + 1;
  }

  nextSlot(): number {
    const { panel, leg } = this;
    const isMine = leg > 0 && this.teams.get($_USER.group || 1)![leg - 1]!.userId === $_USER.id;
    const slots = panel.templateSettings.flatMap(({ batonIndex }, slot) => (batonIndex === leg ? [slot] : []));
    const right = slots.filter((slot) => panel.marks.get(slot) === 'right').length;
    // With enough right answers the baton is on its way.
    const next = isMine && right < legNeeds ? slots.find((slot) => !panel.marks.has(slot)) : undefined;
    panel.visible = next !== undefined;
    return next ?? -1;
  }

  private onBaton(news: readonly TeamBatonStatus[]): void {
    const before = this.leg;
    for (const { group, baton } of news) this.teams.set(group, baton);
    if (this.leg !== before) this.emit('turn');
  }
}
