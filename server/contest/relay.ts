import type { BatonLeg, ContestTemplate } from '../../protocol/contest/events';
import { LEG_NEEDS, LONGEST_LEG } from '../../protocol/contest/relay';
import type { Game, Move, News } from './game';
import type { Player, SavedAnswer, SavedPlayer } from './round';

export const TEAM_SIZE = 3;
const LEG_COUNT = 6;
/** So long after the first team the others may still come in. */
const LAST_CHANCE = 60_000;
/** A runner whose phone is gone for so long hands the baton to a team mate. */
const PATIENCE = 5000;

interface Leg extends BatonLeg {
  since: number;
}

interface Team {
  legs: Leg[];
  teamFinishTime: number;
  told: string;
}

/** The legs that the nth member of a team runs: "1,4". */
export const legsOf = (place: number): string =>
  Array.from({ length: LEG_COUNT / TEAM_SIZE }, (_, i) => place + 1 + i * TEAM_SIZE).join();

/** Each team answers through one runner at a time. */
export class Relay implements Game {
  private readonly teams = new Map<number, Team>();

  constructor(
    private readonly players: ReadonlyMap<number, Player>,
    private readonly templates: readonly ContestTemplate[],
    saved: readonly SavedPlayer[],
    starttime: number,
  ) {
    for (const group of new Set(saved.map((player) => player.group))) {
      const legs = Array.from({ length: LEG_COUNT }, (_, i): Leg => {
        const runs = ({ batonIndex }: SavedPlayer) => batonIndex.split(',').includes(String(i + 1));
        const runner = saved.find((player) => player.group === group && runs(player));
        return { status: 'wait', userId: runner?.id ?? 0, right: 0, since: Infinity };
      });
      legs[0] = { ...legs[0]!, status: 'run', since: starttime };
      this.teams.set(group, { legs, teamFinishTime: Infinity, told: '' });
    }
  }

  private running({ group }: { group: number }): { team: Team; leg: Leg; index: number } | undefined {
    const team = this.teams.get(group);
    const index = team?.legs.findIndex(({ status }) => status === 'run') ?? -1;
    return index < 0 ? undefined : { team: team!, leg: team!.legs[index]!, index };
  }

  private slotsOf = (index: number) =>
    this.templates.flatMap(({ batonIndex }, slot) => (batonIndex === index + 1 ? [slot] : []));

  isOpen(player: Player, slot: number): boolean {
    const now = this.running(player);
    return now?.leg.userId === player.id && this.templates[slot]?.batonIndex === now.index + 1;
  }

  turn(player: Player): { slot: number; since: number } | undefined {
    const now = this.running(player);
    if (now?.leg.userId !== player.id) return undefined;
    const slot = this.slotsOf(now.index).find((one) => !player.slots.has(one));
    return slot === undefined ? undefined : { slot, since: Math.max(now.leg.since, player.lastModifyTime) };
  }

  note(player: Player, { r, at }: SavedAnswer): void {
    const now = this.running(player);
    if (!r || now?.leg.userId !== player.id) return;
    if (r === 'T') now.leg.right++;
    if (now.leg.right >= LEG_NEEDS) this.pass(now, at);
  }

  private pass({ team, leg, index }: { team: Team; leg: Leg; index: number }, at: number): void {
    leg.status = 'finish';
    const next = team.legs[index + 1];
    if (next) {
      next.status = 'run';
      next.since = at;
    } else team.teamFinishTime = at;
  }

  /** Somebody takes the running leg over from a team mate. */
  move({ userId, kind }: Move, at: number): void {
    const player = this.players.get(userId);
    const now = player && this.running(player);
    if (kind !== 'runner' || !now) return;
    now.leg.userId = userId;
    now.leg.since = at;
  }

  next(): { t: number; run: () => void } | undefined {
    const times = [...this.teams.keys()].flatMap((group) => {
      const now = this.running({ group });
      return now ? [{ t: now.leg.since + LONGEST_LEG, run: () => this.pass(now, now.leg.since + LONGEST_LEG) }] : [];
    });
    return times.reduce<(typeof times)[number] | undefined>((a, b) => (a && a.t <= b.t ? a : b), undefined);
  }

  isOver(now: number): boolean {
    const finished = [...this.teams.values()].map(({ teamFinishTime }) => teamFinishTime);
    return finished.every((at) => at <= now) || now >= Math.min(...finished) + LAST_CHANCE;
  }

  news(full: boolean): News[] {
    const data = [...this.teams].flatMap(([group, team]) => {
      const baton = team.legs.map(({ status, userId, right }): BatonLeg => ({ status, userId, right }));
      const text = JSON.stringify(baton);
      if (!full && text === team.told) return [];
      if (!full) team.told = text;
      const now = this.running({ group });
      return [
        { group, baton, ...(now ? { until: now.leg.since + LONGEST_LEG } : { teamFinishTime: team.teamFinishTime }) },
      ];
    });
    return data.length ? [{ event: 'SERVER_BATON', data }] : [];
  }

  replace(awayFor: (id: number) => number): Move[] {
    return [...this.teams.keys()].flatMap((group): Move[] => {
      const runner = this.running({ group })?.leg.userId;
      if (runner === undefined || awayFor(runner) < PATIENCE) return [];
      const mates = [...this.players.values()].filter((player) => player.group === group && player.id !== runner);
      const mate = mates.find(({ id }) => awayFor(id) === 0);
      return mate ? [{ userId: mate.id, kind: 'runner', data: {} }] : [];
    });
  }
}
