import {
  closed,
  LONGEST_ANSWER,
  teamNames,
  type ContestReply,
  type PageEvents,
  type RoomState,
  type RoundPlan,
  type ServerEvents,
  type StudentRankRow,
} from '../../protocol/contest/events';
import { hasRoom } from '../shares';
import { isFull, noteTrouble, wordsFor } from '../trouble';
import { deal, lateMate, latePair, playerOf, smallestTeam } from './deal';
import type { Finished, Keep } from './keep';
import type { Move } from './game';
import { Members, SILENCE, SLOW, type Line, type Member, type Person } from './members';
import { PACE_SPAN, Round, start, type SavedPlayer } from './round';
import type { ContestRoom } from './settings';

/** What a room needs of the world; tests bring their own clock and chance. */
export interface World {
  now: () => number;
  random: () => number;
  keep: Keep;
}

/** Who loses the connection keeps the seat for so long; in a round until its end. */
const SEAT_KEPT = 60_000;
/** So long after the first tap the round starts without those who haven't tapped. */
const PATIENCE = 15_000;
/** Between two rankings; a large class gets them less often. */
const rankPause = (phones: number) => Math.max(334, phones * 10);
const NEWS_PAUSE = 200;
/** Answers given before the end may still be on their way. */
const SETTLING = 2000;
/** After a restart phones come back within seconds, and after a cut line they send what they couldn't. */
const RETURNING = 10_000;
/** What couldn't be written is tried again after this time. */
const RETRY = 10_000;
/** A phone gives up a line that doesn't carry for so long. */
const LONGEST_DELAY = 15_000;
/** So long a result is shown to who opens the page anew. */
const RESULT_KEPT = 60_000;
/** And so long to whose phone was away at the round's end. */
const AWAY_KEPT = 600_000;
/** Nobody is left in the room: its round ends then. */
const DESERTED = 300_000;
/** A line on which so many bytes wait is given up. */
const STUCK = 1_000_000;

/** Numbers as phones may send them: nothing that only turns into one, and nothing endless. */
const isNumber = (value: unknown): value is number => Number.isFinite(value) && (value as number) >= 0;

function isAnswer(answer: Partial<ContestReply> | null, slots: number): answer is ContestReply {
  const { slot, ua, m, at } = answer ?? {};
  return (
    isNumber(slot) && Number.isInteger(slot) && slot < slots && typeof ua === 'string' && isNumber(m) && isNumber(at)
  );
}

type Handler = { [Event in keyof PageEvents]?: (member: Member, data: PageEvents[Event]) => unknown };

export class Room {
  private readonly members: Members;
  private round?: Round;
  /** The last one for which answers came late. */
  private earlier?: Round;
  /** The round's end is being written, or it is over. */
  private state: 'none' | 'running' | 'finishing' | 'over' = 'none';
  /** When an ended round's list is written. */
  private finishAt = Infinity;
  /** A teacher has ended it. */
  private byTeacher = false;
  /** Children whose answers couldn't be kept: their phones send them again. */
  private readonly owed = new Set<number>();
  /** Late comers who couldn't be written down are tried again then. */
  private admitAt = 0;
  private troubleToldAt = -Infinity;
  private music = true;
  /** What the last round brought: who was away at its end hears it later. */
  private gains: Finished['gains'] = new Map();
  /** Whose phones were away at its end, until they have heard the result. */
  private readonly unheard = new Set<number>();
  private firstTap = 0;
  /** A teacher was there a moment ago. */
  private isTaught = false;
  private sentAt = 0;
  private sentState = '';
  private changed = false;
  private emptySince: number;
  private newsAt = 0;
  /** A game may fix the start later. */
  private startTold = 0;

  constructor(
    private readonly saved: ContestRoom,
    private readonly world: World,
  ) {
    this.members = new Members(world.now);
    this.emptySince = world.now();
  }

  private get isRelay(): boolean {
    return this.saved.settings.gameSettings.gameType === 'relay';
  }

