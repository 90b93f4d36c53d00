import {
  clonesFor,
  monsters as kinds,
  openPoints,
  pointKind,
  pointPlace,
  roles,
  SKILL_ANSWERS,
  waves,
  type CastleRoleInfo,
} from '../../protocol/contest/castle';
import type { CastleHit, GameInfo } from '../../protocol/contest/events';
import { liveGames } from '../../protocol/contest/games';
import type { Game, Move, News } from './game';
import { Monsters, type Monster, type Near } from './monsters';
import type { Player, SavedAnswer } from './round';
import { hitsOf } from './strikes';

const SELECT_TIME = 20_000;
/** Milliseconds between the choice of roles and the start, and again between the start and the first wave. */
const LEAD = 3000;
const WAVE_TIME = 25_000;
const FULL_WALL = 100;
const FIRST_HEARTS = liveGames.castle.lives;
/**
 * Milliseconds after which everybody gets another heart. Players without hearts are soon back, but guessing still
 * doesn't pay.
 */
const HEART_TIME = 18_000;
/** Milliseconds between two attempts to find targets for waiting strikes. */
const LOOK = 250;
/** A strike that has waited this many milliseconds for a monster in range can hit any monster. */
const PATIENCE = 1500;

/**
 * Each child adds a share of the HP in `waves` to every wave. The share is known from the child's earlier battles. New
 * players add `FIRST_STRENGTH` to the first wave. Later they add about `HP_PER_RIGHT` for each right answer, which is a
 * little less than the answer can beat.
 */
const FIRST_STRENGTH = 0.25;
const LEAST_STRENGTH = 0.14;
const HP_PER_RIGHT = 14;
/**
 * Limits a robot's strikes: a few free ones, and more for each right answer of the average child. Otherwise robots
 * would win for a child who does nothing.
 */
const robotStrikes = { free: 2, perRight: 2 };
/** Factors for a child's strength after a loss, after a win, and after a win with an undamaged wall. */
const after = { lost: 1 / 1.21, won: 1.1, untouched: 1.2 };

interface Post {
  pointId: number;
  roleId: number;
}

export interface CastleStart {
  /** When the choice of roles began. */
  opened: number;
  /** Number of the map, from 1 to 5. */
  map: number;
}

const mean = (all: readonly number[]) => all.reduce((sum, one) => sum + one, 0) / Math.max(1, all.length);

const info = (roleId: number): CastleRoleInfo => roles[roleId - 1]!;

/** The castle game. Everybody defends one wall, and each right answer is a strike. */
export class Castle implements Game {
  /** 0 while players choose their roles. */
  starttime = 0;
  wall = FULL_WALL;
  private wave = 0;
  private moreHearts = 0;
  private readonly posts = new Map<number, Post>();
  private readonly monsters: Monsters;
  /** Strikes that wait for a target, by player. Each is the time since when it has been waiting. */
  private readonly waiting = new Map<number, number[]>();
  /** For each player: `own` is the HP they have added to the monsters, `all` the HP of `waves` in the same time. */
  private readonly added = new Map<number, { own: number; all: number }>();
  private readonly skills = new Map<number, Set<number>>();
  private lookedAt = 0;
  private readonly shares = new Map<number, { damage: number; control: number }>();
  private readonly points: readonly number[];
  private isEndTold = false;
  private infoChanged = true;
  private hits: CastleHit[] = [];
  private wallTold = FULL_WALL;

  constructor(
    private readonly players: ReadonlyMap<number, Player>,
    private readonly slots: number,
    private readonly start: CastleStart,
  ) {
    this.monsters = new Monsters(start.map);
    this.points = openPoints(start.map);
  }

  heart = (): number => FIRST_HEARTS + this.moreHearts;

  private get heartAt(): number {
    return this.starttime + LEAD + (this.moreHearts + 1) * HEART_TIME;
  }

  isOpen = (_player: Player, _slot: number, at: number): boolean => this.starttime > 0 && at >= this.starttime;

  turn(player: Player): { slot: number; since: number } | undefined {
    if (!this.starttime || player.wrong >= this.heart()) return undefined;
    const slot = player.slots.size;
    return slot < this.slots ? { slot, since: Math.max(this.starttime, player.lastModifyTime) } : undefined;
  }

