import type { ContestTemplate, RoundPlan, TeamBatonStatus } from '../../../protocol/contest/events';
import { asksPairs, classKindOf } from '../../../protocol/contest/kinds';
import { LEG_COUNT } from '../../../protocol/contest/relay';
import {
  getCurrentLevelAndTemplate,
  LEAD_IN,
  slotsOf,
  stepLead,
  stepPause,
  stepsOf,
  type StepPlan,
} from '../../../protocol/contest/schedule';
import { isTable } from '../../../protocol/kinds';
import { COLUMNS, tableSums } from '../../../protocol/sums';
import type { Random } from '../../../server/questions/chance';
import { Phone, type Owner } from './phone';
import type { School } from './school';

/** Milliseconds after the end of a step until a page without news opens the next one by itself. */
const UNHEARD = { cut: 1000, slow: 5000 };
/** Fastest possible answer, in milliseconds. */
const QUICKEST = 1100;
/** Number of sums in a table. */
const TABLE = 7;

interface Given {
  roundId: number;
  slot: number;
  isRight: boolean;
  at: number;
  /** Whether the question could still be answered. */
  isAsked: boolean;
}

interface Skill {
  /** Share of right answers. */
  right: number;
  /** Milliseconds for each answer. */
  pace: number;
}

/**
 * A person in a contest room, who taps "ready", answers the page's questions, and reads the result. Teachers start the
 * rounds.
 */
export class Child extends Phone {
  /** Chance in each step that the child wants another round. */
  zeal = 0;
  state: 'waits' | 'plays' | 'reads' = 'waits';
  /** When the child has finished reading the last result. */
  readUntil = 0;
  /** When the child last tapped "ready". */
  tappedAt = 0;
  readonly given: Given[] = [];
  /** The result that the page has shown after each round: everybody's points and team. */
  readonly results = new Map<number, string>();
  /** Mistakes of the page. */
  readonly slips: string[] = [];
  /** Whether a round has begun while the child is still reading the last result. */
  protected hasNext = false;
  private shownRound = 0;
  private plan!: RoundPlan;
  private templates: readonly ContestTemplate[] = [];
  private steps: readonly StepPlan[] = [];
  private readonly marks = new Set<number>();
  private isOver = false;
  private readonly teams = new Map<number, TeamBatonStatus>();
  /** End of the relay turn in which the child has already answered. */
  private answeredUntil = 0;
  private slot = -1;
  private due = 0;

  constructor(
    school: School,
    owner: Owner,
    roomId: number,
    private readonly random: Random,
    private readonly skill: Skill,
  ) {
    super(school, owner, roomId);
  }

  protected override listen(): void {
    const { contest, wsManager, records } = this.page;
    this.state = 'waits';
    this.hasNext = false;
    this.teams.clear();
    contest.on('round', this, (plan) => {
      this.plan = plan;
      if (this.state === 'reads' && this.owner.role === 'student') this.hasNext = true;
      else this.begin();
    });
    contest.on('answered', this, (slots) => slots.forEach((slot) => this.marks.add(slot)));
    contest.on('baton', this, (teams) => teams.forEach((team) => this.teams.set(team.group, team)));
    contest.on('over', this, () => (this.isOver = true));
    contest.on('finish', this, (rows) => {
      this.hasNext = false;
      if (this.state !== 'plays') return;
      this.state = 'reads';
      this.shownRound = records.$_RANK.roundId;
      this.readUntil = Date.now() + 2000 + 20_000 * this.random() ** 2;
      this.results.set(this.shownRound, rows.map(({ id, score, group }) => `${id}:${score}/${group}`).join(' '));
      wsManager.setReading(true);
    });
    wsManager.onEnded = (ending) => this.slips.push(`has given up: ${ending}`);
  }

  protected begin(): void {
    const { plan, page } = this;
    this.state = 'plays';
    this.hasNext = this.isOver = false;
    this.templates = slotsOf(plan.parts, plan.templates);
    this.steps = stepsOf(plan.parts, this.templates);
    this.marks.clear();
    for (const { slot } of page.answersKept()) this.marks.add(slot);
    this.answeredUntil = 0;
    this.slot = -1;
    page.wsManager.setReading(false);
  }

  override step(): void {
    super.step();
    if (!this.isOpen || Date.now() < this.darkUntil) return;
    if (this.state === 'reads' && Date.now() >= this.readUntil) this.readOn();
    if (this.state === 'waits' && this.random() < this.zeal) this.getReady();
    if (this.state === 'plays' && this.owner.role === 'student') this.answer();
  }

  /** The child has read the result, and joins a round that has begun in the meantime. */
  protected readOn(): void {
    const { wsManager } = this.page;
    wsManager.seen(this.shownRound);
    if (this.hasNext) {
      this.begin();
      wsManager.reconnect();
    } else {
      this.state = 'waits';
      wsManager.setReading(false);
    }
  }

  private getReady(): void {
    const { wsManager, records } = this.page;
    if (this.owner.role === 'teacher') return wsManager.send('START', { mode: '' });
    const own = records.ownRow();
    if (!own || own.linkAndReady) return;
    this.tappedAt = Date.now();
    wsManager.send('READY', { ready: true });
  }

