import { closed, type PageEvents, type RoomState, type StudentRankRow } from '../../protocol/contest/events';
import { liveGameOf } from '../../protocol/contest/games';
import { SILENCE } from '../../protocol/contest/line';
import { hasRoom } from '../fair-use';
import { isFull, isHeld, logError, messageFor } from '../errors';
import { Answers } from './answers';
import { Course, RETRY, RETURNING } from './course';
import { createRound, smallestTeam } from './create-round';
import type { ContestStorage } from './storage';
import type { Move } from './game';
import { Members, SLOW, type Line, type Member, type Person } from './members';
import { SAFE } from './props';
import { planOf, type Player } from './round';
import { playedBy, rowsOf } from './rows';
import { isDealtIn, isListed, reseat, type Setting } from './seats';
import type { ContestRoom } from './settings';

/** Clock, random numbers and storage that a room uses. Tests bring their own. */
export interface World {
  now: () => number;
  random: () => number;
  storage: ContestStorage;
}

/** Milliseconds after the first tap until the round starts without those who haven't tapped. */
const PATIENCE = 15_000;
/** Returns the milliseconds between two rankings. A large class gets them less often. */
const rankPause = (phones: number) => Math.max(334, phones * 10);
const NEWS_PAUSE = 200;
/** A round ends when its room has been empty for this many milliseconds. */
const DESERTED = 300_000;
/** A connection with more unsent bytes than this is closed. */
const STUCK = 1_000_000;

type Handler = { [Event in keyof PageEvents]?: (member: Member, data: PageEvents[Event]) => unknown };

export class Room {
  private readonly members: Members;
  private readonly course: Course;
  private readonly answers: Answers;
  /** When to try again to store a change of seats that couldn't be written. */
  private reseatAt = 0;
  private troubleToldAt = -Infinity;
  private music = true;
  private firstTap = 0;
  /** True if a teacher was there at the last tick. */
  private isTaught = false;
  private sentAt = 0;
  private sentState = '';
  private changed = false;
  private emptySince: number;
  private newsAt = 0;
  /** Start time that phones were last told. A game may fix its start later than the round's. */
  private startTold = 0;
  /** When players were last hit by a thrown thing. */
  private readonly hits = new Map<number, number>();

  constructor(
    private readonly saved: ContestRoom,
    private readonly world: World,
  ) {
    this.members = new Members(world.now);
    this.course = new Course(world);
    this.answers = new Answers(saved.id, world, () => this.course.round);
    this.emptySince = world.now();
  }

  /** True if teams are made when a round begins and nobody can join them later. */
  private get isDealt(): boolean {
    return liveGameOf(this.saved.settings.gameSettings.gameType)?.late === 'watches';
  }

  private get setting(): Setting {
    const { teams, pairs } = this.saved.settings;
    return { teams, pairs, hasTeacher: this.members.hasTeacher, isDealt: this.isDealt };
  }

  /** Resumes the round that was running when the server stopped. */
  restore(roundId: number): void {
    this.course.restore(roundId);
    this.startTold = this.course.round?.starttime ?? 0;
    // All players get their seats and teams back, whoever reconnects first, and even if they stay away.
    this.members.clear();
    for (const player of this.course.round?.players.values() ?? []) if (!player.robot) this.remember(player);
  }

  private remember({ id, name, avatar, group, isSeated }: Player): void {
    const now = this.world.now();
    this.members.set(id, {
      id,
      name,
      avatar,
      group,
      viewPoint: 'student',
      total: this.world.storage.total(id),
      presence: isSeated ? 'offline' : 'gone',
      tapped: false,
      behind: false,
      cameAt: now,
      heard: now,
      lostAt: now,
    });
  }

  get id(): number {
    return this.saved.id;
  }

  get online(): number {
    return this.members.connected.length;
  }

  get isIdle(): boolean {
    return !this.members.size && !this.course.isRunning && !this.course.isAwaited;
  }

  // ---- coming and going

