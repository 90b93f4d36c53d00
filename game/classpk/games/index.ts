import type { RoundPlan } from '../../../protocol/contest/events';
import { isClassKind, type ClassKind } from '../../../protocol/contest/kinds';
import type { ClassGame } from '../game';
import { Lesson } from '../lesson';
import { isWall } from '../place';
import { LessonWall } from '../teacher';
import { FindFriendView } from './friends';
import { BigStomachKing } from './king';
import { Link } from './link';
import { Ski } from './ski';
import { TeamWatch } from './team-watch';
import { PK } from './pk';
import { Tower } from './tower';
import { Virus } from './virus';

/** Games of the class page, by the kind of their questions. All other kinds are asked on the blackboard. */
const games: Readonly<Record<ClassKind, new (plan: RoundPlan) => ClassGame>> = {
  pK: PK,
  tower: Tower,
  bigStomachKing: BigStomachKing,
  virus: Virus,
  ski: Ski,
  link: Link,
  teamWatch: TeamWatch,
  findFriendView: FindFriendView,
};

export function makeGame(plan: RoundPlan): ClassGame {
  const kind = plan.templates[plan.parts[0]?.temIndex ?? 0]?.group ?? '';
  return new (isClassKind(kind) ? games[kind] : isWall() ? LessonWall : Lesson)(plan);
}
