import { pages } from '../../../game/pages';
import { plain, sticker } from '../../draw';
import { faces } from '../../games/contest';

const house = (name: string, size: number) => sticker(name, { size, rim: 1.5 });

/**
 * Pictures for the tiles of the game library. They come from the page registry, so a new page has its picture
 * automatically.
 */
const icons = pages.flatMap((page) => [page, ...(page.tiles ?? [])]).map(({ icon }) => icon);
const tiles = Object.fromEntries(icons.map((icon) => [`tile-${icon}`, sticker(icon, { size: 190, rim: 1.8 })]));

export default {
  ...tiles,
  homework: house('school', 340),
  practice: house('stadium', 290),
  levelTest: house('snow-capped-mountain', 300),
  games: house('ferris-wheel', 350),
  contest: house('castle', 320),
  house: house('house-with-garden', 310),
  /** Signs in front of buildings that aren't open yet. */
  building: sticker('construction', { size: 150 }),
  locked: sticker('locked', { size: 120 }),
  rabbit: sticker('rabbit', { size: 150 }),
  chick: sticker('hatching-chick', { size: 120 }),
  hedgehog: sticker('hedgehog', { size: 120 }),
  /** The same heads as on the contest pages. */
  ...Object.fromEntries(faces.map((name, i) => [`face-${i}`, plain(name, 100)])),
  // The plants seedling, tulip and sunflower show how well something is going.
  seedling: plain('seedling', 100),
  tulip: plain('tulip', 100),
  sunflower: plain('sunflower', 100),
  alarm: plain('alarm-clock', 160),
  plant: plain('potted-plant', 140),
  books: plain('books', 140),
  teddy: plain('teddy-bear', 150),
  robot: plain('robot', 140),
  album: plain('notebook', 140),
  girl: sticker('girl', { size: 112, rim: 1.8 }),
  boy: sticker('boy', { size: 112, rim: 1.8 }),
};