  // ---- places and roles

  private get seats(): Player[] {
    return [...this.players.values()].filter(({ isSeated }) => isSeated);
  }

  /**
   * Returns whether a player may use this point. Each point takes only as many players as are needed for everybody to
   * find one.
   */
  private isFree(pointId: number, userId: number): boolean {
    const { seats } = this;
    const taken = seats.filter(({ id }) => id !== userId && this.posts.get(id)?.pointId === pointId).length;
    return taken < Math.ceil(seats.length / this.points.length);
  }

  takes({ userId, kind, data }: Move): boolean {
    if (!this.players.get(userId)!.isSeated) return false;
    const [pointId, roleId, n] = [Number(data.pointId), Number(data.roleId), Number(data.n)];
    if (kind === 'role') {
      const own = this.posts.get(userId);
      const fits = this.points.includes(pointId) && roles[roleId - 1]?.allowChooseIn === pointKind(pointId);
      const isNew = own?.pointId !== pointId || own.roleId !== roleId;
      return !this.starttime && fits && isNew && this.isFree(pointId, userId);
    }
    const earned = Math.floor(this.players.get(userId)!.right / SKILL_ANSWERS);
    return Number.isInteger(n) && n >= 1 && n <= earned && !this.skills.get(userId)?.has(n);
  }

  move(move: Move, at: number): void {
    const { userId, kind, data } = move;
    const player = this.players.get(userId);
    if (!player || !this.takes(move)) return;
    if (kind === 'role') {
      this.posts.set(userId, { pointId: Number(data.pointId), roleId: Number(data.roleId) });
      this.infoChanged = true;
      const children = this.seats.filter(({ robot }) => !robot);
      if (children.every(({ id }) => this.posts.has(id))) this.begin(at);
    }
    // Without a monster to hit, the skill isn't used up.
    if (kind === 'skill' && this.strike(player, at, { factor: 3, key: 'hit-3-1', isFar: true }))
      this.skills.set(userId, (this.skills.get(userId) ?? new Set()).add(Number(data.n)));
  }

  /**
   * Returns a player's place and role, and chooses them if the player hasn't. The choice depends on the player's id, so
   * that a replay gives the same result.
   */
  private postOf(player: Player): Post {
    const known = this.posts.get(player.id);
    if (known) return known;
    const free = this.points.filter((id) => this.isFree(id, player.id));
    const pointId = free[Math.abs(player.id * 7) % free.length]!;
    const own = roles.filter(({ allowChooseIn }) => allowChooseIn === pointKind(pointId));
    const post = { pointId, roleId: own[Math.abs(player.id) % own.length]!.roleId };
    this.posts.set(player.id, post);
    this.infoChanged = true;
    return post;
  }

  /** Gives players who come during the battle a place. They get a new one if theirs has been taken. */
  seated(player: Player): void {
    this.infoChanged = true;
    if (!player.isSeated || !this.starttime) return;
    const post = this.posts.get(player.id);
    if (post && !this.isFree(post.pointId, player.id)) this.posts.delete(player.id);
    this.postOf(player);
  }

  private begin(at: number): void {
    for (const player of this.seats) this.postOf(player);
    this.starttime = at + LEAD;
    this.infoChanged = true;
  }

  // ---- the battle

  /** Returns the HP that a new player adds to the next wave. */
  private shownBy({ id, since = 0, right }: Player, at: number): number {
    const { hp } = waves[this.wave]!;
    if (!this.wave) return hp * FIRST_STRENGTH;
    const passed = Math.max(WAVE_TIME, at - Math.max(this.starttime, since));
    const worth = HP_PER_RIGHT * right * (1 + WAVE_TIME / passed);
    return Math.max(hp * LEAST_STRENGTH, worth - (this.added.get(id)?.own ?? 0));
  }

  private spawn(at: number): void {
    const { hp } = waves[this.wave]!;
    const present = this.seats;
    const known = present.flatMap(({ strength }) => strength ?? []);
    let total = 0;
    for (const player of present) {
      // Robots are as strong as the average child.
      const strength = player.strength ?? (player.robot && known.length ? mean(known) : undefined);
      const added = strength === undefined ? this.shownBy(player, at) : hp * strength;
      const { own, all } = this.added.get(player.id) ?? { own: 0, all: 0 };
      this.added.set(player.id, { own: own + added, all: all + hp });
      total += added;
    }
    this.monsters.send(this.wave, total, total / hp / present.length < 0.5, at);
    this.wave++;
    this.infoChanged = true;
  }

