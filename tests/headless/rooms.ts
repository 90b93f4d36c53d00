import { classKinds, type ClassKind } from '../../protocol/contest/kinds';
import { gameOf, rooms } from '../../server/contest/settings';

/** Names of the rooms, by the game that they play. */
export type RoomName = Exclude<ReturnType<typeof gameOf>, ''> | 'race';

export const classGames = Object.keys(classKinds) as ClassKind[];

export const roomOf = (name: RoomName) => rooms.find(({ settings }) => (gameOf(settings) || 'race') === name)!;
