import { classKinds, type ClassKind } from '../../protocol/contest/kinds';
import { gameOf, rooms } from '../../server/contest/settings';

/** A room by what it plays. */
export type RoomName = Exclude<ReturnType<typeof gameOf>, ''> | 'race';

export const classGames = Object.keys(classKinds) as ClassKind[];

export const roomOf = (name: RoomName) => rooms.find(({ settings }) => (gameOf(settings) || 'race') === name)!;