  note(player: Player, { r, seen }: SavedAnswer): void {
    if (r !== 'T') return;
    const time = Math.max(seen, this.starttime);
    // Children strike immediately. Robots' strikes wait, so that children who are ready go first.
    if (!player.robot && player.isSeated && this.strike(player, time)) return;
    if (!this.waiting.size) this.lookedAt = time;
    this.waiting.set(player.id, [...(this.waiting.get(player.id) ?? []), time]);
  }

  /** Returns the monsters that a player can hit, nearest first. */
  private inReach(player: Player, time: number, isFar: boolean): Near[] {
    const { pointId, roleId } = this.postOf(player);
    return this.monsters.near(pointPlace(this.start.map, pointId), isFar ? Infinity : info(roleId).range, time);
  }

  /**
   * Returns monsters that robots leave alone, because each is the only one in reach of a child who is ready to strike.
   */
  private spared(time: number): Monster[] {
    return this.waitingPlayers.flatMap((player) => {
      const { id } = player;
      const near = player.robot ? [] : this.inReach(player, time, this.isImpatient(id, time));
      return near.length === 1 ? [near[0]!.monster] : [];
    });
  }

  private get waitingPlayers(): Player[] {
    return this.seats.filter(({ id }) => this.waiting.has(id));
  }

  private isImpatient = (id: number, time: number) => time - (this.waiting.get(id)?.[0] ?? time) >= PATIENCE;

  /** Strikes the monsters in range. Returns false if there are none. */
  private strike(player: Player, time: number, { factor = 1, key = 'hit-1', isFar = false } = {}): boolean {
    const role = info(this.postOf(player).roleId);
    const spared = player.robot ? this.spared(time) : [];
    const near = this.inReach(player, time, isFar).filter(({ monster }) => !spared.includes(monster));
    const [nearest] = near;
    if (!nearest) return false;
    const clones = clonesFor(player.right);
    const hits = hitsOf(role, near, role.atk * factor, clones);
    const share = this.shares.get(player.id) ?? { damage: 0, control: 0 };
    this.shares.set(player.id, share);
    for (const [monster, amount] of hits) {
      const harm = Math.min(monster.hp, Math.max(1, Math.round(amount)));
      monster.hp -= harm;
      share.damage += harm;
    }
    this.hits.push([player.id, key, hits.map(([{ id, hp }]) => [id, hp])]);
    const { monster } = nearest;
    if (role.roleId === 4 && monster.hp > 0) share.control += this.monsters.chill(monster, time);
    if (role.roleId === 8 && monster.hp > 0) share.control += this.monsters.push(monster, time, 50 + 20 * clones);
    return true;
  }

  // ---- time

  next(): { t: number; run: () => void } | undefined {
    const { opened } = this.start;
    if (!this.starttime) return { t: opened + SELECT_TIME, run: () => this.begin(opened + SELECT_TIME) };
    if (this.wall <= 0) return undefined;
    let first: { t: number; run: () => void } | undefined;
    const offer = (t: number, run: () => void) => {
      if (!first || t < first.t) first = { t, run };
    };
    const spawnAt = this.starttime + LEAD + this.wave * WAVE_TIME;
    if (this.wave < waves.length) offer(spawnAt, () => this.spawn(spawnAt));
    offer(this.heartAt, () => {
      this.moreHearts++;
      this.infoChanged = true;
    });
    this.monsters.plan(offer, (kind) => {
      this.wall = Math.max(0, this.wall - kinds[kind].harm);
      this.infoChanged = true;
    });
    if (this.waiting.size && !this.monsters.areBeaten) {
      const t = this.lookedAt + LOOK;
      offer(t, () => this.strikeLate(t));
    }
    return first;
  }

  private isAhead({ id, right }: Player): boolean {
    const children = [...this.players.values()].filter(({ robot }) => !robot);
    const most = robotStrikes.free + robotStrikes.perRight * mean(children.map((child) => child.right));
    return right - (this.waiting.get(id)?.length ?? 0) >= most;
  }

