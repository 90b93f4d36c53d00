import { FEWEST, GRACE, planRobots, playerOf, robotNames, smallestTeam, teamSizes } from './create-round';
import type { Member, Members } from './members';
import type { World } from './room';
import type { Round, SavedPlayer, SeatChange, Seating } from './round';
import type { RoomSettings } from './settings';

/**
 * State of a pupil in a room.
 * - `here`: connected.
 * - `reading`: the last result is still on the screen. The connection may have been lost after the phone had heard of the
 * latest round.
 * - `offline`: the connection was lost after the phone had heard of the latest round.
 * - `dark`: the connection was lost before that, or the screen was already off.
 * - `gone`: has left the page, or joined another room.
 */
export type Presence = 'here' | 'reading' | 'offline' | 'dark' | 'gone';

/** Settings of a room that its seats depend on. */
export interface Setting extends Pick<RoomSettings, 'teams' | 'pairs'> {
  hasTeacher: boolean;
  /** True if teams are made when a round begins and nobody can join them later. */
  isDealt: boolean;
}

/** Milliseconds for which a place in the room is kept without a connection. */
const KEPT = 60_000;
/**
 * The same for a relay with a teacher. Longer, because teachers talk between two rounds and nobody can join a relay
 * later.
 */
const KEPT_FOR_RELAY = 180_000;
/** In teams larger than this, one player more makes little difference. */
const SMALL_TEAM = 5;

/** Returns whether a pupil without a seat in a running round still counts as in the room. */
export function isListed({ line, presence, lostAt }: Member, { hasTeacher, isDealt }: Setting, now: number): boolean {
  if (presence === 'gone') return false;
  return !!line || now - lostAt < (isDealt && hasTeacher ? KEPT_FOR_RELAY : KEPT);
}

/**
 * Returns whether a pupil gets a seat when a round begins. Rounds that pupils start don't wait for those who still read
 * the last result, unless a robot would take their place.
 */
export const isDealtIn = (member: Member, setting: Setting, now: number): boolean =>
  isListed(member, setting, now) &&
  (member.presence !== 'reading' || setting.hasTeacher || setting.isDealt || !!setting.pairs);

function keepsSeat(presence: Presence, hasPlayed: boolean, isEarly: boolean): boolean {
  if (presence === 'gone') return false;
  return presence === 'here' || presence === 'offline' || hasPlayed || isEarly;
}

interface Seat {
  id: number;
  group: number;
  isRobot: boolean;
  isSeated: boolean;
  hasPlayed: boolean;
  /** True if the player came after the start. */
  isLate: boolean;
}

/** Works out who has a seat in a round from now on. */
class Seats {
  private readonly seats: Seat[];
  private readonly joined: SavedPlayer[] = [];

  constructor(
    private readonly world: Pick<World, 'storage' | 'random'>,
    private readonly round: Round,
    private readonly setting: Setting,
    private readonly now: number,
  ) {
    this.seats = [...round.players.values()].map(({ id, group, robot, isSeated, slots, since }) => ({
      id,
      group,
      isRobot: !!robot,
      isSeated,
      hasPlayed: slots.size > 0,
      isLate: !!since,
    }));
  }

  private get children(): Seat[] {
    return this.seats.filter(({ isRobot, isSeated }) => !isRobot && isSeated);
  }

  /** Frees the seats of pupils who won't come. */
  free(members: Members, isEarly: boolean): void {
    for (const seat of this.children)
      seat.isSeated = keepsSeat(members.get(seat.id)?.presence ?? 'gone', seat.hasPlayed, isEarly);
  }

  /** Seats a pupil who is here without a seat, because they came late or have come back. */
  seat(member: Member): void {
    const own = this.seats.find(({ id }) => id === member.id);
    if (own?.isSeated) return;
    const group = this.groupFor(own);
    if (own) return void Object.assign(own, { group, isSeated: true });
    const strength = this.round.saved.castle && this.world.storage.strength(member.id);
    this.add({ ...playerOf(member), ...strength, group, since: this.now });
  }

  private add(player: SavedPlayer): void {
    const { id, group, robot } = player;
    this.joined.push(player);
    this.seats.push({ id, group, isRobot: !!robot, isSeated: true, hasPlayed: false, isLate: true });
  }

  private groupFor(own?: Seat): number {
    const { pairs, teams } = this.setting;
    if (pairs) return this.pairFor(own);
    if (own || !teams) return own?.group ?? 0;
    // Chooses a team in which the pupil replaces a robot, otherwise the smallest team.
    const sizes = teamSizes(this.children, teams);
    const [robot] = this.seats
      .filter(({ isRobot, isSeated }) => isRobot && isSeated)
      .sort((a, b) => sizes[a.group - 1]! - sizes[b.group - 1]!);
    return robot?.group ?? smallestTeam(this.children, teams);
  }

