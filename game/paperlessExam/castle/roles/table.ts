import type { Ani, Picture } from '../../../../art/addresses';
import { roles } from '../../../../protocol/contest/castle';
import type { RoleData } from './role';

/** The figures of the roles 1 to 8, and what they say of themselves. */
const figures = [
  ['thrower', '一次砸中三只怪兽'],
  ['gunner', '每一炮都很有力'],
  ['fire', '专打跑在最前面的怪兽'],
  ['ice', '让怪兽走得慢吞吞'],
  ['taoist', '一转眼就冲到怪兽面前'],
  ['elder', '答对越多，分身越多'],
  ['elf', '一道闪电击中四只怪兽'],
  ['traveler', '把怪兽赶回去'],
] as const;

const own = (figure: string, key: string) => ({ key, url: `castle/${figure}-${key}` as Ani });

export const roleTable: readonly RoleData[] = roles.map(({ roleId, ...info }, i) => {
  const [figure, intro] = figures[i]!;
  return {
    ...info,
    id: roleId,
    avatar: `castle/${figure}-idle` as Picture,
    intro,
    nameLabelOffsetX: 0,
    nameLabelOffsetY: 0,
    elf: ['normal', 'success', 'error'].map((key) => own(figure, key)),
    ani: [own(figure, 'hit-1')],
  };
});
