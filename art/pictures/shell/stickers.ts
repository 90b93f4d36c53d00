import { pages } from '../../../game/pages';
import { plain, sticker } from '../../draw';
import { faces } from '../../games/contest';

const house = (name: string, size: number) => sticker(name, { size, rim: 1.5 });

/** The tiles of the game library follow the page registry: a new page has its picture at once. */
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
  /** Stand before buildings that can't be entered. */
  building: sticker('construction', { size: 150 }),
  locked: sticker('locked', { size: 120 }),
  rabbit: sticker('rabbit', { size: 150 }),
  chick: sticker('hatching-chick', { size: 120 }),
  hedgehog: sticker('hedgehog', { size: 120 }),
  /** How well something goes: it has come up, it blooms, it is ripe. */
  /** As on the contest's own page. */
  ...Object.fromEntries(faces.map((name, i) => [`face-${i}`, plain(name, 100)])),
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
