import { jigsaws, thumbnail } from '../../jigsaws';

export default Object.fromEntries(jigsaws.map((picture) => [`small-${picture}`, thumbnail(picture)]));
