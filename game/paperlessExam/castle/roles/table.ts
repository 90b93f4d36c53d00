/*
 * Joins the protocol's role records with local pictures, sounds and classes. The two lists are
 * matched by position, so `kinds` must keep the order of `roles`, and role ids must count up from
 * 1 in that order. The table is built once, when the module loads, and figures of the same role
 * share its entry.
 */
import type { Ani, Picture, Sound } from '../../../../art/addresses';
import { roles } from '../../../../protocol/contest/castle';
import type { CastleField } from '../field';
import { Role_FireMage } from './fire-mage';
import type { CastleRole, RoleData } from './role';
import { Role_Taoist, Role_Taoist2, Role_Taoist3 } from './taoist';
import { Role_Thrower } from './thrower';
import { Role_Traveler } from './traveler';

interface Kind {
  figure: string;
  intro: string;
  hit: Ani;
  hitSound: Sound;
  /**
   * Two kinds may share a class; `Role_Thrower` tells its two apart by `roleData.id`.
   */
  make: new (field: CastleField, data: RoleData) => CastleRole;
}

/** The roles, from 1 to 8. */
const kinds: readonly Kind[] = [
  {
    figure: 'thrower',
    intro: '一次砸中三只怪兽',
    hit: 'castle/hit-stone',
    hitSound: 'castle/stone',
    make: Role_Thrower,
  },
  { figure: 'gunner', intro: '每一炮都很有力', hit: 'castle/hit-shot', hitSound: 'castle/crash', make: Role_Thrower },
  {
    figure: 'fire',
    intro: '专打跑在最前面的怪兽',
    hit: 'castle/hit-fire',
    hitSound: 'castle/fire',
    make: Role_FireMage,
  },
  { figure: 'ice', intro: '让怪兽走得慢吞吞', hit: 'castle/hit-ice', hitSound: 'castle/ice', make: Role_FireMage },
  {
    figure: 'taoist',
    intro: '一转眼就冲到怪兽面前',
    hit: 'castle/hit-blade',
    hitSound: 'castle/blade',
    make: Role_Taoist,
  },
  {
    figure: 'elder',
    intro: '答对越多，分身越多',
    hit: 'castle/hit-blade',
    hitSound: 'castle/whisk',
    make: Role_Taoist2,
  },
  {
    figure: 'elf',
    intro: '一道闪电击中四只怪兽',
    hit: 'castle/hit-bolt',
    hitSound: 'castle/thunder',
    make: Role_Taoist3,
  },
  { figure: 'traveler', intro: '把怪兽赶回去', hit: 'castle/hit-blade', hitSound: 'castle/staff', make: Role_Traveler },
];

/**
 * `own('ice', 'hit-1')` gives the url 'castle/ice-hit-1'. Because of the cast, the compiler
 * doesn't check that this address exists.
 */
const own = (figure: string, key: string) => ({ key, url: `castle/${figure}-${key}` as Ani });

export const roleTable: readonly RoleData[] = roles.map(({ roleId, ...info }, i) => {
  const { figure, intro, hit, hitSound } = kinds[i]!;
  return {
    ...info,
    id: roleId,
    avatar: `castle/${figure}-idle` as Picture,
    intro,
    nameLabelOffsetX: 0,
    nameLabelOffsetY: 0,
    elf: ['normal', 'success', 'error'].map((key) => own(figure, key)),
    ani: [own(figure, 'hit-1')],
    hit,
    hitSound,
  };
});

/**
 * Id 3 picks index 2 in both lists, which is the 'fire' kind and so `Role_FireMage`. An id without
 * a kind throws here.
 */
export const createRole = (field: CastleField, roleId: number): CastleRole =>
  new kinds[roleId - 1]!.make(field, roleTable[roleId - 1]!);
