import { ROUND_NOTICE, type ContestTemplate } from '../../protocol/contest/events';
import { liveGameOf } from '../../protocol/contest/games';
import { asksPairs } from '../../protocol/contest/kinds';
import { initRobot, robotsLike, seekers, strangers, type RobotAction } from '../../protocol/contest/robots';
import { isClocked, slotsOf } from '../../protocol/contest/schedule';
import { shuffle } from '../questions/chance';
import { questionsFor } from './class-questions';
import type { Keep } from './keep';
import type { ContestRoom, RoomSettings } from './settings';
import { legsOf, TEAM_SIZE } from './relay';
import type { World } from './room';
import type { Player, Round, SavedPlayer, SavedRound } from './round';

/** Players that a round has at least, when no teacher is there. */
const FEWEST = 4;
const robotNames = ['阿豆', '米粒', '团团', '小鼓', '泡泡'];

/** `lostAt`: since when the phone is away; `isReading`: the last result still. */
type Child = Pick<SavedPlayer, 'id' | 'name' | 'avatar' | 'group'> & { lostAt?: number; isReading?: boolean };

export const playerOf = ({ id, name, avatar, group }: Child): SavedPlayer => ({
  id,
  name,
  avatar,
  group,
  batonIndex: '',
});

const teamSizes = (players: readonly { group: number }[], teams: number): number[] =>
  Array.from({ length: teams }, (_, i) => players.filter(({ group }) => group === i + 1).length);

/** The team that somebody who comes now joins; 0 where everybody plays alone. */
export function smallestTeam(players: readonly { group: number }[], teams: number): number {
  const sizes = teamSizes(players, teams);
  return sizes.indexOf(Math.min(...sizes)) + 1;
}

/** The last comers change sides until no team has more than one player above another. */
function levelOut(children: readonly Child[], teams: number): void {
  for (;;) {
    const sizes = teamSizes(children, teams);
    const [most, least] = [Math.max(...sizes), Math.min(...sizes)];
    if (!(most - least > 1)) return;
    children.findLast(({ group }) => group === sizes.indexOf(most) + 1)!.group = sizes.indexOf(least) + 1;
  }
}

/** Teams that are equally quick, as far as anybody knows: then most of them come in, and nobody waits long at the finish. */
function matchTeams(children: readonly Child[], teams: number, keep: Keep): void {
  const ids = children.map(({ id }) => id);
  const forms = keep.forms(ids).each;
  /** Milliseconds for a right answer. */
  const needs = new Map(ids.map((id, i) => [id, forms[i]!.paceOf('watch') / forms[i]!.rightOf('watch')]));
  const times = Array.from({ length: teams }, (_, i) => ({ group: i + 1, size: 0, time: 0 }));
  const isAway = ({ lostAt, isReading }: Child) => Number(!!lostAt || !!isReading);
  // Whoever is there runs for mates who are away: each team needs somebody.
  for (const child of [...children].sort((a, b) => isAway(a) - isAway(b) || needs.get(b.id)! - needs.get(a.id)!)) {
    // The slowest come first, one into each team; the quicker ones then help those that need it most.
    const [team] = [...times].sort((a, b) => a.size - b.size || b.time - a.time);
    child.group = team!.group;
    team!.size++;
    team!.time += needs.get(child.id)!;
  }
}

interface Robots {
  slots: readonly ContestTemplate[];
  starttime: number;
  sides: number;
  /** The children wait for them, or are helped by them. */
  areMates?: boolean;
}

/**
 * Lets a robot answer at least one question before its time runs out. The robot of a slow child would otherwise answer
 * none, and the child would play against nobody.
 */
function answerOnce(action: RobotAction[], slots: readonly ContestTemplate[], starttime: number, random: () => number) {
  const stepTo = (slot: number) => action[slot]!.t - (action[slot - 1]?.t ?? starttime);
  const timeFor = (slot: number) => slots[slot]!.writeTimes ?? 10_000;
  if (action.some((_, slot) => stepTo(slot) < timeFor(slot))) return;
  // One of the second half, so that a robot which comes late can still answer it.
  const slot = Math.floor(((1 + random()) / 2) * action.length);
  const early = stepTo(slot) - timeFor(slot) * (0.7 + 0.25 * random());
  for (const answer of action.slice(slot)) answer.t -= Math.round(early);
}

