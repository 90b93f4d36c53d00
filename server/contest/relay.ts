import type { BatonLeg, ContestTemplate } from '../../protocol/contest/events';
import { isHonour, LEG_COUNT, LONGEST_TURN } from '../../protocol/contest/relay';
import type { Game, Move, News } from './game';
import type { Player, SavedAnswer, SavedPlayer } from './round';

export const TEAM_SIZE = 3;
/** Milliseconds that the other teams get to finish after the first one. */
const LAST_CHANCE = 90_000;
/** Nobody waits for a team that hasn't answered for this many milliseconds. */
const SILENCE = 60_000;
/** A runner whose phone has been offline for this many milliseconds loses the baton to a team mate. */
const PATIENCE = 5000;
/**
 * Milliseconds for a player's turn after one that they missed. The turn after that is a full one again, because slow
 * children need the time.
 */
const IDLE_TURN = 8000;
/** Milliseconds after a turn in which the runner's last answer can still arrive. */
const ARRIVAL = 500;

interface Leg extends BatonLeg {
  since: number;
  /**
   * Number of questions that the runner had answered before. The turn ends after one more, even if several answers
   * arrive together.
   */
  answered: number;
}

const answersOf = ({ slots }: Player) => [...slots.values()].filter(Boolean).length;

interface Team {
  /** One leg more than needed, because a team that has finished runs a lap of honour until the others arrive. */
  legs: Leg[];
  /** Ids of the team's players, in the order in which they run. */
  runners: readonly number[];
  /** When the current turn ends. */
  until: number;
  teamFinishTime: number;
  told: string;
}

interface Now {
  team: Team;
  leg: Leg;
  index: number;
}

/** Returns the legs that a team's nth member runs if nobody makes a mistake, for example "1,4,7". */
export const legsOf = (place: number): string =>
  Array.from({ length: LEG_COUNT / TEAM_SIZE }, (_, i) => place + 1 + i * TEAM_SIZE).join();

/**
 * The relay. Each team answers through one runner at a time. Every answer passes the baton on, so that nobody waits
 * long, but only a right answer brings the team to the next leg.
 */
export class Relay implements Game {
  private readonly teams = new Map<number, Team>();
  private readonly idle = new Set<number>();

  constructor(
    private readonly players: ReadonlyMap<number, Player>,
    private readonly templates: readonly ContestTemplate[],
    /** `heart`: lives of each player, or 0 if nobody can lose any. */
    { players: saved, starttime, heart }: { players: readonly SavedPlayer[]; starttime: number; heart: number },
  ) {
    this.startsAt = starttime;
    this.lives = heart || Infinity;
    for (const group of new Set(saved.map((player) => player.group))) {
      const runners = saved.filter((player) => player.group === group).map(({ id }) => id);
      const legs = Array.from({ length: LEG_COUNT + 1 }, (): Leg => ({
        status: 'wait',
        userId: 0,
        since: Infinity,
        answered: 0,
      }));
      const team: Team = { legs, runners, until: Infinity, teamFinishTime: Infinity, told: '' };
      this.teams.set(group, team);
      this.start(team, 0, runners[0]!, starttime);
    }
  }

  private readonly lives: number;
  private readonly startsAt: number;

  /** Robots have no lives to lose. Otherwise their team mates would have to run more, and would lose more lives. */
  isOut({ robot, wrong }: Player): boolean {
    return !robot && wrong >= this.lives;
  }

  /** Returns the players who can still run. Robots don't go on without the children of their team. */
  private left(runners: readonly number[]): number[] {
    const players = runners.map((id) => this.players.get(id)!);
    const children = players.filter(({ robot }) => !robot);
    if (children.length && children.every((player) => this.isOut(player))) return [];
    return players.filter((player) => !this.isOut(player)).map(({ id }) => id);
  }

  /** Gives the baton to `runner`. The others follow in their order. */
  private start(team: Team, index: number, runner: number, from: number): void {
    const { legs, runners } = team;
    // If the first runner is away, a team mate gets the baton before the round has started.
    const at = Math.max(from, this.startsAt);
    const first = runners.indexOf(runner);
    const order = this.left([...runners.slice(first), ...runners.slice(0, first)]);
    legs.slice(index).forEach((leg, i) => (leg.userId = order[i % order.length] ?? runner));
    const leg = legs[index]!;
    leg.status = 'run';
    leg.since = at;
    leg.answered = answersOf(this.players.get(leg.userId)!);
    team.until = order.length ? at + (this.idle.has(leg.userId) ? IDLE_TURN : LONGEST_TURN) : Infinity;
  }

  private running({ group }: { group: number }): Now | undefined {
    const team = this.teams.get(group);
    const index = team?.legs.findIndex(({ status }) => status === 'run') ?? -1;
    return index < 0 ? undefined : { team: team!, leg: team!.legs[index]!, index };
  }

