import { teamNames, type StudentRankRow } from '../../protocol/contest/events';
import type { Member, Members } from './members';
import { start, type Player, type Round } from './round';

interface Present {
  /** The one that runs, or the last one: its figures stay until the next begins. */
  round?: Round;
  isRunning: boolean;
  /** See `LiveGameRow.late`. */
  isDealt: boolean;
}

const teamOf = (group: number, isDealt: boolean) => ({
  group,
  groupName: isDealt && group ? `第${group}队` : (teamNames[group - 1] ?? ''),
});

/** Players as their round knows them, whether or not they are in the room. */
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

/** The ranking as phones hear it: everybody in the room, and the robots. */
export function rowsOf(members: Members, { round, isRunning, isDealt }: Present): StudentRankRow[] {
  const players = round?.players;
  const placed = new Set(round?.placed);
  // Without a seat in the round that runs, only pupils who look on are listed.
  const isPlaced = ({ id, presence }: Member) => !isRunning || presence === 'here' || placed.has(players!.get(id)!);
  const children = members.children.filter(isPlaced).map((member): StudentRankRow => {
    const player = players?.get(member.id);
    const { right, wrong, score, usetime, lastU, lastAnswerAt, lastModifyTime } = player ?? start;
    return {
      id: member.id,
      name: member.name,
      avatar: member.avatar,
      // Who came after the start of such a round watches, and isn't placed.
      ...teamOf(isDealt ? (player?.group ?? 0) : (isRunning && player?.group) || member.group, isDealt),
      batonIndex: player?.batonIndex ?? '',
      ...{ right, wrong, score, usetime, lastU, lastAnswerAt, lastModifyTime },
      ready: members.isReady(member.id),
      linkAndReady: member.tapped,
      total: member.total,
    };
  });
  const robots = [...placed].filter(({ robot }) => robot);
  return [...children, ...playedBy(robots, isDealt)];
}
