import {
  clonesFor,
  monsters as kinds,
  mostWaiting,
  placeAt,
  pointCount,
  pointKind,
  pointPlace,
  roles,
  routeLength,
  skillAnswers,
  speedOf,
  waves,
  type CastleRoleInfo,
  type MonsterKind,
} from '../../protocol/contest/castle';
import type { CastleHit, CastleMove, GameInfo, MonsterInfo } from '../../protocol/contest/events';
import type { Game, Move, News } from './game';
import type { Player, SavedAnswer } from './round';

const selectTime = 20_000;
/** From the end of the choice to the start, and from there to the first wave. */
const lead = 3000;
const waveTime = 25_000;
/** A wave's monsters set out over this time. */
const spread = 17_500;
const fullWall = 100;
const firstHearts = 3;
const waveHearts = 2;
/** How often strikes that wait look for a target. */
const look = 250;
const coldTime = 4000;

interface Monster {
  id: number;
  kind: MonsterKind;
  hp: number;
  maxhp: number;
  /** At time `at` it stands `s` px along the route and walks `v` px a second; before that it isn't there yet. */
  s: number;
  v: number;
  at: number;
  coldUntil: number;
}

interface Post {
  pointId: number;
  roleId: number;
}

export interface CastleStart {
  /** When the choice of roles began. */
  opened: number;
  /** 1 to 5. */
  map: number;
  /** Multiplies the monsters' HP: wins make a room stronger. */
  strength: number;
}

const info = (roleId: number): CastleRoleInfo => roles[roleId - 1]!;

/** All defend one wall: every right answer is a strike. */
export class Castle implements Game {
  /** 0 while roles are chosen. */
  starttime = 0;
  wall = fullWall;
  private wave = 0;
  private readonly posts = new Map<number, Post>();
  private monsters: Monster[] = [];
  private readonly waiting = new Map<number, number>();
  private readonly skills = new Map<number, Set<number>>();
  private lookedAt = 0;
  private readonly shares = new Map<number, { damage: number; control: number }>();
  private readonly length: number;
  private infoChanged = true;
  private hits: CastleHit[] = [];
  private moves = new Map<number, CastleMove>();
  private wallTold = fullWall;

  constructor(
    private readonly players: ReadonlyMap<number, Player>,
    private readonly slots: number,
    private readonly start: CastleStart,
  ) {
    this.length = routeLength(start.map);
  }

  heart = (): number => firstHearts + waveHearts * Math.max(0, this.wave - 1);

  isOpen = (_player: Player, _slot: number, at: number): boolean => this.starttime > 0 && at >= this.starttime;

  turn(player: Player): { slot: number; since: number } | undefined {
    if (!this.starttime || player.wrong >= this.heart()) return undefined;
    const slot = player.slots.size;
    return slot < this.slots ? { slot, since: Math.max(this.starttime, player.lastModifyTime) } : undefined;
  }

  // ---- places and roles

  /** A point takes as many as are needed for everybody to find one. */
  private isFree(pointId: number, userId: number): boolean {
    const taken = [...this.posts].filter(([id, post]) => id !== userId && post.pointId === pointId).length;
    return taken < Math.ceil(this.players.size / pointCount);
  }

  takes({ userId, kind, data }: Move): boolean {
    const [pointId, roleId, n] = [Number(data.pointId), Number(data.roleId), Number(data.n)];
    if (kind === 'role') {
      const own = this.posts.get(userId);
      const fits = pointId >= 1 && pointId <= pointCount && roles[roleId - 1]?.allowChooseIn === pointKind(pointId);
      const isNew = own?.pointId !== pointId || own.roleId !== roleId;
      return !this.starttime && fits && isNew && this.isFree(pointId, userId);
    }
    if (kind === 'post') return this.starttime > 0 && !this.posts.has(userId);
    const earned = Math.floor(this.players.get(userId)!.right / skillAnswers);
    return Number.isInteger(n) && n >= 1 && n <= earned && !this.skills.get(userId)?.has(n);
  }

  move(move: Move, at: number): void {
    const { userId, kind, data } = move;
    const player = this.players.get(userId);
    if (!player || !this.takes(move)) return;
    if (kind === 'role') {
      this.posts.set(userId, { pointId: Number(data.pointId), roleId: Number(data.roleId) });
      this.infoChanged = true;
      const children = this.present(at).filter(({ robot }) => !robot);
      if (children.every(({ id }) => this.posts.has(id))) this.begin(at);
    }
    if (kind === 'post') this.postOf(player);
    // With nothing in range it stays loaded.
    if (kind === 'skill' && this.strike(player, at, 3, 'hit-3-1'))
      this.skills.set(userId, (this.skills.get(userId) ?? new Set()).add(Number(data.n)));
  }

