import { whole } from '../../games/dfinder/pictures';

/** The pictures that are compared: both sides show the same file. */
export default Object.fromEntries([1, 2, 3, 4, 5, 6, 7, 8].map((set) => [`dfinder-${set}`, whole(set)]));