  /** Goes on with the round that a stopped server has left. */
  restore(roundId: number): void {
    const { keep } = this.world;
    // Only the last one can still be played.
    if (this.round) void keep.finish(this.round).catch((error) => noteTrouble('contest', error));
    this.round = keep.round(roundId);
    if (!this.round) return;
    this.state = 'running';
    this.startTold = this.round.starttime;
    const now = this.world.now();
    this.round.advance(now);
    // Phones send what is missing before the end is counted.
    this.finishAt = this.round.isOver(now, () => true) ? now + RETURNING : Infinity;
    if (this.finishAt < Infinity) this.round.endedAt = now;
  }

  get id(): number {
    return this.saved.id;
  }

  get online(): number {
    return this.members.connected.length;
  }

  get isIdle(): boolean {
    return !this.members.size && !this.isRunning && !this.keepsResult(AWAY_KEPT, this.unheard.size > 0);
  }

  private get isRunning(): boolean {
    return this.state === 'running' || this.state === 'finishing';
  }

  private keepsResult(time: number, isWanted = true): boolean {
    return isWanted && this.state === 'over' && this.world.now() - this.round!.endedAt < time;
  }

  // ---- coming and going

  join(person: Person, line: Line, roundId: number | '', isReading = false): void {
    const now = this.world.now();
    const before = this.members.get(person.id);
    if (before?.line && before.line !== line) before.line.close(closed.elsewhere);
    const member: Member = {
      tapped: false,
      group: 0,
      behind: false,
      ...before,
      ...person,
      ...{ line, isReading },
      cameAt: now,
      heard: now,
      lostAt: 0,
      total: this.world.keep.total(person.id),
    };
    this.members.set(person.id, member);
    const isChild = person.viewPoint === 'student';
    if (isChild && !member.group) {
      // Robots count where they play.
      const others = this.isRunning ? [...this.round!.players.values()] : this.members.children;
      member.group = smallestTeam(
        others.filter(({ id }) => id !== person.id),
        this.saved.settings.teams,
      );
    }
    this.admit(member);

    const isNow = this.isRunning && roundId === this.round!.saved.roundId;
    const list = roundId && !isNow && this.world.keep.finishList(roundId, this.saved.id);
    if (list) this.members.tell(member, 'SERVER_FINISH', [list, { roundId }]);
    const gain = roundId === this.roundId && this.gains.get(person.id);
    if (list && gain) this.members.tell(member, 'SERVER_SCORE', gain);
    this.members.tell(member, 'SERVER_ROOM', { ...this.stateNow(), userId: person.id, viewPoint: person.viewPoint });
    this.members.tell(member, 'SERVER_RANK', { full: true, rows: this.rows() });
    // Who opens the page anew just after the end, or was away then, hasn't read the result.
    const isUnread = !roundId && this.keepsResult(this.unheard.has(person.id) ? AWAY_KEPT : RESULT_KEPT);
    this.unheard.delete(person.id);
    const unread = isUnread && this.round!.players.has(person.id);
    if (this.round && (this.isRunning || unread)) {
      const { saved, players } = this.round;
      const { roomId: _room, players: _players, castle: _castle, ...known } = saved;
      const plan = { ...known, starttime: this.round.starttime };
      const { starttime, time, mode } = plan;
      this.members.tell(
        member,
        'SERVER_ROUND',
        roundId === plan.roundId ? { roundId, starttime, time, mode } : (plan satisfies RoundPlan),
      );
      const own = players.get(person.id);
      if (own)
        this.members.tell(member, 'SERVER_ANSWERED', {
          roundId: plan.roundId,
          slots: [...own.slots],
          score: own.score,
        });
      this.tellGame(member);
    }
    if (unread) {
      this.members.tell(member, 'SERVER_FINISH', [
        this.world.keep.finishList(this.roundId)!,
        { roundId: this.roundId },
      ]);
      const own = this.gains.get(person.id);
      if (own) this.members.tell(member, 'SERVER_SCORE', own);
    }
    this.changed = true;
  }