  /** Tries again to find targets for waiting strikes, one strike of each player at a time. */
  private strikeLate(time: number): void {
    this.lookedAt = time;
    const order = this.waitingPlayers;
    // Children go first, then players who have done the least damage for their right answers.
    const share = ({ id, right }: Player) => (this.shares.get(id)?.damage ?? 0) / right;
    order.sort((a, b) => Number(Boolean(a.robot)) - Number(Boolean(b.robot)) || share(a) - share(b) || a.id - b.id);
    for (const player of order) {
      if (player.robot && this.isAhead(player)) continue;
      if (!this.strike(player, time, { isFar: this.isImpatient(player.id, time) })) continue;
      const left = this.waiting.get(player.id)!.slice(1);
      if (left.length) this.waiting.set(player.id, left);
      else this.waiting.delete(player.id);
    }
  }

  isOver(): boolean {
    return this.wall <= 0 || (this.wave === waves.length && this.monsters.areBeaten);
  }

  /** The children's strengths for their next battle. */
  get strengthsAfter(): Map<number, number> {
    const by = this.wall <= 0 ? after.lost : this.wall === FULL_WALL ? after.untouched : after.won;
    // Leaves out robots, because children are only compared with each other.
    const children = [...this.added].flatMap(([id, { own, all }]) => {
      const { right, robot } = this.players.get(id)!;
      return robot ? [] : { id, right, strength: own / all };
    });
    const [strengths, rights] = [mean(children.map((one) => one.strength)), mean(children.map((one) => one.right))];
    // Half comes from the player's former strength, half from their part in this battle.
    return new Map(
      children.map(({ id, strength, right }) => {
        const shown = rights ? (strengths * right) / rights : strength;
        return [id, Math.max(LEAST_STRENGTH, (by * (strength + shown)) / 2)];
      }),
    );
  }

  /** Returns a player's share of all damage, and of all the time for which monsters were held up. */
  shareOf(id: number): { damage: number; control: number } {
    const sum = (field: 'damage' | 'control') =>
      [...this.shares.values()].reduce((all, share) => all + share[field], 0) || 1;
    const own = this.shares.get(id) ?? { damage: 0, control: 0 };
    return { damage: own.damage / sum('damage'), control: own.control / sum('control') };
  }

  // ---- messages to phones

  private state(): GameInfo {
    const opened = new Date(this.start.opened);
    const two = (value: number) => String(value).padStart(2, '0');
    const day = [opened.getFullYear(), opened.getMonth() + 1, opened.getDate()].map(two).join('-');
    const time = [opened.getHours(), opened.getMinutes(), opened.getSeconds()].map(two).join(':');
    return {
      gameProcess: this.starttime ? (this.isOver() ? 'END' : 'BATTLE') : 'ROLE_SELECT',
      gameStartTime: `${day} ${time}`,
      zone: opened.getTimezoneOffset(),
      roleSelectWaitTime: SELECT_TIME / 1000,
      map: this.start.map,
      wall: this.wall,
      heart: this.heart(),
      ...(this.starttime && { heartAt: this.heartAt }),
      gameUsers: Array.from(this.posts).flatMap(([userId, post]) => {
        if (!this.players.get(userId)!.isSeated) return [];
        const skills = this.skills.get(userId)?.size;
        const waiting = this.waiting.get(userId)?.length;
        return { userId, ...post, ...(skills && { skills }), ...(waiting && { waiting }) };
      }),
      settleMonsterInfoList: this.monsters.infos(),
    };
  }

  news(full: boolean): News[] {
    const news: News[] = [];
    if (full) return [{ event: 'SERVER_GAME_INFO', data: this.state() }];
    // The room waits a moment for the last answers, and this message stops phones from asking questions meanwhile.
    const isEnd = this.isOver() && !this.isEndTold;
    if (this.infoChanged || isEnd) news.push({ event: 'SERVER_GAME_INFO', data: this.state() });
    this.infoChanged = false;
    this.isEndTold ||= isEnd;
    const moves = this.monsters.takeMoves();
    if (this.hits.length || moves.length || this.wall !== this.wallTold)
      news.push({ event: 'SERVER_CASTLE', data: { hits: this.hits, moves, wall: this.wall } });
    this.hits = [];
    this.wallTold = this.wall;
    return news;
  }
}
