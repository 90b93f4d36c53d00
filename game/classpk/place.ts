import { rankWidth } from '../play/contest/rank';
import { $_RANK } from '../play/contest/records';
import { sideEdge } from '../ui';

/** Returns whether this is a teacher's page. It is shown on the classroom's wall, and nothing is answered there. */
export const isWall = (): boolean => $_RANK.viewPoint === 'teacher';

/** Returns the place of the ranking on a teacher's page. */
export const rankPlace = () => ({ x: sideEdge(), width: rankWidth() });

/** Returns how many px the ranking takes at the left edge of the screen. */
export const rankRoom = (): number => rankPlace().x + rankPlace().width + 24;
