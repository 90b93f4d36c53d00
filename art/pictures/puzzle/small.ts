/*
 * Exports a thumbnail for each jigsaw, named `small-` plus its name.
 */
import { jigsaws, thumbnail } from '../../figures/jigsaws';

export default Object.fromEntries(jigsaws.map((picture) => [`small-${picture}`, thumbnail(picture)]));
