import {
  closed,
  longestAnswer,
  mostAnswers,
  teamNames,
  type ContestAnswer,
  type PageEvents,
  type RankChange,
  type RoomState,
  type RoundPlan,
  type ServerEvents,
  type StudentRankRow,
} from '../../protocol/contest/events';
import { deal, playerOf, smallestTeam } from './deal';
import type { Finished, Keep, SavedRoom } from './keep';
import { Round, start } from './round';

/** A phone's connection. */
export interface Line {
  send(text: string): void;
  /** Bytes that haven't gone out yet. */
  readonly waiting: number;
  close(code?: number): void;
}

export interface Person {
  id: number;
  name: string;
  avatar: string;
  viewPoint: 'student' | 'teacher';
}

/** What a room needs of the world; tests bring their own clock and chance. */
export interface World {
  now: () => number;
  random: () => number;
  keep: Keep;
}

interface Member extends Person {
  line?: Line;
  /** When the last frame came, and since when there is no connection. */
  heard: number;
  lostAt: number;
  /** Has tapped the start button. */
  tapped: boolean;
  group: number;
  total: number;
  /** Too slow for ranking and strikes: gets the whole state when there is room. */
  behind: boolean;
}

/** A phone that is silent for so long isn't there. */
const silence = 15_000;
/** Who loses the connection keeps the seat for so long; in a round until its end. */
const seatKept = 60_000;
/** So long after the first tap the round starts without those who haven't tapped. */
const patience = 15_000;
/** Between two rankings; a large class gets them less often. */
const rankPause = (phones: number) => Math.max(334, phones * 10);
const newsPause = 200;
/** Answers given before the end may still be on their way. */
const settling = 2000;
/** After a restart phones come back within seconds. */
const returning = 10_000;
/** Nobody is left in the room: its round ends then. */
const deserted = 300_000;
const slow = 64_000;
const stuck = 1_000_000;

type Handler = { [Event in keyof PageEvents]?: (member: Member, data: PageEvents[Event]) => unknown };

export class Room {
  private readonly members = new Map<number, Member>();
  private round?: Round;
  /** The last one for which answers came late. */
  private earlier?: Round;
  /** The round's end is being written, or it is over. */
  private state: 'none' | 'running' | 'finishing' | 'over' = 'none';
  /** When an ended round's list is written. */
  private finishAt = Infinity;
  private music = true;
  /** What the last round brought: who was away at its end hears it later. */
  private gains: Finished['gains'] = new Map();
  private firstTap = 0;
  /** A teacher was there a moment ago. */
  private isTaught = false;
  /** What everybody knows. */
  private readonly sent = new Map<number, StudentRankRow>();
  private sentAt = 0;
  private sentState = '';
  private changed = false;
  private emptySince: number;
  private readonly openedAt: number;
  private newsAt = 0;
  /** A game may fix the start later. */
  private startTold = 0;

  constructor(
    private readonly saved: SavedRoom,
    private readonly world: World,
  ) {
    this.emptySince = this.openedAt = world.now();
  }

  private get isRelay(): boolean {
    return this.saved.settings.gameSettings.gameType === 'relay';
  }

  /** Goes on with the round that a stopped server has left. */
  restore(roundId: number): void {
    const { keep } = this.world;
    // Only the last one can still be played.
    if (this.round) void keep.finish(this.round).catch((error) => console.error('[contest]', error));
    this.round = keep.round(roundId);
    if (!this.round) return;
    this.state = 'running';
    this.startTold = this.round.starttime;
    const now = this.world.now();
    this.round.advance(now);
    // Phones send what is missing before the end is counted.
    this.finishAt = this.round.isOver(now, () => true) ? now + returning : Infinity;
    if (this.finishAt < Infinity) this.round.endedAt = now;
  }

  get online(): number {
    return this.connected.length;
  }

  get isIdle(): boolean {
    return !this.members.size && this.state !== 'running' && this.state !== 'finishing';
  }

  private get connected(): Member[] {
    return [...this.members.values()].filter(({ line }) => line);
  }

  private get children(): Member[] {
    return [...this.members.values()].filter(({ viewPoint }) => viewPoint === 'student');
  }

  private get isRunning(): boolean {
    return this.state === 'running' || this.state === 'finishing';
  }

  private isReady = (id: number): boolean => {
    const member = this.members.get(id);
    return Boolean(member?.line) && this.world.now() - member!.heard < silence;
  };

  // ---- coming and going