  join(person: Person, line: Line, roundId: number | '', isReading = false): void {
    const { course } = this;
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
      presence: isReading ? 'reading' : 'here',
      cameAt: now,
      heard: now,
      lostAt: 0,
      total: this.world.storage.total(person.id),
    };
    this.members.set(person.id, member);
    const isChild = person.viewPoint === 'student';
    // Reads the child's earlier answers now, one child at a time. Otherwise the start of a round would have to wait
    // while a slow disk reads those of the whole class.
    if (isChild && !before) this.world.storage.abilities([person.id]);
    if (isChild && !member.group) {
      // While a round is running, robots count as members of their teams.
      const others = course.isRunning ? [...course.round!.players.values()] : this.members.children;
      // Players who come back keep the team in which the last result shows them.
      const team = course.round?.players.get(person.id)?.group;
      member.group = team || smallestTeam(others, this.saved.settings.teams);
    }
    const isNow = course.isRunning && roundId === course.roundId;
    // If the connection broke just after the start, the phone had no time to say that it has heard of the round. That
    // it names the round now shows it.
    const hasHeard = isNow && !!before && this.members.mayHaveHeard(before);
    // A phone that lost the connection after the start may have been played on, even if the last result was open. So
    // its answers count from the last frame on.
    if (before?.presence === 'reading') this.knows(member, before.heard);
    else if (!before || before.presence === 'gone' || (before.presence === 'dark' && !hasHeard))
      this.knows(member, now);
    this.reseat();