/**
 * Robots do as the children among the players do. In a team they make up for the pace of the children there, so that none
 * has lost before it begins; others take after one child each, the slowest first.
 */
function planRobots(
  players: SavedPlayer[],
  { keep, random }: Pick<World, 'keep' | 'random'>,
  { slots, starttime, sides, areMates }: Robots,
): void {
  const robots = players.filter(({ robot }) => robot);
  const children = players.filter(({ robot }) => !robot);
  const ids = children.map(({ id }) => id);
  const { all: form, each } = keep.forms(ids);
  const paces = slots.map(({ group }) => form.paceOf(group));
  const { group } = slots[0]!;
  /** Time that each child takes, as parts of their mean. */
  const times = each.map((one) => one.paceOf(group) / form.paceOf(group));
  // Without children robots are usual ones.
  const order = times.length ? [...times].sort((a, b) => b - a) : [1];
  const config = {
    ...robotsLike(form.rightOf(group), sides),
    ...(asksPairs(group) && seekers),
    ...(form.isNew && !areMates && strangers(group)),
  };
  robots.forEach((robot, i) => {
    const mates = times.filter((_, at) => robot.group && children[at]!.group === robot.group);
    const count = robots.filter(({ group }) => group === robot.group).length;
    // What the children leave of the team's time.
    const left = mates.reduce((rest, time) => rest + 1 - time, count) / count;
    const time = mates.length ? Math.min(order[0]!, Math.max(order.at(-1)!, left)) : order[i % order.length]!;
    initRobot([robot], { starttime, paces: paces.map((pace) => time * pace) }, config, random);
    if (isClocked(group)) answerOnce(robot.action!, slots, starttime, random);
  });
}

/** In larger teams one more makes little difference. */
const SMALL_TEAM = 5;

/** Somebody who comes in the middle. */
function lateRobot(
  players: Iterable<{ id: number }>,
  more: Pick<SavedPlayer, 'group' | 'since' | 'relieves'>,
): SavedPlayer {
  const id = Math.min(0, ...Array.from(players, (player) => player.id)) - 1;
  const name = robotNames[-id % robotNames.length]!;
  return { ...playerOf({ id, name, avatar: '', group: more.group }), ...more, robot: 'T' };
}

/** A late comer takes a robot's seat; where there is none, robots make small teams even again. */
export function lateMate(
  world: Pick<World, 'keep' | 'random'>,
  { players, templates, saved }: Round,
  child: SavedPlayer,
  teams: number,
): SavedPlayer[] {
  const seated = [...players.values()].filter(({ until }) => !until);
  const children = seated.filter(({ robot }) => !robot);
  const sizes = teamSizes(children, teams);
  const [robot] = seated.filter((player) => player.robot).sort((a, b) => sizes[a.group - 1]! - sizes[b.group - 1]!);
  if (robot) return [{ ...child, group: robot.group, relieves: robot.id }];
  const joined = [...seated, child];
  const [size, ...others] = teamSizes(joined, teams).sort((a, b) => b - a);
  if (size! > SMALL_TEAM || others[0] === size) return [child];
  const robots: SavedPlayer[] = [];
  for (const [i, one] of teamSizes(joined, teams).entries())
    if (one < size!) robots.push(lateRobot([...players.values(), ...robots], { group: i + 1, since: child.since }));
  planRobots([...children, child, ...robots], world, { slots: templates, starttime: saved.starttime, sides: teams });
  return [child, ...robots];
}

/** Where two play against each other, a late comer meets a robot. */
export function latePair(
  world: Pick<World, 'keep' | 'random'>,
  { players, templates, saved }: Round,
  child: SavedPlayer,
): SavedPlayer[] {
  const all = [...players.values()];
  const group = Math.max(0, ...all.map((player) => player.group)) + 1;
  const pair = [{ ...child, group }, lateRobot(all, { group, since: child.since })];
  planRobots(pair, world, { slots: templates, starttime: saved.starttime, sides: 2 });
  return pair;
}

/**
 * Robots for children who aren't there, until they come back: a pair needs both, a small team as many as the others have,
 * and the castle's monsters come for all.
 */
