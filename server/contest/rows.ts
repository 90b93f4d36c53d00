import { teamNames, type StudentRankRow } from '../../protocol/contest/events';
import type { Member, Members } from './members';
import { start, type Player, type Round } from './round';

interface Present {
  /** The current round, or the last one, whose results stay until the next begins. */
  round?: Round;
  isRunning: boolean;
  /** See `LiveGameRow.late`. */
  isDealt: boolean;
}

const teamOf = (group: number, isDealt: boolean) => ({
  group,
  groupName: isDealt && group ? `第${group}队` : (teamNames[group - 1] ?? ''),
});

/** Returns ranking rows for a round's players, whether or not they are in the room. */
export const playedBy = (players: readonly Player[], isDealt: boolean): StudentRankRow[] =>
  players.map(
    ({ slots: _slots, times: _times, action: _action, isSeated: _seated, seatedAt: _at, group, ...player }) => ({
      ...player,
      ...teamOf(group, isDealt),
      ready: true,
      linkAndReady: true,
      total: 0,
    }),
  );

/** Returns the ranking for phones: everybody in the room, and the robots. */
export function rowsOf(members: Members, { round, isRunning, isDealt }: Present): StudentRankRow[] {
  const players = round?.players;
  const placed = new Set(round?.placed);
  // While a round is running, pupils without a seat are only listed if they are watching.
  const isPlaced = ({ id, presence }: Member) => !isRunning || presence === 'here' || placed.has(players!.get(id)!);
  const children = members.children.filter(isPlaced).map((member): StudentRankRow => {
    const player = players?.get(member.id);
    const { right, wrong, score, usetime, lastU, lastAnswerAt, lastModifyTime } = player ?? start;
    return {
      id: member.id,
      name: member.name,
      avatar: member.avatar,
      // Players who come after the start of such a round only watch, so they have no team.
      ...teamOf(isDealt ? (player?.group ?? 0) : (isRunning && player?.group) || member.group, isDealt),
      batonIndex: player?.batonIndex ?? '',
      right,
      wrong,
      score,
      usetime,
      lastU,
      lastAnswerAt,
      lastModifyTime,
      ready: members.isReady(member.id),
      linkAndReady: member.tapped,
      total: member.total,
    };
  });
  const robots = [...placed].filter(({ robot }) => robot);
  return [...children, ...playedBy(robots, isDealt)];
}
