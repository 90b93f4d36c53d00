// Goods for the markets, by their names in the icon set. The goods in this file are sold on several markets.
import { sticker } from '../../draw';

export const goods = (names: string): Record<string, string> =>
  Object.fromEntries(names.split(' ').map((name) => [name, sticker(name, { size: 150 })]));

export default goods(
  'broccoli carrot cucumber ear-of-corn eggplant potato tomato ' +
    'grapes pear pineapple red-apple strawberry tangerine watermelon ' +
    'cookie doughnut popcorn shortcake',
);
