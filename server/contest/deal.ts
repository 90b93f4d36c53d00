import { ROUND_NOTICE, type ContestTemplate } from '../../protocol/contest/events';
import { liveGameOf } from '../../protocol/contest/games';
import { asksPairs } from '../../protocol/contest/kinds';
import { initRobot, robotsLike, seekers, strangers, type RobotAction } from '../../protocol/contest/robots';
import { isClocked, slotsOf } from '../../protocol/contest/schedule';
import { shuffle } from '../questions/chance';
import { questionsFor } from './class-questions';
import type { Keep } from './keep';
import type { ContestRoom } from './settings';
import { legsOf, TEAM_SIZE } from './relay';
import type { World } from './room';
import type { SavedPlayer, SavedRound } from './round';
import type { Presence } from './seats';

/** Players that a round has at least, when no teacher is there. */
export const FEWEST = 4;
/** Pupils who haven't come yet keep their seats for this long after the start of a round. */
export const GRACE = 20_000;
export const robotNames = ['阿豆', '米粒', '团团', '小鼓', '泡泡'];

type Child = Pick<SavedPlayer, 'id' | 'name' | 'avatar' | 'group'> & { presence?: Presence };

export const playerOf = ({ id, name, avatar, group }: Child): SavedPlayer => ({
  id,
  name,
  avatar,
  group,
  batonIndex: '',
});

export const teamSizes = (players: readonly { group: number }[], teams: number): number[] =>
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
  const isAway = ({ presence = 'here' }: Child) => Number(presence !== 'here');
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
export function planRobots(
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
  // Neighbours of the last ranking meet, but phones that are dark only each other: some don't come back. A child alone
  // gets a robot.
  const isDark = ({ presence }: Child) => Number(presence === 'dark');
  if (pairs)
    keep
      .lastOrder(roomId, children)
      .sort((a, b) => isDark(a) - isDark(b))
      .forEach((child, i) => (child.group = Math.floor(i / 2) + 1));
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
    // In a class some pupils come late: one of them can still take its seat.
    players.push({
      ...playerOf(robot),
      robot: 'T',
      ...(pairs && hasTeacher && { from: now() + ROUND_NOTICE + GRACE }),
    });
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