  // ---- Questions

  private answer(): void {
    const slot = this.asked();
    const now = Date.now();
    const { group = '' } = this.templates[slot] ?? {};
    if (slot !== this.slot) {
      this.slot = slot;
      const pace = Math.max(QUICKEST, this.skill.pace * (0.6 + 0.8 * this.random()));
      this.due = now + (isTable(group) ? TABLE : 1) * pace;
    }
    if (slot < 0 || now < this.due) return;
    this.slot = -1;
    const isRight = this.random() < this.skill.right;
    // Two cards that don't match aren't sent as an answer.
    if (!isRight && asksPairs(group)) return;
    const { roundId } = this.page.records.$_RANK;
    const answers = this.solve(slot, group, isRight);
    for (const i of answers.keys()) {
      const isAsked = this.school.isAsked(this.owner.id, roundId, slot + i);
      this.given.push({ roundId, slot: slot + i, isRight, at: now, isAsked });
      this.marks.add(slot + i);
    }
    this.give(slot, answers);
    this.answeredUntil = this.team?.until ?? 0;
  }

  /** Returns the answers for this slot and for those that are answered together with it. */
  private solve(slot: number, group: string, isRight: boolean): string[] {
    const { questions } = this.plan;
    if (!isTable(group)) {
      const together = questions.slice(slot, slot + (classKindOf(group)?.asks === 'friends' ? 2 : 1));
      return together.map(({ a }) => (isRight ? a : '0.5'));
    }
    const sums = tableSums(questions.slice(slot, slot + COLUMNS).map(({ q }) => q.split(',')));
    return Array<string>(COLUMNS).fill(JSON.stringify(Object.fromEntries(isRight ? sums : [])));
  }

  /** Does the same as `giveAnswer` in the page. */
  protected give(slot: number, answers: readonly string[]): void {
    const { keepAnswer, serverClock, wsManager } = this.page;
    answers.forEach((ua, i) => {
      const m = i ? 0 : Math.round(this.skill.pace);
      keepAnswer({ slot: slot + i, ua, m, at: serverClock.getDateTimeCurrent() });
      wsManager.sendAnswers();
    });
  }

  /** Returns the slot that the page should ask now, or -1 for none. */
  protected asked(): number {
    const { records, serverClock } = this.page;
    const { $_RANK, $_gameInfo } = records;
    const { starttime, time, gameSettings, pkType, roundId } = $_RANK;
    const now = serverClock.getDateTimeCurrent();
    if (this.isOver || !starttime || now < starttime + LEAD_IN) return -1;
    if (time > 0 && now >= starttime + time * 1000) return -1;
    const heart = $_gameInfo.heart ?? $_RANK.heart;
    if (heart && this.given.filter((one) => one.roundId === roundId && !one.isRight).length >= heart) return -1;

    const find = (isOpen: (template: ContestTemplate, slot: number) => boolean) =>
      this.templates.findIndex((template, slot) => !this.marks.has(slot) && isOpen(template, slot));
    const { gameType, levelSettings } = gameSettings;
    if (pkType) {
      const step = this.openStep(now);
      return step ? find((_, slot) => slot >= step.first && slot < step.end) : -1;
    }
    if (levelSettings) {
      const level = getCurrentLevelAndTemplate(starttime, levelSettings, now);
      return level.remainGrassTime ? -1 : find(({ levelIndex }) => levelIndex === level.levelIndex);
    }
    if (gameType === 'relay') {
      const leg = this.ownLeg();
      return find(({ batonIndex }) => batonIndex === leg);
    }
    return gameType === 'castle' && $_gameInfo.gameProcess !== 'BATTLE' ? -1 : find(() => true);
  }

  private get team(): TeamBatonStatus | undefined {
    return this.teams.get(this.page.records.$_USER.group || 1);
  }

  /** Returns the relay leg that this child is running, from 1, or 0 for none. */
  private ownLeg(): number {
    const { team } = this;
    const leg = team?.baton.findIndex(({ status }) => status === 'run') ?? -1;
    const runner = team?.baton[leg]?.userId ?? team?.honoured;
    const isOver = this.page.serverClock.getDateTimeCurrent() >= (team?.until ?? 0);
    if (runner !== this.owner.id || isOver || team!.until === this.answeredUntil) return 0;
    return (leg < 0 ? LEG_COUNT : leg) + 1;
  }

  /** Returns the current step of the class page. A page without news goes on by its own clock. */
  private openStep(now: number): StepPlan | undefined {
    const { step } = this.page.records.$_RANK;
    let index = this.steps.findIndex(({ first }) => first === step?.slot);
    if (!step || index < 0) return undefined;
    let { from, until } = step;
    const patience = this.page.wsManager.isConnected ? UNHEARD.slow : UNHEARD.cut;
    const kind = this.templates[0]!.group;
    while (this.steps[index + 1] && now >= until + stepPause(kind) + patience) {
      from = until + stepPause(kind) + stepLead(kind);
      until = from + this.steps[++index]!.length;
    }
    return now >= from && now < until ? this.steps[index] : undefined;
  }
}