  join(person: Person, line: Line, roundId: number | ''): void {
    const now = this.world.now();
    const before = this.members.get(person.id);
    if (before?.line && before.line !== line) before.line.close(closed.elsewhere);
    const member: Member = {
      tapped: false,
      group: 0,
      behind: false,
      ...before,
      ...person,
      line,
      heard: now,
      lostAt: 0,
      total: this.world.keep.total(person.id),
    };
    this.members.set(person.id, member);
    const isChild = person.viewPoint === 'student';
    if (isChild && !member.group) {
      // Robots count where they play.
      const others = this.isRunning ? [...this.round!.players.values()] : this.children;
      member.group = smallestTeam(
        others.filter(({ id }) => id !== person.id),
        this.saved.settings.teams,
      );
    }
    // The relay's teams are complete: who comes late watches.
    if (isChild && this.isRunning && !this.isRelay && !this.round!.players.has(person.id)) {
      const player = { ...playerOf(member), since: now };
      this.round!.join(player);
      this.world.keep.addPlayer(this.round!.saved.roundId, player);
      this.move(member, 'post', {});
    }

    const isNow = this.isRunning && roundId === this.round!.saved.roundId;
    const list = roundId && !isNow && this.world.keep.finishList(roundId);
    if (list) this.tell(member, 'SERVER_FINISH', [list, { roundId }]);
    const gain = roundId === this.roundId && this.gains.get(person.id);
    if (list && gain) this.tell(member, 'SERVER_SCORE', gain);
    this.tell(member, 'SERVER_ROOM', { ...this.stateNow(), userId: person.id, viewPoint: person.viewPoint });
    this.tell(member, 'SERVER_RANK', { full: true, rows: this.rows() });
    if (this.round && this.isRunning) {
      const { saved, players } = this.round;
      const { roomId: _room, players: _players, castle: _castle, ...known } = saved;
      const plan = { ...known, starttime: this.round.starttime };
      const { starttime, time, mode } = plan;
      this.tell(
        member,
        'SERVER_ROUND',
        roundId === plan.roundId ? { roundId, starttime, time, mode } : (plan satisfies RoundPlan),
      );
      const own = players.get(person.id);
      if (own) this.tell(member, 'SERVER_ANSWERED', { roundId: plan.roundId, slots: [...own.slots], score: own.score });
      this.tellGame(member);
    }
    this.changed = true;
  }