  /** Who has no role gets one; the places are dealt by the user's number, so that a replay does the same. */
  private postOf(player: Player): Post {
    const known = this.posts.get(player.id);
    if (known) return known;
    const free = Array.from({ length: pointCount }, (_, i) => i + 1).filter((id) => this.isFree(id, player.id));
    const pointId = free[Math.abs(player.id * 7) % free.length]!;
    const own = roles.filter(({ allowChooseIn }) => allowChooseIn === pointKind(pointId));
    const post = { pointId, roleId: own[Math.abs(player.id) % own.length]!.roleId };
    this.posts.set(player.id, post);
    this.infoChanged = true;
    return post;
  }

  /** Who comes late is known to a replay from the start. */
  private present = (at: number) => [...this.players.values()].filter(({ since = 0 }) => since <= at);

  private begin(at: number): void {
    for (const player of this.present(at)) this.postOf(player);
    this.starttime = at + lead;
    this.infoChanged = true;
  }

  // ---- the battle

  private stand = ({ s, v, at }: Monster, time: number) => s + (v * (time - at)) / 1000;

  private alive = (time: number) => this.monsters.filter(({ hp, at }) => hp > 0 && at <= time);

  private spawn(at: number): void {
    const { hp, monsters } = waves[this.wave]!;
    const { strength } = this.start;
    const coming = monsters.flatMap(([count, kind]) =>
      Array<MonsterKind>(strength < 0.5 ? Math.ceil(count / 2) : count).fill(kind),
    );
    const weight = coming.reduce((sum, kind) => sum + kinds[kind].weight, 0);
    const total = hp * this.present(at).length * strength;
    this.monsters = this.monsters.filter((monster) => monster.hp > 0);
    coming.forEach((kind, i) => {
      const maxhp = Math.max(1, Math.round((total * kinds[kind].weight) / weight));
      this.monsters.push({
        id: (this.wave + 1) * 100 + i,
        kind,
        hp: maxhp,
        maxhp,
        s: 0,
        v: speedOf(this.start.map, kind),
        at: at + (spread * i) / coming.length,
        coldUntil: 0,
      });
    });
    this.wave++;
    this.infoChanged = true;
  }

  /** A monster goes on from where it stands now. */
  private turnTo(monster: Monster, time: number, change: { v?: number; back?: number }): void {
    monster.s = Math.max(0, this.stand(monster, time) - (change.back ?? 0));
    monster.v = change.v ?? monster.v;
    monster.at = time;
    this.moves.set(monster.id, [monster.id, Math.round(monster.s), +monster.v.toFixed(2), Math.round(time)]);
  }

  note(player: Player, { r, seen }: SavedAnswer): void {
    if (r === 'T') this.strike(player, Math.max(seen, this.starttime));
  }

  /** False if nothing is in range. */
  private strike(player: Player, time: number, factor = 1, key = 'hit-1'): boolean {
    const { pointId, roleId } = this.postOf(player);
    const { range, atk } = info(roleId);
    const place = pointPlace(this.start.map, pointId);
    const far = (monster: Monster) => {
      const { x, y } = placeAt(this.start.map, this.stand(monster, time));
      return Math.hypot(place.x - x, place.y - y);
    };
    const near = this.alive(time)
      .map((monster) => ({ monster, far: far(monster), s: this.stand(monster, time) }))
      .filter((one) => one.far <= range)
      .sort((a, b) => a.far - b.far);
    const [nearest] = near;
    if (!nearest) {
      if (!this.waiting.size) this.lookedAt = time;
      if (key === 'hit-1') this.waiting.set(player.id, Math.min(mostWaiting, (this.waiting.get(player.id) ?? 0) + 1));
      return false;
    }
    const clones = clonesFor(player.right);
    const strength = atk * factor;
    const hits: [Monster, number][] = [];
    switch (roleId) {
      case 1: {
        const splash = near.filter(({ monster, s }) => monster !== nearest.monster && Math.abs(s - nearest.s) <= 130);
        hits.push([nearest.monster, strength]);
        for (const { monster } of splash.slice(0, 2)) hits.push([monster, strength / 2]);
        break;
      }
      case 3:
        hits.push([near.reduce((a, b) => (b.s > a.s ? b : a)).monster, strength]);
        break;
      case 6:
        hits.push([nearest.monster, strength * (1 + clones / 5)]);
        break;
      case 7:
        for (const { monster } of near.slice(0, 4)) hits.push([monster, strength]);
        break;
      default:
        hits.push([nearest.monster, strength]);
    }
    const share = this.shares.get(player.id) ?? { damage: 0, control: 0 };
    this.shares.set(player.id, share);
    for (const [monster, amount] of hits) {
      const harm = Math.min(monster.hp, Math.max(1, Math.round(amount)));
      monster.hp -= harm;
      share.damage += harm;
    }
    this.hits.push([player.id, key, hits.map(([{ id, hp }]) => [id, hp])]);
    const { monster } = nearest;
    const full = speedOf(this.start.map, monster.kind);
    if (roleId === 4 && monster.hp > 0) {
      share.control += coldTime / 2;
      this.turnTo(monster, time, { v: full / 2 });
      monster.coldUntil = time + coldTime;
    }
    if (roleId === 8 && monster.hp > 0) {
      const back = 50 + 20 * clones;
      share.control += (back / full) * 1000;
      this.turnTo(monster, time, { back });
    }
    return true;
  }

