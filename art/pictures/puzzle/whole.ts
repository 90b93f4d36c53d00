import { jigsaws, whole } from '../../figures/jigsaws';

/** As large as they are, each is a file of its own. */
export default Object.fromEntries(jigsaws.map((picture) => [`whole-${picture}`, whole(picture)]));