  private tellGame(member: Member): void {
    for (const { event, data } of this.round!.game?.news(true) ?? []) this.tell(member, event, data);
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

  tellProp(id: number): void {
    const member = this.members.get(id);
    if (member) this.tell(member, 'SERVER_PROP', {});
  }

  /** Any frame tells that the phone is there. */
  heard(id: number): void {
    const member = this.members.get(id);
    if (!member) return;
    const now = this.world.now();
    if (now - member.heard >= silence) this.changed = true;
    member.heard = now;
  }

  /** Ends somebody's connection. */
  expel(id: number, code: number): void {
    this.members.get(id)?.line?.close(code);
  }

  // ---- what phones say

  private readonly handlers: Handler = {
    READY: (member, { ready }) => {
      if (member.viewPoint !== 'student' || this.isRunning) return;
      member.tapped = ready === true;
      this.changed = true;
    },
    START: (member, { mode }) => {
      if (member.viewPoint !== 'teacher') return this.refuse(member, '只有老师可以开始');
      if (this.isRunning) return this.refuse(member, '比赛正在进行');
      if (!this.children.some(({ id }) => this.isReady(id))) return this.refuse(member, '还没有同学进来');
      this.begin(mode === 'test' ? 'test' : '');
    },
    MUSIC: (member, { on }) => {
      if (member.viewPoint !== 'teacher') return this.refuse(member, '只有老师可以开关音乐');
      this.music = on === true;
      this.tellAll('SERVER_MUSIC', { on: this.music });
    },
    ROLE: (member, { pointId, roleId }) => this.move(member, 'role', { pointId, roleId }),
    SKILL: (member, { n }) => this.move(member, 'skill', { n }),
    ANSWER: async (member, { roundId, answers }) => {
      const reply = await this.answer(member.id, roundId, answers);
      if (reply) this.tell(member, 'SERVER_ANSWERED', reply);
    },
  };

  private move({ id }: Member, kind: string, numbers: Record<string, number>): void {
    const { round } = this;
    if (this.state !== 'running' || !round?.game || !Object.values(numbers).every(Number.isInteger)) return;
    if (!round.players.has(id)) return;
    const now = this.world.now();
    const move = { userId: id, kind, data: numbers };
    this.world.keep.addMove(round.saved.roundId, move, now);
    round.move(move, now);
  }

  /** Unknown events and data of another form are ignored. */
  async receive(id: number, event: string, data: unknown): Promise<void> {
    const member = this.members.get(id);
    if (!member || !Object.hasOwn(this.handlers, event) || typeof data !== 'object' || !data) return;
    await this.handlers[event as keyof Handler]!(member, data as never);
  }

  private refuse(member: Member, msg: string): void {
    this.tell(member, 'SERVER_REFUSED', { msg });
  }

  /**
   * Stores a child's answers, of this round or an earlier one, and tells which ones are on the disk. Nothing when the
   * child didn't take part.
   */
  async answer(
    userId: number,
    roundId: number,
    answers: readonly ContestAnswer[],
  ): Promise<ServerEvents['SERVER_ANSWERED'] | undefined> {
    const isCurrent = roundId === this.round?.saved.roundId;
    if (!isCurrent && roundId !== this.earlier?.saved.roundId)
      this.earlier = this.world.keep.round(Number(roundId) || 0);
    const round = isCurrent ? this.round! : this.earlier;
    const player = round?.players.get(userId);
    if (!round || !player || player.robot || !Array.isArray(answers)) return undefined;
    const isAnswer = (answer: ContestAnswer | null) =>
      Number.isInteger(answer?.slot) && typeof answer!.ua === 'string' && answer!.at > 0 && answer!.m >= 0;
    const given = answers
      .slice(0, mostAnswers)
      .filter(isAnswer)
      .map(({ slot, ua, m, at }) => ({ slot, ua: ua.slice(0, longestAnswer), m: Math.round(m), at: Math.round(at) }));
    const judged = round.judge(userId, given, this.world.now());
    for (const saved of await this.world.keep.answers(round, judged, this.world.now)) {
      round.advance(saved.seen);
      round.apply(saved);
    }
    this.changed ||= isCurrent;
    return { roundId, slots: given.map(({ slot }) => slot), score: player.score };
  }

  // ---- a round

  private begin(mode: '' | 'test'): void {
    const { keep } = this.world;
    const { children, hasTeacher } = this;
    const saved = deal(this.world, this.saved, children, { hasTeacher, mode });
    saved.roundId = keep.newRound(saved);
    if (this.saved.settings.props) keep.fillProps(children.map(({ id }) => id));

    this.round = new Round(saved);
    this.state = 'running';
    this.startTold = saved.starttime;
    this.newsAt = 0;
    this.finishAt = Infinity;
    this.firstTap = 0;
    for (const member of children) member.tapped = false;
    const { roomId: _room, players: _players, castle: _castle, ...told } = saved;
    this.tellAll('SERVER_ROUND', told);
    this.sendRank(true);
    this.tellNews();
  }

  private async finish(): Promise<void> {
    const round = this.round!;
    const { roundId } = round.saved;
    this.state = 'finishing';
    try {
      const { list, gains } = await this.world.keep.finish(round);
      this.state = 'over';
      this.gains = gains;
      this.sendRank();
      this.tellAll('SERVER_FINISH', [list, { roundId }]);
      for (const [id, score] of gains) {
        const member = this.members.get(id);
        if (member) this.tell(member, 'SERVER_SCORE', score);
        if (member) member.total = score.score + score.gain;
      }
    } catch (error) {
      // A full disk, most likely: nothing is lost, and it is tried again.
      console.error('[contest] not finished:', error);
      this.finishAt = this.world.now() + returning;
      this.state = 'running';
    }
    this.changed = true;
  }

  // ---- time

  /** Called several times a second while the room is in use. */
  tick(): void {
    const now = this.world.now();
    for (const member of this.members.values()) {
      if (member.line && now - member.heard >= silence) member.line.close();
      const isPlaying = this.isRunning && this.round!.players.has(member.id);
      if (!member.line && !isPlaying && now - member.lostAt >= seatKept) {
        this.members.delete(member.id);
        this.changed = true;
      }
    }
    if (this.connected.length) this.emptySince = now;
    if (this.state === 'running') this.play(now);
    else if (!this.isRunning) this.wait(now);
    const state = JSON.stringify(this.stateNow());
    if (state !== this.sentState) {
      this.sentState = state;
      this.tellAll('SERVER_ROOM', this.stateNow());
    }
    if (this.changed && now - this.sentAt >= rankPause(this.online)) this.sendRank();
    for (const member of this.connected) {
      if (member.line!.waiting > stuck) member.line!.close();
      else if (member.behind && member.line!.waiting < slow / 2) {
        member.behind = false;
        this.tell(member, 'SERVER_RANK', { full: true, rows: this.rows() });
        if (this.isRunning) this.tellGame(member);
      }
    }
  }

  private play(now: number): void {
    const round = this.round!;
    if (round.advance(now)) this.changed = true;
    for (const move of round.game?.replace?.((id) => this.awayFor(id)) ?? []) {
      this.world.keep.addMove(round.saved.roundId, move, now);
      round.move(move, now);
    }
    this.tellNews();
    if (this.finishAt === Infinity && (round.isOver(now, this.isReady) || now - this.emptySince >= deserted)) {
      round.endedAt = now;
      this.finishAt = now + settling;
    }
    if (now >= this.finishAt) void this.finish();
  }

  /** Milliseconds since a player's phone was there; robots always are. */
  private awayFor(id: number): number {
    const member = this.members.get(id);
    if (id < 0 || member?.line) return 0;
    return this.world.now() - (member?.lostAt ?? this.openedAt);
  }

  private tellNews(): void {
    const { round } = this;
    const now = this.world.now();
    if (!round?.game || now - this.newsAt < newsPause) return;
    this.newsAt = now;
    if (round.starttime !== this.startTold) {
      this.startTold = round.starttime;
      const { roundId, time, mode } = round.saved;
      this.tellAll('SERVER_ROUND', { roundId, starttime: round.starttime, time, mode });
    }
    for (const { event, data } of round.game.news(false)) this.tellAll(event, data);
  }

  /** Without a teacher a round starts when all have tapped, or a while after the first has. */
  private wait(now: number): void {
    // Who was ready for a teacher's round says so again for one without.
    if (this.isTaught && !this.hasTeacher) {
      for (const member of this.children) member.tapped = false;
      this.changed = true;
    }
    this.isTaught = this.hasTeacher;
    const there = this.children.filter(({ id }) => this.isReady(id));
    const tapped = there.filter((member) => member.tapped);
    if (this.hasTeacher || !tapped.length) this.firstTap = 0;
    else {
      this.firstTap ||= now;
      if (tapped.length === there.length || now - this.firstTap >= patience) this.begin('');
    }
  }

  /** Also one whose line is cut for a moment: the class doesn't start without them. */
  private get hasTeacher(): boolean {
    return [...this.members.values()].some(
      ({ id, viewPoint }) => viewPoint === 'teacher' && this.awayFor(id) < silence,
    );
  }

  // ---- what phones hear

  private stateNow(): RoomState {
    const { name, settings } = this.saved;
    return {
      name,
      gameType: settings.gameSettings.gameType ?? '',
      teacher: this.hasTeacher,
      music: this.music,
      readyUntil: this.firstTap && !this.isRunning ? this.firstTap + patience : 0,
    };
  }

  /** The last round's figures stay until the next one begins. */
  private rows(): StudentRankRow[] {
    const players = this.round?.players;
    const children = this.children.map((member): StudentRankRow => {
      const player = players?.get(member.id);
      const { right, wrong, score, usetime, lastU, lastAnswerAt, lastModifyTime } = player ?? start;
      return {
        id: member.id,
        name: member.name,
        avatar: member.avatar,
        ...this.teamOf((this.isRunning && player?.group) || member.group),
        batonIndex: player?.batonIndex ?? '',
        ...{ right, wrong, score, usetime, lastU, lastAnswerAt, lastModifyTime },
        ready: this.isReady(member.id),
        linkAndReady: member.tapped,
        total: member.total,
      };
    });
    const others = [...(players?.values() ?? [])]
      .filter(({ id, robot }) => (robot || this.isRunning) && !this.members.has(id))
      .map(({ slots: _slots, done: _done, action: _action, group, ...player }): StudentRankRow => ({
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
    const rows = this.rows();
    const ids = new Set(rows.map(({ id }) => id));
    const changes: RankChange[] = [...this.sent.keys()]
      .filter((id) => !ids.has(id))
      .map((id) => ({ id, gone: true as const }));
    for (const row of rows) {
      const known = full ? undefined : this.sent.get(row.id);
      const fields = Object.entries(row).filter(([field, value]) => known?.[field as keyof typeof known] !== value);
      if (fields.length) changes.push({ ...(Object.fromEntries(fields) as RankChange), id: row.id });
    }
    this.sent.clear();
    for (const row of rows) this.sent.set(row.id, row);
    this.sentAt = this.world.now();
    this.changed = false;
    if (full) this.tellAll('SERVER_RANK', { full, rows });
    else if (changes.length) this.tellAll('SERVER_RANK', { rows: changes });
  }

  private text<Event extends keyof ServerEvents>(event: Event, data: ServerEvents[Event]): string {
    return JSON.stringify({ event, data, times: this.world.now() });
  }

  private tell<Event extends keyof ServerEvents>(member: Member, event: Event, data: ServerEvents[Event]): void {
    member.line?.send(this.text(event, data));
  }

  private tellAll<Event extends keyof ServerEvents>(event: Event, data: ServerEvents[Event]): void {
    const text = this.text(event, data);
    for (const member of this.connected) {
      // What comes again whole can wait for who is slow.
      const canWait = event === 'SERVER_RANK' || event === 'SERVER_CASTLE';
      if (canWait && (member.behind || member.line!.waiting > slow)) member.behind = true;
      else member.line!.send(text);
    }
  }
}