  isOpen(player: Player, slot: number, at: number): boolean {
    const now = this.running(player);
    if (now?.leg.userId !== player.id || answersOf(player) > now.leg.answered) return false;
    // An answer from an earlier turn may arrive together with the answer of this turn. Only the latter counts.
    if (at < now.leg.since) return false;
    return this.templates[slot]?.batonIndex === now.index + 1;
  }

  isExtra(slot: number): boolean {
    return isHonour(this.templates[slot]!);
  }

  turn(player: Player): { slot: number; since: number } | undefined {
    const now = this.running(player);
    // A team that has lost all its lives gets no more questions.
    if (now?.leg.userId !== player.id || now.team.until === Infinity) return undefined;
    const slot = this.templates.findIndex(({ batonIndex }, i) => batonIndex === now.index + 1 && !player.slots.has(i));
    return slot < 0 ? undefined : { slot, since: Math.max(now.leg.since, player.lastModifyTime) };
  }

  note(player: Player, { r, at }: SavedAnswer): void {
    const now = this.running(player);
    if (!r || now?.leg.userId !== player.id) return;
    this.idle.delete(player.id);
    this.pass(now, at, r === 'T');
  }

  /** Passes the baton to the next player, who runs the next leg, or the same leg again after a mistake. */
  private pass({ team, leg, index }: Now, at: number, isDone = false): void {
    const { runners } = team;
    const isLast = index === LEG_COUNT;
    if (isDone && !isLast) leg.status = 'finish';
    if (isDone && index === LEG_COUNT - 1) team.teamFinishTime = at;
    const next = runners[(runners.indexOf(leg.userId) + 1) % runners.length]!;
    this.start(team, isDone && !isLast ? index + 1 : index, next, at);
  }

  /** Lets a player take the baton over from a team mate. */
  move({ userId, kind }: Move, at: number): void {
    const player = this.players.get(userId);
    const now = player && this.running(player);
    if (kind === 'runner' && now) this.start(now.team, now.index, userId, at);
  }

  next(): { t: number; run: () => void } | undefined {
    let first: { t: number; run: () => void } | undefined;
    for (const group of this.teams.keys()) {
      const now = this.running({ group })!;
      const t = now.team.until + ARRIVAL;
      if (t === Infinity || (first && first.t <= t)) continue;
      first = {
        t,
        run: () => {
          const { userId } = now.leg;
          if (!this.idle.delete(userId)) this.idle.add(userId);
          this.pass(now, t);
        },
      };
    }
    return first;
  }

  isOver(now: number): boolean {
    const teams = [...this.teams.values()];
    const first = Math.min(...teams.map((team) => team.teamFinishTime));
    const hasEnded = (team: Team) => team.until === Infinity;
    const isIn = (team: Team) => team.teamFinishTime <= now || hasEnded(team);
    // Once a team is in, nobody waits for teams without answers. They have left, or put their phones down. The only
    // child with lives may also be offline.
    const lastAnswer = (id: number) => Math.max(this.startsAt, this.players.get(id)!.lastModifyTime);
    const isAsleep = ({ runners }: Team) => runners.every((id) => now - lastAnswer(id) > SILENCE);
    const isDone = (team: Team) => isIn(team) || (teams.some(isIn) && isAsleep(team));
    // Nobody wants to watch a race of robots.
    const withChildren = teams.filter(({ runners }) => runners.some((id) => !this.players.get(id)!.robot));
    const isLost = withChildren.length > 0 && withChildren.every(hasEnded);
    return isLost || teams.every(isDone) || now >= first + LAST_CHANCE;
  }

  news(full: boolean): News[] {
    const data = [...this.teams].flatMap(([group, { legs, until, teamFinishTime, ...team }]) => {
      const isIn = teamFinishTime < Infinity;
      const status = {
        group,
        baton: legs.slice(0, LEG_COUNT).map(({ status, userId }): BatonLeg => ({ status, userId })),
        until: until < Infinity ? until : 0,
        ...(isIn && { teamFinishTime, honoured: legs[LEG_COUNT]!.userId }),
      };
      const text = JSON.stringify(status);
      if (!full && text === team.told) return [];
      if (!full) this.teams.get(group)!.told = text;
      return [status];
    });
    return data.length ? [{ event: 'SERVER_BATON', data }] : [];
  }

  replace(awayFor: (id: number) => number): Move[] {
    return [...this.teams.values()].flatMap(({ legs, runners }): Move[] => {
      const runner = legs.find(({ status }) => status === 'run')!.userId;
      if (awayFor(runner) < PATIENCE) return [];
      const first = runners.indexOf(runner);
      const mate = this.left([...runners.slice(first), ...runners.slice(0, first)]).find((id) => awayFor(id) === 0);
      return mate === undefined ? [] : [{ userId: mate, kind: 'runner', data: {} }];
    });
  }
}
