/*
 * Makes a spoken text in five languages for each bonus choice, by looking up its Chinese label in
 * the tables of translations that other parts of the app use.
 */
import { bonus } from '../../lang/bonus';
import { counts } from '../../lang/common';
import { screens } from '../../lang/settings';
import { columns } from '../../lang/shell';
import { bonusChoices } from '../games/bonus';
import type { Spoken } from '../music/notes';

/**
 * One table, keyed by Chinese text. Where two of them hold the same text, the later one in this
 * list wins.
 */
const rows = { ...bonus, ...counts, ...screens, ...columns };

export default Object.fromEntries(
  Object.entries(bonusChoices).map(([name, CN]): [string, Spoken] => {
    // A choice whose Chinese text is in none of the four tables throws here, while the module
    // loads.
    const [EN, KOR, RUS, JA] = rows[CN]!;
    return [`say-${name}`, { say: { CN, EN, KOR, RUS, JA } }];
  }),
);
