import { sticker } from '../../draw';

/** The sellers of the five stalls. */
const keepers = ['rabbit-face', 'cow-face', 'cat-face', 'monkey-face', 'bear'];

export default {
  ...Object.fromEntries(keepers.map((name) => [name, sticker(name, { size: 250 })])),
  bell: sticker('bellhop-bell', { size: 100 }),
};