    if (roundId && !isNow) {
      // The page works out the places of teams from the game's last state, which the phone may have missed.
      if (roundId === course.roundId) this.tellGame(member);
      this.tellResult(member, roundId);
    }
    this.members.tell(member, 'SERVER_ROOM', { ...this.stateNow(), userId: person.id, viewPoint: person.viewPoint });
    this.tellRanking(member);
    // A reopened page sends the last round whose result it has shown.
    const isUnread = course.takeUnread(person.id) && roundId !== course.roundId;
    if (course.round && (course.isRunning || isUnread)) {
      const { saved, players, starttime } = course.round;
      const plan = { ...planOf(saved), starttime };
      const { time, mode } = plan;
      this.members.tell(member, 'SERVER_ROUND', roundId === plan.roundId ? { roundId, starttime, time, mode } : plan);
      const own = players.get(person.id);
      if (own)
        this.members.tell(member, 'SERVER_ANSWERED', {
          roundId: plan.roundId,
          slots: [...own.slots.keys()],
          score: own.score,
        });
      this.tellGame(member);
      // The result may still take long, for example while the disk is full.
      if (course.isRunning && course.isEnded)
        this.members.tell(member, 'SERVER_OVER', { roundId: course.roundId, byTeacher: course.byTeacher });
    }
    if (isUnread) this.tellResult(member, course.roundId);
    this.changed = true;
  }

  /** Sends a round's result to somebody who wasn't there when it came. */
  private tellResult(member: Member, roundId: number): void {
    const { course, isDealt } = this;
    const list = this.world.storage.finishList(roundId, this.saved.id);
    if (!list) return;
    const players = playedBy(this.world.storage.players(roundId), isDealt);
    this.members.tell(member, 'SERVER_FINISH', [list, { roundId, players }]);
    if (roundId === course.roundId && list.some(({ userId }) => userId === member.id)) this.tellGain(member, roundId);
  }

  /** Sends the points that a round has earned so far, unless it was for practice. */
  private tellGain(member: Member, roundId: number): void {
    const { storage } = this.world;
    member.total = storage.total(member.id);
    if (this.course.round?.saved.mode !== 'test')
      this.members.tell(member, 'SERVER_SCORE', storage.gain(member.id, roundId));
  }

  /** Notes that a pupil without answers has known the questions since `time`. Earlier answers would be invented. */
  private knows({ id, viewPoint }: Member, time: number): void {
    const { round } = this.course;
    if (this.isPlaying && viewPoint === 'student' && !round!.players.get(id)?.slots.size) round!.reached.set(id, time);
  }

  /** See `reseat` in `seats.ts`. Returns false if the seats can't be stored now, which is tried again later. */
  private reseat(isFinal = false): boolean {
    const { course, world, members } = this;
    const { round } = course;
    const now = world.now();
    if (!round || !this.isPlaying || (course.isEnded && !isFinal)) return true;
    if (now < this.reseatAt) return false;
    // Adds answers that robots have given since the last tick.
    if (round.advance(now)) this.changed = true;
    const seating = reseat(world, round, members, this.setting, { now: Math.min(now, round.endedAt), isFinal });
    if (!seating) return true;
    try {
      const late = seating.players.slice(round.saved.players.length).filter(({ robot }) => !robot);
      if (this.hasProps && late.length) world.storage.fillProps(late.map(({ id }) => id));
      world.storage.reseat(course.roundId, seating);
    } catch (error) {
      this.reseatAt = now + RETRY;
      this.tellTrouble(error);
      return false;
    }
    round.reseat(seating, now);
    // The result counts players in the team in which they played.
    for (const { id, group } of round.players.values()) if (members.has(id)) members.get(id)!.group = group;
    this.changed = true;
    return true;
  }

  private tellGame(member: Member): void {
    for (const { event, data } of this.course.round!.game?.news(true) ?? []) this.members.tell(member, event, data);
  }

  /**
   * Called when a connection has ended. `line` may be older than the member's current one. `isFree`: the seat becomes
   * free immediately.
   */
  leave(id: number, line: Line, isFree = false): void {
    const member = this.members.get(id);
    // A pupil may leave before the room has let the new connection in.
    const hasLeft = isFree && !member?.line;
    if (member && (member.line === line || hasLeft)) this.lose(member, isFree);
  }

  private lose(member: Member, hasLeft: boolean): void {
    member.line = undefined;
    if (hasLeft) member.presence = 'gone';
    else if (!this.members.hasHeard(member)) member.presence = 'dark';
    else if (member.presence !== 'reading') member.presence = 'offline';
    member.lostAt = this.world.now();
    this.changed = true;
  }

  /** Returns whether somebody plays in the current round. */
  has(id: number): boolean {
    return this.course.has(id);
  }

  get roundId(): number {
    return this.course.roundId;
  }

  /** True if players may throw roses and eggs. */
  get hasProps(): boolean {
    return !!this.saved.settings.props;
  }

  /** Returns whether two players are in one team. Nobody can throw things at their own team. */
  areMates(id: number, other: number): boolean {
    const teamOf = (player: number) => this.course.round?.players.get(player)?.group;
    return this.saved.settings.teams > 0 && teamOf(id) === teamOf(other);
  }

  /** Returns whether something was thrown at a player a moment ago. */
  wasHit(id: number): boolean {
    return this.world.now() - (this.hits.get(id) ?? -Infinity) < SAFE;
  }

  tellProp(id: number): void {
    this.hits.set(id, this.world.now());
    const member = this.members.get(id);
    if (member) this.members.tell(member, 'SERVER_PROP', {});
  }

  /**
   * Called for every frame, because each one shows that the phone is connected. Frames of a new connection don't count
   * until the room has let it in, because the pupil may have played without a connection before.
   */
  heard(id: number, line: Line): void {
    const member = this.members.get(id);
    if (member?.line !== line) return;
    const now = this.world.now();
    if (now - member.heard >= SILENCE) this.changed = true;
    member.heard = now;
  }

  /** Called when everything that the phone had to send before `time` has arrived. */
  reached(id: number, time: number): void {
    const member = this.members.get(id);
    const isBack = member && time - member.cameAt >= RETURNING;
    if (!this.isPlaying || !isBack || this.answers.owed.has(id)) return;
    const { reached } = this.course.round!;
    reached.set(id, Math.max(reached.get(id) ?? 0, time));
  }

  get isPlaying(): boolean {
    return this.course.isPlaying;
  }

  /** Called when a child has joined another room, so that the seat here becomes free. */
  moved(id: number): void {
    const member = this.members.get(id);
    if (!member) return;
    member.line?.close(closed.elsewhere);
    this.lose(member, true);
    member.tapped = false;
  }

  // ---- messages from phones

  private readonly handlers: Handler = {
    READY: (member, { ready }) => {
      if (member.viewPoint !== 'student' || this.course.isRunning) return;
      // Pupils who have used up their disk space can't start a round.
      member.tapped = ready === true && hasRoom(member.id);
      this.changed = true;
    },
    READING: (member, { on }) => {
      // A pupil who leaves also closes the result, and that message may only be read after the connection has ended.
      if (!member.line) return;
      if (member.presence === 'reading' && !on) this.knows(member, this.world.now());
      member.presence = on === true ? 'reading' : 'here';
      this.changed = true;
    },
    START: (member, { mode }) => {
      if (member.viewPoint !== 'teacher') return this.refuse(member, '只有老师可以开始');
      if (this.course.isRunning) return this.refuse(member, '比赛正在进行');
      if (!this.members.children.some(({ id }) => this.members.isReady(id)))
        return this.refuse(member, '还没有同学进来');
      this.begin(mode === 'test' ? 'test' : '');
    },
    END: (member, { roundId }) => {
      if (member.viewPoint !== 'teacher') return this.refuse(member, '只有老师可以结束比赛');
      if (roundId === this.roundId) this.end(true);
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
    const { round } = this.course;
    if (!this.isPlaying || !round?.game || !Object.values(numbers).every(Number.isInteger)) return;
    const move = { userId: id, kind, data: numbers };
    if (!round.players.has(id) || !round.game.takes?.(move)) return;
    this.take(move);
  }

  private take(move: Move): void {
    try {
      this.course.take(move);
    } catch (error) {
      this.tellTrouble(error);
    }
  }

  /** Handles a message. Unknown events and data of the wrong form are ignored. */
  async receive(id: number, event: string, data: unknown): Promise<void> {
    const member = this.members.get(id);
    if (!member || !Object.hasOwn(this.handlers, event) || typeof data !== 'object' || !data) return;
    try {
      await this.handlers[event as keyof Handler]!(member, data as never);
    } catch (error) {
      // Nobody in the room caused a full disk or a locked data file, so the sender stays connected.
      if (!isFull(error) && !isHeld(error)) throw error;
      this.tellTrouble(error);
    }
  }

  /** Logs a failed write for the operator. The room is told, too, but only from time to time. */
  private tellTrouble(error: unknown): void {
    logError('contest', error);
    const now = this.world.now();
    if (now - this.troubleToldAt < 3 * RETRY) return;
    this.troubleToldAt = now;
    this.members.tellAll('SERVER_REFUSED', { msg: messageFor(error) });
  }

  private refuse(member: Member, msg: string): void {
    this.members.tell(member, 'SERVER_REFUSED', { msg });
  }

  /** Stores answers. See `Answers`. */
  async answer(...given: Parameters<Answers['take']>): ReturnType<Answers['take']> {
    const reply = await this.answers.take(...given);
    const member = this.members.get(given[0]);
    // Points of answers that arrive after the end are added immediately, so the phone gets the new total.
    const isLate = !this.course.isRunning || reply?.roundId !== this.roundId;
    if (reply && member && isLate && this.world.storage.total(member.id) !== member.total)
      this.tellGain(member, reply.roundId);
    this.changed ||= reply?.roundId === this.roundId;
    return reply;
  }

  // ---- a round

  private begin(mode: '' | 'test'): void {
    const { storage, now } = this.world;
    const { setting } = this;
    this.members.announce();
    const children = this.members.children.filter((member) => isDealtIn(member, setting, now()));
    const saved = createRound(this.world, this.saved, children, { hasTeacher: setting.hasTeacher, mode });
    // Pupils who still read the last result can open the props before they join.
    if (this.hasProps) storage.fillProps(this.members.children.map(({ id }) => id));
    this.course.begin(saved);
    this.answers.owed.clear();
    this.startTold = saved.starttime;
    this.newsAt = 0;
    this.firstTap = 0;
    for (const member of this.members.children) member.tapped = false;
    this.members.tellAll('SERVER_ROUND', planOf(saved));
    this.sendRank(true);
    this.tellNews();
  }

  /**
   * Ends the round. The result follows when the last answers have arrived, and phones mustn't calculate their own until
   * then.
   */
  private end(byTeacher = false): void {
    if (!this.course.end(byTeacher)) return;
    // Sends the game's last state first.
    this.newsAt = 0;
    this.tellNews();
    this.members.tellAll('SERVER_OVER', { roundId: this.roundId, byTeacher });
  }

  private async finish(): Promise<void> {
    const { course, members } = this;
    const { roundId } = course;
    if (!this.reseat(true)) return;
    try {
      const { list, byTeacher } = await course.finish((id) => !!members.get(id)?.line, members.lookers);
      this.sendRank();
      members.tellAll('SERVER_FINISH', [list, { roundId, ...(byTeacher && { byTeacher }) }]);
      for (const { userId } of list) {
        const member = members.get(userId);
        if (member) this.tellGain(member, roundId);
      }
      // The result has replaced the points on all phones. Late answers may have earned more in the meantime.
      this.sendRank(true);
    } catch (error) {
      this.tellTrouble(error);
    }
    this.changed = true;
  }

  // ---- time

  /** Called several times a second while the room is in use. */
  tick(): void {
    const { setting } = this;
    const { isRunning } = this.course;
    const now = this.world.now();
    for (const member of this.members.values()) {
      if (member.line && now - member.heard >= SILENCE) member.line.close();
      // Pupils who were still reading the last result may have joined the round without a connection.
      const mayPlay = isRunning && member.presence === 'reading';
      if (!this.has(member.id) && !mayPlay && !isListed(member, setting, now)) {
        this.members.delete(member.id);
        this.changed = true;
      }
    }
    if (this.members.connected.length) this.emptySince = now;
    if (this.isPlaying) this.play(now);
    else if (!isRunning) this.wait(now);
    // Only a teacher could switch the sound on again.
    if (!this.members.hasTeacher) this.music = true;
    const state = JSON.stringify(this.stateNow());
    if (state !== this.sentState) {
      this.sentState = state;
      this.members.tellAll('SERVER_ROOM', this.stateNow());
    }
    if (this.changed && now - this.sentAt >= rankPause(this.online)) this.sendRank();
    for (const member of this.members.connected) {
      if (member.line!.waiting > STUCK) member.line!.close();
      else if (member.behind && member.line!.waiting < SLOW / 2) {
        this.tellRanking(member);
        if (this.course.isRunning) this.tellGame(member);
      }
    }
  }

  private play(now: number): void {
    const { course, members } = this;
    const round = course.round!;
    const isThere = (id: number) => members.isReady(id) && members.get(id)!.presence === 'here';
    if (round.advance(now)) this.changed = true;
    this.reseat();
    for (const move of round.game?.replace?.(members.awayFor) ?? []) this.take(move);
    this.tellNews();
    if (round.isOver(now, isThere) || now - this.emptySince >= DESERTED) this.end();
    if (course.isSettled) void this.finish();
  }

  private tellNews(): void {
    const { round } = this.course;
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

  /** Without a teacher, starts a round when all have tapped, or a while after the first tap. */
  private wait(now: number): void {
    // Pupils who tapped while a teacher was there must tap again for a round without one.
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
      // Another program is using the data file. The next tick tries again.
      if (isHeld(error)) return;
      // Pupils can tap again.
      for (const member of this.members.children) member.tapped = false;
      this.changed = true;
      this.tellTrouble(error);
    }
  }

  // ---- messages to phones

  private stateNow(): RoomState {
    const { name, settings } = this.saved;
    return {
      name,
      gameType: settings.gameSettings.gameType ?? '',
      teams: this.isDealt ? 0 : settings.teams,
      teacher: this.members.hasTeacher,
      music: this.music,
      isRunning: this.course.isRunning,
      readyUntil: this.firstTap && !this.course.isRunning ? this.firstTap + PATIENCE : 0,
    };
  }

  private rows(): StudentRankRow[] {
    const { round, isRunning } = this.course;
    return rowsOf(this.members, { round, isRunning, isDealt: this.isDealt });
  }

  /**
   * Sends the whole ranking to one member. The others get the latest changes first, because later changes are sent to
   * everybody alike.
   */
  private tellRanking(member: Member): void {
    member.behind = true;
    this.sendRank();
    member.behind = false;
    this.members.tell(member, 'SERVER_RANK', { full: true, rows: this.rows() });
  }

  private sendRank(full = false): void {
    this.sentAt = this.world.now();
    this.changed = false;
    this.members.tellRank(this.rows(), full);
  }
}