  /**
   * Returns the pupil's own pair, or that of a pupil whose robot hasn't answered yet. A robot that has answered stays,
   * because its opponent would lose the points won against it.
   */
  private pairFor(own?: Seat): number {
    if (own?.hasPlayed) return own.group;
    const counts = ({ isRobot, isSeated, hasPlayed }: Seat) => hasPlayed || (isSeated && !isRobot);
    const rivalsIn = (pair: number) => this.seats.filter((seat) => seat !== own && seat.group === pair && counts(seat));
    const waits = (pair: number) => {
      const [rival, ...others] = rivalsIn(pair);
      return !!rival?.isSeated && !rival.isRobot && !others.length;
    };
    const pairs = [...new Set(this.seats.map(({ group }) => group))];
    if (own && waits(own.group)) return own.group;
    const open = pairs.find(waits);
    if (open) return open;
    return own && rivalsIn(own.group).length < 2 ? own.group : Math.max(0, ...pairs) + 1;
  }

  /**
   * Adds or removes robots, so that pairs, small teams, the castle and rounds without a teacher have enough players.
   */
  placeRobots(): void {
    const { setting, round, children } = this;
    const { pairs, teams } = setting;
    const fewest = round.saved.byChildren ? FEWEST : 0;
    if (pairs) {
      for (const pair of new Set(this.seats.map(({ group }) => group))) {
        const alone = children.filter(({ group }) => group === pair).length === 1;
        // If the other player left after answering, the result between the two stays as it is and no robot comes.
        const isDecided = this.seats.some(
          (seat) => seat.group === pair && !seat.isRobot && !seat.isSeated && seat.hasPlayed,
        );
        this.setRobots(pair, Number(alone && !isDecided));
      }
    } else if (teams) {
      const sizes = teamSizes(children, teams);
      const size = Math.max(...sizes, Math.ceil(fewest / teams));
      for (const [i, own] of sizes.entries()) this.setRobots(i + 1, size - own, size <= SMALL_TEAM);
    } else {
      // Pupils who come take the seats of robots that haven't answered yet.
      const played = this.seats.filter(({ isRobot, isSeated, hasPlayed }) => isRobot && isSeated && hasPlayed);
      const all = this.seats.filter(({ isRobot }) => !isRobot).length;
      if (!round.saved.castle) return this.setRobots(0, Math.max(played.length, fewest - children.length));
      // Robots that defend the castle in place of absent pupils leave when the pupils are back.
      const others = Math.max(played.filter(({ isLate }) => !isLate).length, fewest - all);
      this.setRobots(0, others + all - children.length, all <= SMALL_TEAM);
    }
  }

  private setRobots(group: number, count: number, canGrow = true): void {
    const robots = this.seats.filter((seat) => seat.isRobot && seat.group === group);
    const sitting = robots.filter(({ isSeated }) => isSeated).length;
    const wanted = canGrow ? count : Math.min(sitting, count);
    // Robots that have already answered keep their seats.
    robots.sort((a, b) => Number(b.isSeated) - Number(a.isSeated) || Number(b.hasPlayed) - Number(a.hasPlayed));
    for (const [i, robot] of robots.entries()) robot.isSeated = i < wanted;
    for (let i = robots.length; i < wanted; i++) this.addRobot(group);
  }

  private addRobot(group: number): void {
    const { world, round, setting } = this;
    const id = Math.min(0, ...this.seats.map((seat) => seat.id)) - 1;
    const names = new Set([...round.players.values(), ...this.joined].map((player) => player.name));
    const name = robotNames.find((one) => !names.has(one)) ?? robotNames[-id % robotNames.length]!;
    const from = setting.pairs && round.starttime + GRACE;
    const robot: SavedPlayer = {
      ...playerOf({ id, name, avatar: '', group }),
      since: this.now,
      robot: 'T',
      ...(from && { from }),
    };
    const mates = this.children
      .filter((child) => !setting.pairs || child.group === group)
      .map((child): SavedPlayer => ({ ...playerOf({ ...child, name: '', avatar: '' }) }));
    planRobots([...mates, robot], world, {
      slots: round.templates,
      starttime: round.saved.starttime,
      sides: setting.pairs || round.saved.castle ? 2 : setting.teams || FEWEST,
    });
    this.add(robot);
  }

  /** The new seats, or `undefined` if nobody moves. */
  get changes(): Seating | undefined {
    const { round, seats, joined, now } = this;
    const { saved } = round;
    const groupOf = (id: number) => seats.find((seat) => seat.id === id)!.group;
    const moved = seats.flatMap(({ id, isSeated }) => {
      const player = round.players.get(id);
      return player && player.isSeated !== isSeated ? id : [];
    });
    if (!joined.length && !moved.length) return undefined;
    const change: SeatChange = [now, ...moved];
    return {
      players: [...saved.players.map((player) => ({ ...player, group: groupOf(player.id) })), ...joined],
      seats: [...(saved.seats ?? []), ...(moved.length ? [change] : [])],
    };
  }
}

/**
 * Returns the seats of a round from `now` on, or `undefined` if nothing changes. `isFinal`: the result is about to be
 * stored, so pupils who never came lose their seats.
 */
export function reseat(
  world: Pick<World, 'storage' | 'random'>,
  round: Round,
  members: Members,
  setting: Setting,
  { now, isFinal }: { now: number; isFinal: boolean },
): Seating | undefined {
  const seats = new Seats(world, round, setting, now);
  const isEarly = !round.starttime || now < round.starttime + GRACE;
  if (isFinal || !setting.isDealt) seats.free(members, isEarly && !isFinal);
  if (!isFinal && !setting.isDealt) {
    for (const member of members.children) if (member.presence === 'here') seats.seat(member);
    seats.placeRobots();
  }
  return seats.changes;
}