  /** Who comes late plays too. The relay's teams are complete: there they watch. */
  private admit(member: Member): void {
    const { round } = this;
    if (!this.isRunning || this.isRelay || member.viewPoint !== 'student' || round!.players.has(member.id)) return;
    if (member.isReading) return;
    const strength = round!.saved.castle && this.world.keep.strength(member.id);
    const player = { ...playerOf(member), ...strength, since: this.world.now() };
    const { pairs, teams } = this.saved.settings;
    let players: SavedPlayer[] = [player];
    if (pairs) players = latePair(this.world, round!, player);
    else if (teams) players = lateMate(this.world, round!, player, teams);
    try {
      this.world.keep.addPlayers(round!.saved.roundId, players);
    } catch (error) {
      this.admitAt = this.world.now() + RETRY;
      return this.tellTrouble(error);
    }
    for (const one of players) round!.join(one);
    // Nobody has answered before they knew the questions.
    round!.reached.set(member.id, member.cameAt);
    // The result counts them where they played.
    if (teams) member.group = players[0]!.group;
    this.move(member, 'post', {});
  }

  private tellGame(member: Member): void {
    for (const { event, data } of this.round!.game?.news(true) ?? []) this.members.tell(member, event, data);
  }

  /** The connection has ended; `line` may be an older one than the member's. */
  leave(id: number, line: Line): void {
    const member = this.members.get(id);
    if (member?.line !== line) return;
    member.line = undefined;
    member.lostAt = this.world.now();
    this.changed = true;
  }

  /** Whether somebody plays in the round that runs. */
  has(id: number): boolean {
    return this.isRunning && this.round!.players.has(id);
  }

  get roundId(): number {
    return this.round?.saved.roundId ?? 0;
  }

  /** Players may throw roses and eggs. */
  get hasProps(): boolean {
    return !!this.saved.settings.props;
  }

  tellProp(id: number): void {
    const member = this.members.get(id);
    if (member) this.members.tell(member, 'SERVER_PROP', {});
  }

  /** Any frame tells that the phone is there. */
  heard(id: number): void {
    const member = this.members.get(id);
    if (!member) return;
    const now = this.world.now();
    if (now - member.heard >= SILENCE) this.changed = true;
    member.heard = now;
    this.reached(id, now - LONGEST_DELAY);
  }

  /** The phone's line has carried since `time`: what it had to say before is here. */
  reached(id: number, time: number): void {
    const member = this.members.get(id);
    if (this.state !== 'running' || !member || this.world.now() - member.cameAt < RETURNING || this.owed.has(id))
      return;
    const { reached } = this.round!;
    reached.set(id, Math.max(reached.get(id) ?? 0, time));
  }

  get isPlaying(): boolean {
    return this.state === 'running';
  }

  /** The child plays in another room now: the seat is free. */
  moved(id: number): void {
    const member = this.members.get(id);
    if (!member) return;
    member.line?.close(closed.elsewhere);
    member.line = undefined;
    member.lostAt = -Infinity;
    member.tapped = false;
    this.changed = true;
  }

  // ---- what phones say

  private readonly handlers: Handler = {
    READY: (member, { ready }) => {
      if (member.viewPoint !== 'student' || this.isRunning) return;
      // Whoever has used up their share of the disk begins none.
      member.tapped = ready === true && hasRoom(member.id);
      this.changed = true;
    },
    READING: (member, { on }) => {
      member.isReading = on === true;
      this.changed = true;
    },
    START: (member, { mode }) => {
      if (member.viewPoint !== 'teacher') return this.refuse(member, '只有老师可以开始');
      if (this.isRunning) return this.refuse(member, '比赛正在进行');
      if (!this.members.children.some(({ id }) => this.members.isReady(id)))
        return this.refuse(member, '还没有同学进来');
      this.begin(mode === 'test' ? 'test' : '');
    },
    END: (member, { roundId }) => {
      if (member.viewPoint !== 'teacher') return this.refuse(member, '只有老师可以结束比赛');
      if (this.state !== 'running' || roundId !== this.roundId || this.finishAt < Infinity) return;
      this.byTeacher = true;
      this.end(this.world.now());
    },
    MUSIC: (member, { on }) => {
      if (member.viewPoint !== 'teacher') return this.refuse(member, '只有老师可以开关音乐');
      this.music = on === true;
      this.members.tellAll('SERVER_MUSIC', { on: this.music });
    },
    ROLE: (member, { pointId, roleId }) => this.move(member, 'role', { pointId, roleId }),
    SKILL: (member, { n }) => this.move(member, 'skill', { n }),
    ANSWER: async (member, { roundId, answers }) => {
      const reply = await this.answer(member.id, roundId, answers);
      if (reply) this.members.tell(member, 'SERVER_ANSWERED', reply);
    },
  };

