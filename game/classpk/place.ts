import { rankWidth } from '../play/contest/rank';
import { $_RANK } from '../play/contest/records';
import { sideEdge } from '../ui';

/** A teacher's page: it hangs on the classroom's wall, and nothing is answered there. */
export const isWall = (): boolean => $_RANK.viewPoint === 'teacher';

/** The ranking on a teacher's page. */
export const rankPlace = () => ({ x: sideEdge(), width: rankWidth() });

/** What it takes of the screen's left side. */
export const rankRoom = (): number => rankPlace().x + rankPlace().width + 24;