export function standIns(
  world: Pick<World, 'keep' | 'random' | 'now'>,
  { players, templates, saved }: Round,
  isAway: (player: Player) => boolean,
  { pairs, teams }: RoomSettings,
): SavedPlayer[] {
  const seated = [...players.values()].filter(({ until }) => !until);
  const away = seated.filter(isAway);
  const there: SavedPlayer[] = seated.filter((player) => !away.includes(player));
  const sizeOf = (team: number) => there.filter(({ group }) => group === team).length;
  const wanted = pairs ? 2 : teams ? Math.max(...teamSizes(there, teams)) : saved.castle ? seated.length : 0;
  const robots: SavedPlayer[] = [];
  if (wanted > SMALL_TEAM) return robots;
  for (const { id, group, slots } of away) {
    // What somebody has won against the other one stays as it is.
    if (sizeOf(group) >= wanted || (pairs && (!sizeOf(group) || slots.size))) continue;
    const robot = lateRobot([...players.values(), ...robots], { group, since: world.now(), relieves: id });
    const mates = there.filter((one) => !one.robot && (!pairs || one.group === group));
    planRobots([...mates, robot], world, {
      slots: templates,
      starttime: saved.starttime,
      sides: teams && !pairs ? teams : 2,
    });
    robots.push(robot);
    there.push(robot);
  }
  return robots;
}

/** Everything that is known of a round before it begins. The children keep the teams that they are dealt. */
export function deal(
  { now, random, keep }: World,
  { id: roomId, settings }: ContestRoom,
  children: readonly Child[],
  { hasTeacher, mode }: { hasTeacher: boolean; mode: '' | 'test' },
): SavedRound {
  const { gameSettings, time, heart, parts, templates, template, pairs } = settings;
  const game = liveGameOf(gameSettings.gameType);
  const isCastle = gameSettings.gameType === 'castle';
  // Such teams are all of one size: how many there are shows now.
  const isDealt = game?.late === 'watches';
  const teams = isDealt ? Math.max(2, Math.ceil(children.length / TEAM_SIZE)) : settings.teams;
  if (isDealt) matchTeams(children, teams, keep);
  // Neighbours of the last ranking meet; a child alone gets a robot.
  if (pairs) keep.lastOrder(roomId, children).forEach((child, i) => (child.group = Math.floor(i / 2) + 1));
  levelOut(children, teams);

  const players = children.map((child) => ({ ...playerOf(child), ...(isCastle && keep.strength(child.id)) }));
  let wanted = hasTeacher || pairs ? players.length : Math.max(FEWEST, players.length);
  if (pairs) wanted = Math.ceil(wanted / 2) * 2;
  if (teams) wanted = isDealt ? teams * TEAM_SIZE : Math.ceil(wanted / teams) * teams;
  for (const name of shuffle(random, robotNames).slice(0, wanted - players.length)) {
    const robot = {
      id: children.length - players.length - 1,
      name,
      avatar: '',
      group: pairs ? wanted / 2 : smallestTeam(players, teams),
    };
    players.push({ ...playerOf(robot), robot: 'T' });
  }
  for (const [i, player] of players.entries())
    if (isDealt) player.batonIndex = legsOf(players.slice(0, i).filter(({ group }) => group === player.group).length);

  const slots = slotsOf(parts, templates);
  const starttime = isCastle ? 0 : now() + ROUND_NOTICE;
  if (players.length > children.length) {
    const sides = pairs || game?.teams === 0 ? 2 : teams || players.length;
    // Two against each other are equals.
    const among = pairs ? players.filter(({ group }) => group === wanted / 2) : players;
    planRobots(among, { keep, random }, { slots, starttime, sides, areMates: game?.field === 'map' });
  }
  return {
    roundId: 0,
    roomId,
    ...{ starttime, time, mode, heart, gameSettings, parts, templates, players },
    questions: questionsFor(slots, random),
    qparams: {},
    ...(teams && { crew: Math.max(...teamSizes(players, teams)) }),
    ...(!hasTeacher && { byChildren: true }),
    ...(template && { pkType: teams ? 2 : 1, pkQuery: { props: settings.props } }),
    ...(isCastle && { castle: { opened: now(), map: keep.nextMap(roomId) } }),
  };
}
