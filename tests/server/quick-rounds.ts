// Simulates whole contest rounds with different kinds of children, without their phones. It is used to balance the
// rooms.
import type { ContestReply, RankFinishRow, TeamBatonStatus } from '../../protocol/contest/events';
import { asksPairs, classKindOf, type ClassKind } from '../../protocol/contest/kinds';
import { ranked } from '../../protocol/contest/order';
import { raced } from '../../protocol/contest/relay';
import { LEAD_IN, getCurrentLevelAndTemplate } from '../../protocol/contest/schedule';
import type { Question } from '../../protocol/records';
import { COLUMNS, tableSums, tableTerms } from '../../protocol/sums';
import { randomFrom, type Random } from '../../server/questions/chance';
import { roomOf, type RoomName } from '../headless/rooms';
import { IN_MEMORY, Store } from '../../server/store';
import { createRound } from '../../server/contest/create-round';
import { ContestStorage } from '../../server/contest/storage';
import { Round, type Player, type SavedAnswer, type SavedPlayer } from '../../server/contest/round';
import { rooms } from '../../server/contest/settings';

export interface Child {
  id: number;
  /** Share of right answers. */
  right: number;
  /** Milliseconds from seeing a question to answering it. `Infinity`: never answers. */
  pace: number;
  /** Place and role in the castle. By default they are assigned at random. */
  post?: { pointId: number; roleId: number };
}

/**
 * Milliseconds for which a page shows a right answer, a wrong one, and another wrong one in a row, before the next
 * question.
 */
type Seal = readonly [right: number, wrong: number, again?: number];
const seals: Record<ClassKind | 'relay' | 'digitChoiceBead' | 'formulaOpt', Seal> = {
  digitChoiceBead: [500, 3000],
  formulaOpt: [500, 3000],
  relay: [500, 3000],
  virus: [900, 1700, 6000],
  tower: [900, 1500],
  teamWatch: [600, 1700],
  bigStomachKing: [0, 0],
  ski: [0, 0],
  findFriendView: [0, 2000, 6000],
  link: [0, 1500, 6000],
  pK: [500, 1500],
};
const sealOf = (game: string): Seal => (game in seals ? seals[game as keyof typeof seals] : [500, 1500]);
const TICK = 100;

interface Played {
  round: Round;
  list: RankFinishRow[];
  /**
   * Returns the place of a child or its team, from 1. With equal points, all get the better place. `last`: nobody is
   * behind.
   */
  placeOf(id: number): { place: number; last: boolean };
  /** For each child, the periods without a question, in milliseconds. */
  waits: ReadonlyMap<number, readonly number[]>;
}

interface Turn {
  slot: number;
  seen: number;
  due: number;
  /** When the page shows the next question. */
  free: number;
  missed: boolean;
}

/** A school with contest rooms. */
export class QuickRounds {
  private readonly store = new Store(IN_MEMORY);
  private readonly storage = new ContestStorage(this.store, 0);
  private now = 1_700_000_000_000;

  constructor(private readonly random: Random = randomFrom(1)) {
    this.store.add('schools', { name: '' });
    for (const { id } of rooms) this.store.add('pkRooms', { id, schoolId: 1 });
  }

  close(): void {
    this.store.close();
  }

