import {
  monsters as kinds,
  placeAt,
  routeLength,
  speedOf,
  waves,
  type MonsterKind,
} from '../../protocol/contest/castle';
import type { CastleMove, MonsterInfo } from '../../protocol/contest/events';

/** Milliseconds over which a wave's monsters set out. */
const SPREAD = 17_500;
const COLD_TIME = 4000;

export interface Monster {
  id: number;
  kind: MonsterKind;
  hp: number;
  maxhp: number;
  /** At time `at` the monster is `s` px along the route and walks `v` px per second. Before that it isn't there yet. */
  s: number;
  v: number;
  at: number;
  coldUntil: number;
}

/** `far`: distance in px from the place where the search began. */
export interface Near {
  monster: Monster;
  far: number;
  s: number;
}

/** The monsters on a map's way to the wall. */
export class Monsters {
  private all: Monster[] = [];
  private readonly moves = new Map<number, CastleMove>();
  private readonly length: number;

  constructor(private readonly map: number) {
    this.length = routeLength(map);
  }

  get areBeaten(): boolean {
    return this.all.every(({ hp }) => hp <= 0);
  }

  /** Sends out a wave whose monsters have `total` HP together. `isSmall`: with half as many monsters. */
  send(wave: number, total: number, isSmall: boolean, at: number): void {
    const coming = waves[wave]!.monsters.flatMap(([count, kind]) =>
      Array<MonsterKind>(isSmall ? Math.ceil(count / 2) : count).fill(kind),
    );
    const weight = coming.reduce((sum, kind) => sum + kinds[kind].weight, 0);
    this.all = this.all.filter((monster) => monster.hp > 0);
    coming.forEach((kind, i) => {
      const maxhp = Math.max(1, Math.round((total * kinds[kind].weight) / weight));
      this.all.push({
        id: (wave + 1) * 100 + i,
        kind,
        hp: maxhp,
        maxhp,
        s: 0,
        v: speedOf(this.map, kind),
        at: at + (SPREAD * i) / coming.length,
        coldUntil: 0,
      });
    });
  }

  private stand = ({ s, v, at }: Monster, time: number) => s + (v * (time - at)) / 1000;

  /** Returns monsters within `range` px of a place, nearest first. */
  near(place: { x: number; y: number }, range: number, time: number): Near[] {
    return this.all
      .filter(({ hp, at }) => hp > 0 && at <= time)
      .map((monster) => {
        const s = this.stand(monster, time);
        const { x, y } = placeAt(this.map, s);
        return { monster, s, far: Math.hypot(place.x - x, place.y - y) };
      })
      .filter(({ far }) => far <= range)
      .sort((a, b) => a.far - b.far);
  }

  /** Changes a monster's speed or position from now on. */
  private turnTo(monster: Monster, time: number, change: { v?: number; back?: number }): void {
    monster.s = Math.max(0, this.stand(monster, time) - (change.back ?? 0));
    monster.v = change.v ?? monster.v;
    monster.at = time;
    this.moves.set(monster.id, [monster.id, Math.round(monster.s), +monster.v.toFixed(2), Math.round(time)]);
  }

  /** Halves a monster's speed for a while. Returns how many milliseconds it loses. */
  chill(monster: Monster, time: number): number {
    this.turnTo(monster, time, { v: speedOf(this.map, monster.kind) / 2 });
    monster.coldUntil = time + COLD_TIME;
    return COLD_TIME / 2;
  }

  /** Pushes a monster back. Returns how many milliseconds it loses. */
  push(monster: Monster, time: number, back: number): number {
    this.turnTo(monster, time, { back });
    return (back / speedOf(this.map, monster.kind)) * 1000;
  }

  /** Offers the events that come by time alone: monsters reach the wall, or get back to full speed. */
  plan(offer: (t: number, run: () => void) => void, arrive: (kind: MonsterKind) => void): void {
    for (const monster of this.all) {
      if (monster.hp <= 0) continue;
      offer(monster.at + ((this.length - monster.s) / monster.v) * 1000, () => {
        monster.hp = 0;
        arrive(monster.kind);
      });
      if (monster.coldUntil)
        offer(monster.coldUntil, () => {
          this.turnTo(monster, monster.coldUntil, { v: speedOf(this.map, monster.kind) });
          monster.coldUntil = 0;
        });
    }
  }

  infos(): MonsterInfo[] {
    return this.all
      .filter(({ hp }) => hp > 0)
      .map(({ id, kind, hp, maxhp, s, v, at }) => ({
        id,
        kind,
        name: kinds[kind].name,
        avatar: kind === 'food' ? `food${this.map}` : kind,
        hp,
        maxhp,
        s: Math.round(s),
        v: +v.toFixed(2),
        at: Math.round(at),
      }));
  }

  /** Returns changes in the monsters' walks since the last call. */
  takeMoves(): CastleMove[] {
    const moves = [...this.moves.values()];
    this.moves.clear();
    return moves;
  }
}
