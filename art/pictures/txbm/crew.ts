import { sticker } from '../../draw';

const heads = 'pig rabbit cat dog mouse monkey cow tiger horse'.split(' ').flatMap((name) => [`${name}-face`, name]);
const others = 'fox panda koala bear penguin lion duck hatching-chick'.split(' ');

/** Who rows. */
export default Object.fromEntries([...heads, ...others].map((name) => [name, sticker(name, { size: 146 })]));