  /** Plays one round, up to its final ranking. */
  async play(name: RoomName, children: readonly Child[], { hasTeacher = false } = {}): Promise<Played> {
    const { storage, random, store } = this;
    const room = roomOf(name);
    const { teams, gameSettings } = room.settings;
    this.now += 60_000;
    const seats = children.map(({ id }, i): SavedPlayer => ({
      id,
      name: `P${id}`,
      avatar: '',
      group: teams && (i % teams) + 1,
      batonIndex: '',
    }));
    const saved = createRound({ now: () => this.now, random, storage }, room, seats, { hasTeacher, mode: '' });
    saved.roundId = storage.newRound(saved);
    const round = new Round(saved);
    for (const { id, post } of children) {
      const move = { userId: id, kind: 'role', data: { ...post } };
      if (!post || !round.game?.takes?.(move)) continue;
      storage.addMove(saved.roundId, move, this.now);
      round.move(move, this.now);
    }

    const turns = new Map(
      children.map(({ id }): [number, Turn] => [id, { slot: -1, seen: 0, due: 0, free: 0, missed: false }]),
    );
    const answers: SavedAnswer[] = [];
    const waits = new Map(children.map(({ id }): [number, number[]] => [id, [0]]));
    const give = (child: Child, given: readonly ContestReply[]) => {
      for (const answer of round.judge(child.id, given, { now: this.now })) {
        answers.push(answer);
        round.apply(answer);
      }
    };
    /** Hands in the cells that a child has filled when a level ends. */
    const handIn = (child: Child) => {
      const { slot, seen, due } = turns.get(child.id)!;
      if (round.game || round.templates[slot]?.group !== 'table' || round.players.get(child.id)!.slots.has(slot))
        return;
      const ua = this.fill(round, slot, child.right, (this.now - seen) / (due - seen));
      give(
        child,
        Array.from({ length: COLUMNS }, (_, i) => ({ slot: slot + i, ua, m: this.now - seen, at: this.now })),
      );
    };
    const isThere = (id: number) => children.some((child) => child.id === id && child.pace < Infinity);
    while (!round.isOver(this.now, isThere)) {
      this.now += TICK;
      round.advance(this.now);
      for (const move of round.game?.replace?.(() => 0) ?? []) {
        storage.addMove(saved.roundId, move, this.now);
        round.move(move, this.now);
      }
      for (const child of children) {
        const player = round.players.get(child.id)!;
        const turn = turns.get(child.id)!;
        const slot = this.slotOf(round, player);
        const waited = waits.get(child.id)!;
        if (slot !== undefined && waited.at(-1)) waited.push(0);
        else if (slot === undefined && round.starttime && this.now >= round.starttime + LEAD_IN)
          waited[waited.length - 1]! += TICK;
        if (slot === undefined || child.pace === Infinity || this.now < turn.free) continue;
        const { group, type, time = 0 } = round.templates[slot]!;
        // Milliseconds for which the question is shown before it can be answered.
        const flashed =
          Math.max(0, time) * (['light', 'doubleCal'].includes(group) ? saved.questions[slot]!.q.split(',').length : 1);
        // Flashed sums are solved while they are shown. Two of them need two answers.
        const flashes = { light: 0.6, doubleCal: 1.2 };
        const sums = group === 'table' ? workOf(round, slot) : (flashes[group as 'light'] ?? 1);
        const think = () => flashed + sums * child.pace * (0.7 + 0.6 * random());
        if (slot !== turn.slot) {
          turn.slot = slot;
          turn.seen = this.now;
          turn.due = this.now + think();
        }
        if (this.now < turn.due) continue;
        const isRight = random() < Math.max(child.right, luckOf(saved.questions[slot]!, type, group));
        const [right, wrong, again = wrong] = sealOf(gameSettings.gameType || group);
        turn.free = this.now + (isRight ? right : turn.missed ? again : wrong);
        turn.missed = !isRight;
        turn.due = turn.free + think();
        if (!isRight && asksPairs(group)) continue;
        const count = ['findFriendView', 'doubleCal'].includes(group) ? 2 : group === 'table' ? COLUMNS : 1;
        const cells = group === 'table' ? this.fill(round, slot, child.right) : '';
        const given = Array.from({ length: count }, (_, i) => ({
          slot: slot + i,
          ua: cells || (isRight ? saved.questions[slot + i]!.a : '0.5'),
          m: this.now - turn.seen,
          at: this.now,
        }));
        give(child, given);
      }
    }
    children.forEach(handIn);
    round.endedAt = this.now;
    const { roundId } = saved;
    store.together(() => answers.forEach((answer) => store.add('pkAnswers', { roundId, ...answer })));
    const list = await storage.finish(round);
    return { round, list, waits, placeOf: (id) => placeOf(round, id) };
  }

  /** Returns the question that a child currently has. */
  private slotOf(round: Round, player: Player): number | undefined {
    if (round.game) {
      const turn = round.game.turn(player);
      return turn && turn.since <= this.now ? turn.slot : undefined;
    }
    const { starttime, templates } = round;
    if (this.now < starttime + LEAD_IN) return undefined;
    const { levelSettings } = round.saved.gameSettings;
    const level = levelSettings && getCurrentLevelAndTemplate(starttime, levelSettings, this.now);
    if (level?.remainGrassTime) return undefined;
    const slot = templates.findIndex(
      ({ levelIndex }, i) => !player.slots.has(i) && (!level || levelIndex === level.levelIndex),
    );
    return slot < 0 ? undefined : slot;
  }

  /** Fills a part of a table. Each cell is right or wrong separately. */
  private fill(round: Round, slot: number, right: number, part = 1): string {
    const sums = [...tableAt(round, slot)];
    const cells = sums.map(([name, sum], i) => [name, i < part * sums.length && this.random() < right ? sum : '']);
    return JSON.stringify(Object.fromEntries(cells));
  }
}

/** Returns the share of answers that are right by chance: a half with two choices, a quarter with four. */
function luckOf({ a, o }: Question, type: string | undefined, group: string): number {
  if (/^[EN]$/.test(a)) return 0.5;
  return o || type === 'option' || classKindOf(group)?.asks === 'choices' ? 0.25 : 0;
}

/** Returns how many sums of three numbers take as long as a table. The total only needs the sums of the columns. */
const workOf = ({ saved }: Round, slot: number) =>
  [...tableTerms(saved.questions.slice(slot, slot + COLUMNS).map(({ q }) => q.split(','))).values()].reduce(
    (sum, { length }) => sum + Math.min(3, length) / 3,
    0,
  );

const tableAt = ({ saved }: Round, slot: number) =>
  tableSums(saved.questions.slice(slot, slot + COLUMNS).map(({ q }) => q.split(',')));

function placeOf({ game, players, saved }: Round, id: number): { place: number; last: boolean } {
  const { group } = players.get(id)!;
  if (saved.gameSettings.gameType === 'relay') {
    const teams = game!.news(true)[0]!.data as TeamBatonStatus[];
    const place = raced(teams).findIndex((team) => team.group === group) + 1;
    return { place, last: place === teams.length };
  }
  const isPair = saved.pkType === 1 && group > 0;
  const order = ranked([...players.values()].filter((player) => !isPair || player.group === group));
  if (isPair || !group) {
    const index = order.findIndex((player) => player.id === id);
    return { place: index + 1, last: index === order.length - 1 };
  }
  const sumOf = (team: number) => order.reduce((sum, player) => sum + (player.group === team ? player.score : 0), 0);
  const sums = [...new Set(order.map((player) => player.group))].map(sumOf);
  const own = sumOf(group);
  return { place: sums.filter((one) => one > own).length + 1, last: sums.every((one) => one >= own) };
}
