import { rect, sticker, svg } from '../../draw';
import { tokens } from '../../tokens';

const { color } = tokens;

/** Things on the cards. Similar ones are at the end of the list, so that small rounds don't use them. */
const things = [
  'sunflower',
  'strawberry',
  'banana',
  'grapes',
  'watermelon',
  'tulip',
  'four-leaf-clover',
  'pineapple',
  'mushroom',
  'cherries',
  'lemon',
  'maple-leaf',
  'pear',
  'red-apple',
  'cherry-blossom',
  'kiwi-fruit',
  'tangerine',
  'tomato',
  'mango',
  'peach',
  'hibiscus',
  'rose',
];

const SIDE = 200;
const card = (face: string, border: string, edge: string) =>
  svg(
    SIDE,
    SIDE,
    rect(0, 8, SIDE, SIDE - 8, 36, edge) +
      rect(0, 0, SIDE, SIDE - 10, 36, border) +
      rect(9, 9, SIDE - 18, SIDE - 28, 28, face),
  );

export default {
  ...Object.fromEntries(things.map((name, i) => [`${i + 1}`, sticker(name, { size: 136, rim: 1.6, shadow: false })])),
  card: card('#FFFDF8', '#FFFFFF', '#7B6396'),
  'card-chosen': card('#FFF1C4', color.gold, color.goldEdge),
  bee: sticker('honeybee', { size: 110 }),
};
