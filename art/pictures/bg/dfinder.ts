import { whole } from '../../games/dfinder/pictures';

/** The "find the differences" pictures. Both sides of the game show the same file. */
export default Object.fromEntries([1, 2, 3, 4, 5, 6, 7, 8].map((set) => [`dfinder-${set}`, whole(set)]));
