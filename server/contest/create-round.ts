import { ROUND_NOTICE, type ContestTemplate } from '../../protocol/contest/events';
import { liveGameOf } from '../../protocol/contest/games';
import { asksPairs } from '../../protocol/contest/kinds';
import { initRobot, robotsLike, seekers, strangers, type RobotAction } from '../../protocol/contest/robots';
import { isClocked, slotsOf } from '../../protocol/contest/schedule';
import { shuffle } from '../questions/chance';
import { questionsFor } from './class-questions';
import type { ContestStorage } from './storage';
import { dealLevels, takeTurns } from './levels';
import type { ContestRoom, RoomSettings } from './settings';
import { legsOf, TEAM_SIZE } from './relay';
import type { World } from './room';
import type { SavedPlayer, SavedRound } from './round';
import type { Presence } from './seats';

/** Fewest players in a round without a teacher. Robots fill the empty seats. */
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

/** Returns the team for somebody who joins now, or 0 if everybody plays alone. */
export function smallestTeam(players: readonly { group: number }[], teams: number): number {
  const sizes = teamSizes(players, teams);
  return sizes.indexOf(Math.min(...sizes)) + 1;
}

/** Moves the last children to other teams until team sizes differ by one at most. */
function levelOut(children: readonly Child[], teams: number): void {
  for (;;) {
    const sizes = teamSizes(children, teams);
    const [most, least] = [Math.max(...sizes), Math.min(...sizes)];
    if (!(most - least > 1)) return;
    children.findLast(({ group }) => group === sizes.indexOf(most) + 1)!.group = sizes.indexOf(least) + 1;
  }
}

/**
 * Makes teams that are about equally quick, as far as the children's speed is known. Most teams then finish, and nobody
 * waits long at the end.
 */