  // ---- time

  next(): { t: number; run: () => void } | undefined {
    const { opened } = this.start;
    if (!this.starttime) return { t: opened + selectTime, run: () => this.begin(opened + selectTime) };
    if (this.wall <= 0) return undefined;
    let first: { t: number; run: () => void } | undefined;
    const offer = (t: number, run: () => void) => {
      if (!first || t < first.t) first = { t, run };
    };
    const spawnAt = this.starttime + lead + this.wave * waveTime;
    if (this.wave < waves.length) offer(spawnAt, () => this.spawn(spawnAt));
    for (const monster of this.monsters) {
      if (monster.hp <= 0) continue;
      const arrival = monster.at + ((this.length - monster.s) / monster.v) * 1000;
      offer(arrival, () => this.arrive(monster));
      if (monster.coldUntil)
        offer(monster.coldUntil, () => {
          const v = speedOf(this.start.map, monster.kind);
          this.turnTo(monster, monster.coldUntil, { v });
          monster.coldUntil = 0;
        });
    }
    if (this.waiting.size && this.monsters.some(({ hp }) => hp > 0)) {
      const t = this.lookedAt + look;
      offer(t, () => this.strikeLate(t));
    }
    return first;
  }

  private arrive(monster: Monster): void {
    monster.hp = 0;
    this.wall = Math.max(0, this.wall - kinds[monster.kind].harm);
    this.infoChanged = true;
  }

  /** Strikes that found nothing in range meet what has come since. */
  private strikeLate(time: number): void {
    this.lookedAt = time;
    const waiting = [...this.waiting];
    this.waiting.clear();
    for (const [id, count] of waiting)
      for (let left = count; left > 0; left--) this.strike(this.players.get(id)!, time);
  }

  isOver(): boolean {
    return this.wall <= 0 || (this.wave === waves.length && this.monsters.every(({ hp }) => hp <= 0));
  }

  /** What the room's strength becomes. */
  get strengthAfter(): number {
    const by = this.wall <= 0 ? 1 / 1.21 : this.wall === fullWall ? 1.5 : 1.1;
    return this.start.strength * by;
  }

  /** Shares of all damage, and of all time that monsters were held up. */
  shareOf(id: number): { damage: number; control: number } {
    const sum = (field: 'damage' | 'control') =>
      [...this.shares.values()].reduce((all, share) => all + share[field], 0) || 1;
    const own = this.shares.get(id) ?? { damage: 0, control: 0 };
    return { damage: own.damage / sum('damage'), control: own.control / sum('control') };
  }

  // ---- what phones hear

  private state(): GameInfo {
    const opened = new Date(this.start.opened);
    const two = (value: number) => String(value).padStart(2, '0');
    const day = [opened.getFullYear(), opened.getMonth() + 1, opened.getDate()].map(two).join('-');
    const time = [opened.getHours(), opened.getMinutes(), opened.getSeconds()].map(two).join(':');
    return {
      gameProcess: this.starttime ? (this.isOver() ? 'END' : 'BATTLE') : 'ROLE_SELECT',
      gameStartTime: `${day} ${time}`,
      zone: opened.getTimezoneOffset(),
      roleSelectWaitTime: selectTime / 1000,
      map: this.start.map,
      wall: this.wall,
      heart: this.heart(),
      gameUsers: Array.from(this.posts, ([userId, post]) => {
        const skills = this.skills.get(userId)?.size;
        return { userId, ...post, ...(skills && { skills }) };
      }),
      settleMonsterInfoList: this.monsters
        .filter(({ hp }) => hp > 0)
        .map(({ id, kind, hp, maxhp, s, v, at }): MonsterInfo => ({
          id,
          kind,
          name: kinds[kind].name,
          avatar: kind === 'food' ? `food${this.start.map}` : kind,
          hp,
          maxhp,
          s: Math.round(s),
          v: +v.toFixed(2),
          at: Math.round(at),
        })),
    };
  }

  news(full: boolean): News[] {
    const news: News[] = [];
    if (full) return [{ event: 'SERVER_GAME_INFO', data: this.state() }];
    if (this.infoChanged) news.push({ event: 'SERVER_GAME_INFO', data: this.state() });
    this.infoChanged = false;
    if (this.hits.length || this.moves.size || this.wall !== this.wallTold)
      news.push({
        event: 'SERVER_CASTLE',
        data: { hits: this.hits, moves: [...this.moves.values()], wall: this.wall },
      });
    this.hits = [];
    this.moves.clear();
    this.wallTold = this.wall;
    return news;
  }
}