  private move({ id }: Member, kind: string, numbers: Record<string, number>): void {
    const { round } = this;
    if (this.state !== 'running' || !round?.game || !Object.values(numbers).every(Number.isInteger)) return;
    const move = { userId: id, kind, data: numbers };
    if (!round.players.has(id) || round.game.takes?.(move) === false) return;
    this.take(move);
  }

  /** What can't be kept doesn't happen: the round would be another one after a restart. */
  private take(move: Move): void {
    const round = this.round!;
    const now = this.world.now();
    try {
      this.world.keep.addMove(round.saved.roundId, move, now);
    } catch (error) {
      return this.tellTrouble(error);
    }
    round.move(move, now);
  }

  /** Unknown events and data of another form are ignored. */
  async receive(id: number, event: string, data: unknown): Promise<void> {
    const member = this.members.get(id);
    if (!member || !Object.hasOwn(this.handlers, event) || typeof data !== 'object' || !data) return;
    try {
      await this.handlers[event as keyof Handler]!(member, data as never);
    } catch (error) {
      // Nobody in the room is to blame for a full disk.
      if (!isFull(error)) throw error;
      this.tellTrouble(error);
    }
  }

  /** Something can't be written: the operator reads why, and the room hears of it from time to time. */
  private tellTrouble(error: unknown): void {
    noteTrouble('contest', error);
    const now = this.world.now();
    if (now - this.troubleToldAt < 3 * RETRY) return;
    this.troubleToldAt = now;
    this.members.tellAll('SERVER_REFUSED', { msg: wordsFor(error) });
  }

  private refuse(member: Member, msg: string): void {
    this.members.tell(member, 'SERVER_REFUSED', { msg });
  }

  /**
   * Stores a child's answers, of this round or an earlier one, and tells which ones are on the disk. Nothing when the
   * child didn't take part. `until`: from then on the child has been elsewhere.
   */
  async answer(
    userId: number,
    roundId: number,
    answers: readonly ContestReply[],
    until?: number,
  ): Promise<ServerEvents['SERVER_ANSWERED'] | undefined> {
    if (!Number.isSafeInteger(roundId) || !Array.isArray(answers)) return undefined;
    const { keep } = this.world;
    const now = this.world.now();
    const isCurrent = roundId === this.roundId;
    const known = isCurrent ? this.round!.reached.get(userId) : undefined;
    return keep.inTurn(userId, async () => {
      const round = this.roundOf(userId, roundId);
      const player = round?.players.get(userId);
      if (!round || !player || player.robot) {
        if (isCurrent) this.owed.add(userId);
        return undefined;
      }
      const given = new Map<number, ContestReply>();
      for (const one of answers as (Partial<ContestReply> | null)[])
        if (isAnswer(one, round.templates.length) && !given.has(one.slot))
          given.set(one.slot, {
            slot: one.slot,
            ua: one.ua.slice(0, LONGEST_ANSWER),
            m: Math.round(one.m),
            at: Math.round(one.at),
          });
      const since = known ?? round.reached.get(userId);
      const others = keep.elsewhere(userId, roundId, round.starttime - PACE_SPAN);
      const judged = round.judge(userId, [...given.values()], { now, since, until, others });
      const late = judged.filter(({ r, slot, at }) => !r && !round.isAsked(player, slot, at)).length;
      if (isCurrent) this.owed.add(userId);
      for (const saved of await keep.answers(round, judged, this.world.now)) {
        round.advance(saved.seen);
        round.apply(saved);
      }
      if (isCurrent) this.owed.delete(userId);
      this.changed ||= isCurrent;
      return { roundId, slots: [...given.keys()], score: player.score, ...(late && { late }) };
    });
  }