function matchTeams(children: readonly Child[], teams: number, storage: ContestStorage): void {
  const ids = children.map(({ id }) => id);
  const forms = storage.abilities(ids).each;
  /** Milliseconds that each child needs for a right answer. */
  const needs = new Map(ids.map((id, i) => [id, forms[i]!.paceOf('watch') / forms[i]!.rightOf('watch')]));
  const times = Array.from({ length: teams }, (_, i) => ({ group: i + 1, size: 0, time: 0 }));
  const isAway = ({ presence = 'here' }: Child) => Number(presence !== 'here');
  // Children who are here come first, so that each team has somebody to run for mates who are away.
  for (const child of [...children].sort((a, b) => isAway(a) - isAway(b) || needs.get(b.id)! - needs.get(a.id)!)) {
    // The slowest children come first, one into each team. Quicker ones then join the teams that need them most.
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
  /** True if robots play in the children's teams, so that children wait for them or get their help. */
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
  // Chooses a question of the second half, so that a robot that joins late can still answer it.
  const slot = Math.floor(((1 + random()) / 2) * action.length);
  const early = stepTo(slot) - timeFor(slot) * (0.7 + 0.25 * random());
  for (const answer of action.slice(slot)) answer.t -= Math.round(early);
}

/**
 * Plans the robots' answers to match how well the children do. In a team, robots make up for the children's pace, so
 * that no team has lost from the start. Other robots copy one child each, the slowest first.
 */
export function planRobots(
  players: SavedPlayer[],
  { storage, random }: Pick<World, 'storage' | 'random'>,
  { slots, starttime, sides, areMates }: Robots,
): void {
  const robots = players.filter(({ robot }) => robot);
  const children = players.filter(({ robot }) => !robot);
  const ids = children.map(({ id }) => id);
  const { all: form, each } = storage.abilities(ids);
  const paces = slots.map(({ group }) => form.paceOf(group));
  const { group } = slots[0]!;
  /** Time that each child takes, as a multiple of the average. */
  const times = each.map((one) => one.paceOf(group) / form.paceOf(group));
  // Without children, robots have the usual pace.
  const order = times.length ? [...times].sort((a, b) => b - a) : [1];
  const config = {
    ...robotsLike(form.rightOf(group), sides),
    ...(asksPairs(group) && seekers),
    ...(form.isNew && !areMates && strangers(group)),
  };
  robots.forEach((robot, i) => {
    const mates = times.filter((_, at) => robot.group && children[at]!.group === robot.group);
    const count = robots.filter(({ group }) => group === robot.group).length;
    // Pace that robots need so that the whole team has the average pace.
    const left = mates.reduce((rest, time) => rest + 1 - time, count) / count;
    const time = mates.length ? Math.min(order[0]!, Math.max(order.at(-1)!, left)) : order[i % order.length]!;
    initRobot([robot], { starttime, paces: paces.map((pace) => time * pace) }, config, random);
    if (isClocked(group)) answerOnce(robot.action!, slots, starttime, random);
  });
}

/** Replaces one of the kinds between the sums by one that is read aloud. */
function withSpoken(templates: ContestTemplate[], spoken: readonly ContestTemplate[], turn: number): ContestTemplate[] {
  const [, ...others] = new Set(templates.map(({ group }) => group));
  const [next] = takeTurns(spoken, turn);
  const [replaced] = takeTurns(others.reverse(), turn);
  return templates.map((one) => (next && one.group === replaced ? { ...next, batonIndex: one.batonIndex } : one));
}

/** Returns the questions that a round asks. Some kinds take turns. `turn` counts the room's rounds from 0. */
function kindsFor(
  { parts, templates, inTurn = [], gameSettings: { levelSettings } }: RoomSettings,
  spoken: readonly ContestTemplate[],
  turn: number,
) {
  if (levelSettings) return dealLevels({ parts, templates: [...templates, ...spoken] }, levelSettings, turn);
  const [next] = takeTurns(inTurn, turn);
  return {
    parts: parts.map((part) => (inTurn.includes(part.temIndex) ? { ...part, temIndex: next! } : part)),
    templates: withSpoken(templates, spoken, turn),
  };
}

/** Creates a round: its players, robots, teams and questions. Children keep the teams that they get here. */
export function createRound(
  { now, random, storage }: World,
  { id: roomId, settings }: ContestRoom,
  children: readonly Child[],
  { hasTeacher, mode }: { hasTeacher: boolean; mode: '' | 'test' },
): SavedRound {
  const { gameSettings, time, heart, template, pairs } = settings;
  const game = liveGameOf(gameSettings.gameType);
  const turn = storage.nextTurn(roomId);
  const spoken = hasTeacher ? [] : (settings.spoken ?? []);
  const { parts, templates } = kindsFor(settings, spoken, turn);
  const isCastle = gameSettings.gameType === 'castle';
  // These teams all have the same size, so their number depends on how many children are here.
  const isDealt = game?.late === 'watches';
  const teams = isDealt ? Math.max(2, Math.ceil(children.length / TEAM_SIZE)) : settings.teams;
  if (isDealt) matchTeams(children, teams, storage);
  // Pairs up neighbours of the last ranking. Children whose phones are offline are paired with each other, because some
  // don't come back. A child left over gets a robot.
  const isDark = ({ presence }: Child) => Number(presence === 'dark');
  if (pairs)
    storage
      .lastOrder(roomId, children)
      .sort((a, b) => isDark(a) - isDark(b))
      .forEach((child, i) => (child.group = Math.floor(i / 2) + 1));
  levelOut(children, teams);

  const players = children.map((child) => ({ ...playerOf(child), ...(isCastle && storage.strength(child.id)) }));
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
    // In a class some pupils come late. The robot starts later, so that one of them can still take its seat.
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
    // In a pair, the robot only has to match its opponent.
    const among = pairs ? players.filter(({ group }) => group === wanted / 2) : players;
    planRobots(among, { storage, random }, { slots, starttime, sides, areMates: game?.field === 'map' });
  }
  return {
    roundId: 0,
    roomId,
    starttime,
    time,
    mode,
    heart,
    gameSettings: { ...gameSettings, ...(spoken.length > 0 && { studentCanControlSpeed: true }) },
    parts,
    templates,
    players,
    questions: questionsFor(slots, random),
    qparams: {},
    ...(teams && { crew: Math.max(...teamSizes(players, teams)) }),
    ...(!hasTeacher && { byChildren: true }),
    ...(template && { pkType: teams ? 2 : 1, pkQuery: { props: settings.props } }),
    turn,
    ...(isCastle && { castle: { opened: now(), map: storage.nextMap(roomId) } }),
  };
}
