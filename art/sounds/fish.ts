// Words for the fish that the sprite wants to catch.
import { fishWords } from '../../lang/fish';
import { settings } from '../../lang/pupil';
import { fishColors, fishShapes } from '../games/fish';
import type { Spoken } from '../music/notes';

/**
 * When both tables have the same key, the row from `fishWords` wins.
 */
const rows = { ...settings, ...fishWords };
const words = (kind: string, all: Record<string, { word: string; kana: string }>) =>
  Object.entries(all).map(([id, { word: CN, kana: JA }]): [string, Spoken] => {
    // The Chinese word is the key, and the row's order matters. A word without a row throws here,
    // while the module loads.
    const [EN, KOR, RUS] = rows[CN]!;
    return [`${kind}_${id}`, { say: { CN, EN, KOR, RUS, JA } }];
  });

/**
 * The prefixes keep equal ids of colors and shapes apart.
 */
export default Object.fromEntries([...words('color', fishColors), ...words('graphics', fishShapes)]);