  private roundOf(userId: number, roundId: number): Round | undefined {
    if (roundId === this.roundId) return this.round;
    const { keep } = this.world;
    if (roundId !== this.earlier?.saved.roundId && keep.hasPlayed(userId, roundId, this.saved.id))
      this.earlier = keep.round(roundId);
    return roundId === this.earlier?.saved.roundId ? this.earlier : undefined;
  }

  // ---- a round

  private begin(mode: '' | 'test'): void {
    const { keep } = this.world;
    const { hasTeacher } = this.members;
    // Who still reads the last result joins later; the relay's teams keep a seat, and mates run meanwhile.
    const isWanted = ({ isReading }: Member) => !isReading || hasTeacher || this.isRelay;
    const children = this.members.children.filter(isWanted);
    const saved = deal(this.world, this.saved, children, { hasTeacher, mode });
    if (this.hasProps) keep.fillProps(children.map(({ id }) => id));
    saved.roundId = keep.newRound(saved);

    this.round = new Round(saved);
    this.state = 'running';
    this.byTeacher = false;
    this.owed.clear();
    this.startTold = saved.starttime;
    this.newsAt = 0;
    this.finishAt = Infinity;
    this.firstTap = 0;
    for (const member of children) member.tapped = false;
    const { roomId: _room, players: _players, castle: _castle, ...told } = saved;
    this.members.tellAll('SERVER_ROUND', told);
    this.sendRank(true);
    this.tellNews();
  }

  private async finish(): Promise<void> {
    const round = this.round!;
    const { roundId } = round.saved;
    this.state = 'finishing';
    const isAbsent = ({ id, isReading }: Member) => isReading && !round.players.get(id)?.slots.size;
    round.absent = this.members.children.filter(isAbsent).map(({ id }) => id);
    try {
      const { list, gains } = await this.world.keep.finish(round);
      this.state = 'over';
      this.gains = gains;
      this.unheard.clear();
      for (const { id, robot } of round.players.values())
        if (!robot && !this.members.get(id)?.line) this.unheard.add(id);
      this.sendRank();
      this.members.tellAll('SERVER_FINISH', [list, { roundId, ...(this.byTeacher && { byTeacher: true }) }]);
      for (const [id, score] of gains) {
        const member = this.members.get(id);
        if (member) this.members.tell(member, 'SERVER_SCORE', score);
        if (member) member.total = score.score + score.gain;
      }
    } catch (error) {
      // Nothing is lost, and it is tried again.
      this.tellTrouble(error);
      this.finishAt = this.world.now() + RETRY;
      this.state = 'running';
    }
    this.changed = true;
  }

  // ---- time

  /** Called several times a second while the room is in use. */
  tick(): void {
    const now = this.world.now();
    for (const member of this.members.values()) {
      if (member.line && now - member.heard >= SILENCE) member.line.close();
      const isPlaying = this.isRunning && this.round!.players.has(member.id);
      if (!member.line && !isPlaying && now - member.lostAt >= SEAT_KEPT) {
        this.members.delete(member.id);
        this.changed = true;
      }
    }
    if (this.members.connected.length) this.emptySince = now;
    if (this.isRunning && now >= this.admitAt) for (const member of this.members.connected) this.admit(member);
    if (this.state === 'running') this.play(now);
    else if (!this.isRunning) this.wait(now);
    const state = JSON.stringify(this.stateNow());
    if (state !== this.sentState) {
      this.sentState = state;
      this.members.tellAll('SERVER_ROOM', this.stateNow());
    }
    if (this.changed && now - this.sentAt >= rankPause(this.online)) this.sendRank();
    for (const member of this.members.connected) {
      if (member.line!.waiting > STUCK) member.line!.close();
      else if (member.behind && member.line!.waiting < SLOW / 2) {
        member.behind = false;
        this.members.tell(member, 'SERVER_RANK', { full: true, rows: this.rows() });
        if (this.isRunning) this.tellGame(member);
      }
    }
  }

  private play(now: number): void {
    const round = this.round!;
    const { members } = this;
    // Nobody waits for who isn't back from the last result.
    const awayFor = (id: number) => (members.get(id)?.isReading ? Infinity : members.awayFor(id));
    const isThere = (id: number) => members.isReady(id) && !members.get(id)!.isReading;
    if (round.advance(now)) this.changed = true;
    for (const move of round.game?.replace?.(awayFor) ?? []) this.take(move);
    this.tellNews();
    if (this.finishAt === Infinity && (round.isOver(now, isThere) || now - this.emptySince >= DESERTED)) this.end(now);
    if (now >= this.finishAt) void this.finish();
  }

