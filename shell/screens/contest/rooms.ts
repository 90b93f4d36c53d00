import type { ClassKind } from '../../../protocol/contest/kinds';
import type { PkRoom } from '../../../protocol/contest/events';
import { liveGameOf, type GameType } from '../../../protocol/contest/games';
import { plVersion } from '../../../game/pages/contests';
import type { ShellPicture } from '../../../art/generated/addresses';
import { versionLess } from '../../core/lib';

export interface SimplePkRoom extends PkRoom {
  /** 1 if everybody plays alone, otherwise the number of teams plus 1. */
  grouopCount: number;
  /** The oldest version of the page that the room accepts. Empty: any version. */
  v: string;
}

/** A room, as the castle shows it. */
export interface Gate {
  roomId: number;
  name: string;
  typeName?: string;
  online: number;
  picture: ShellPicture;
  banners: ShellPicture;
  /** Whether the room needs a newer version of the page. */
  isOld?: boolean;
}

const banners = [undefined, 'shell/banners-1', 'shell/banners-2', 'shell/banners-3', 'shell/banners-4'] as const;
const pictures = {
  level: 'shell/room-level',
  products: 'shell/room-products',
  again: 'shell/room-again',
  boat: 'shell/room-boat',
  relay: 'shell/room-relay',
  castle: 'shell/room-castle',
  light: 'shell/room-light',
  lightTeams: 'shell/room-lightTeams',
  tower: 'shell/room-tower',
  virus: 'shell/room-virus',
  teamWatch: 'shell/room-teamWatch',
  pK: 'shell/room-pK',
  bigStomachKing: 'shell/room-bigStomachKing',
  ski: 'shell/room-ski',
  findFriendView: 'shell/room-findFriendView',
  link: 'shell/room-link',
} as const satisfies Record<GameType | ClassKind | 'level' | 'products' | 'light' | 'lightTeams', ShellPicture>;

export const pictureOf = (game: string): ShellPicture => pictures[game as 'level'] ?? 'shell/room-sprint';

export function gateOf({ roomId, name, gameType, online, grouopCount, v }: SimplePkRoom): Gate {
  const isKnown = typeof grouopCount === 'number';
  // Games that all pupils play together have no teams, and so no banners.
  const teams = isKnown && liveGameOf(gameType)?.teams !== 0 ? grouopCount - 1 : 0;
  return {
    roomId,
    name,
    online,
    typeName: isKnown ? (grouopCount <= 2 ? '个人PK' : '分组PK') : undefined,
    picture: pictureOf(gameType),
    banners: banners[Math.min(teams, 4)] ?? 'shell/banners-1',
    isOld: Boolean(v) && versionLess(plVersion, v),
  };
}
