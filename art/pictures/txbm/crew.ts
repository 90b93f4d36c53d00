import { stickerBody, svg } from '../../draw';

const heads = 'pig rabbit cat dog mouse monkey cow tiger horse'.split(' ').flatMap((name) => [`${name}-face`, name]);
const others = 'fox panda koala bear penguin lion duck hatching-chick'.split(' ');

/** The rowers, as stickers without free space around them. */
export default Object.fromEntries(
  [...heads, ...others].map((name) => [name, svg(178, 178, stickerBody(name, { rim: 1.7 }), '-.9 -.7 33.8 33.8')]),
);