  private end(now: number): void {
    this.round!.endedAt = now;
    this.finishAt = now + SETTLING;
  }

  private tellNews(): void {
    const { round } = this;
    const now = this.world.now();
    if (!round?.game || now - this.newsAt < NEWS_PAUSE) return;
    this.newsAt = now;
    if (round.starttime !== this.startTold) {
      this.startTold = round.starttime;
      const { roundId, time, mode } = round.saved;
      this.members.tellAll('SERVER_ROUND', { roundId, starttime: round.starttime, time, mode });
    }
    for (const { event, data } of round.game.news(false)) this.members.tellAll(event, data);
  }

  /** Without a teacher a round starts when all have tapped, or a while after the first has. */
  private wait(now: number): void {
    // Who was ready for a teacher's round says so again for one without.
    if (this.isTaught && !this.members.hasTeacher) {
      for (const member of this.members.children) member.tapped = false;
      this.changed = true;
    }
    this.isTaught = this.members.hasTeacher;
    const there = this.members.children.filter(({ id }) => this.members.isReady(id));
    const tapped = there.filter((member) => member.tapped);
    if (this.members.hasTeacher || !tapped.length) this.firstTap = 0;
    else {
      this.firstTap ||= now;
      if (tapped.length === there.length || now - this.firstTap >= PATIENCE) this.beginAlone();
    }
  }

  private beginAlone(): void {
    try {
      this.begin('');
    } catch (error) {
      // They can tap again.
      for (const member of this.members.children) member.tapped = false;
      this.changed = true;
      this.tellTrouble(error);
    }
  }

  // ---- what phones hear

  private stateNow(): RoomState {
    const { name, settings } = this.saved;
    return {
      name,
      gameType: settings.gameSettings.gameType ?? '',
      teams: this.isRelay ? 0 : settings.teams,
      teacher: this.members.hasTeacher,
      music: this.music,
      readyUntil: this.firstTap && !this.isRunning ? this.firstTap + PATIENCE : 0,
    };
  }

  /** The last round's figures stay until the next one begins. */
  private rows(): StudentRankRow[] {
    const players = this.round?.players;
    // Who still reads the last result isn't placed in a round that began without them.
    const isPlaced = ({ id, isReading }: Member) => !isReading || !this.isRunning || players!.has(id);
    const children = this.members.children.filter(isPlaced).map((member): StudentRankRow => {
      const player = players?.get(member.id);
      const { right, wrong, score, usetime, lastU, lastAnswerAt, lastModifyTime } = player ?? start;
      return {
        id: member.id,
        name: member.name,
        avatar: member.avatar,
        // Who came after the relay's start watches, and isn't placed.
        ...this.teamOf(this.isRelay ? (player?.group ?? 0) : (this.isRunning && player?.group) || member.group),
        batonIndex: player?.batonIndex ?? '',
        ...{ right, wrong, score, usetime, lastU, lastAnswerAt, lastModifyTime },
        ready: this.members.isReady(member.id),
        linkAndReady: member.tapped,
        total: member.total,
      };
    });
    const others = [...(players?.values() ?? [])]
      .filter(({ id, robot }) => (robot || this.isRunning) && !this.members.has(id))
      .map(({ slots: _slots, times: _times, action: _action, group, ...player }): StudentRankRow => ({
        ...player,
        ...this.teamOf(group),
        ready: Boolean(player.robot),
        linkAndReady: Boolean(player.robot),
        total: 0,
      }));
    return [...children, ...others];
  }

  private teamOf(group: number): { group: number; groupName: string } {
    return { group, groupName: this.isRelay && group ? `第${group}队` : (teamNames[group - 1] ?? '') };
  }

  private sendRank(full = false): void {
    this.sentAt = this.world.now();
    this.changed = false;
    this.members.tellRank(this.rows(), full);
  }
}
