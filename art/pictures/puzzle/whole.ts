import { jigsaws, whole } from '../../figures/jigsaws';

/** Each picture has its own file, because they are large. */
export default Object.fromEntries(jigsaws.map((picture) => [`whole-${picture}`, whole(picture)]));
