/*
 * Draws the things of a game about freeing animals: keys and locks in two colours, a cage, a witch
 * dozing in a chair, and the animals. Things that belong together share their geometry: a key and
 * its lock use the same `plate`, and the back, frame and door of the cage have one size, so they
 * can be stacked at the same position. Chair and witch are separate too, which lets her sit
 * between its back and its front.
 */
import { circle, line, path, picture, plain, rect, sticker, stickerBody, svg } from '../../draw';
import { sprite } from '../../figures/sprite';
import { tokens } from '../../tokens';

const { white, gold, goldShade, goldEdge, paper } = tokens.color;

const animals = 'rabbit pig ewe hedgehog chipmunk duck penguin turtle kangaroo zebra elephant camel'.split(' ');

/** Returns a drawing with a white rim, like everything that can be touched. */
const cut = (width: number, height: number, body: string, rim = 8) =>
  svg(width, height, stickerBody(`<g>${body}</g>`, { rim, shadow: false }));

/**
 * The colour of the face comes first, then that of the darker edge below it. `plate` relies on
 * this order.
 */
const metal = {
  red: ['#F4523F', '#A82417'],
  blue: ['#2F8FD8', '#1B5C94'],
} as const;
type Metal = keyof typeof metal;

/** Returns the plate for a number, 190 x 190 pixels from (10, 10). Red plates are round, blue ones square. */
function plate(color: Metal): string {
  const [face, edge] = metal[color];
  // Both shapes have the middle of their paper at (105, 103), so a number can be put at the same
  // point on either. For the square that is 30 + 75 and 28 + 75.
  return color === 'red'
    ? circle(105, 112, 93, edge) + circle(105, 103, 93, face) + circle(105, 103, 77, paper)
    : rect(14, 20, 182, 182, 34, edge) + rect(14, 12, 182, 182, 34, face) + rect(30, 28, 150, 150, 20, paper);
}

/**
 * The plate comes last, because it has to cover the top of the shaft, which starts at y 186 while
 * the plate reaches below 190.
 */
const key = (color: Metal) =>
  cut(
    210,
    330,
    rect(88, 190, 34, 124, 14, goldEdge) +
      rect(88, 186, 34, 122, 14, gold) +
      path('M118 242H152V262H118ZM118 276H164V296H118Z', goldShade) +
      plate(color),
  );

/**
 * From light to dark. The metal parts are drawn with a dark wide line and a light narrower one
 * over it, which looks like a round bar.
 */
const steel = ['#C9D3E8', '#8C99BF', '#5E6B97'] as const;
const shackle = cut(
  130,
  120,
  line('M26 112V62Q26 22 65 22T104 62V112', steel[1], 24) + line('M26 108V60Q26 22 65 22T104 60V108', steel[0], 12),
  7,
);

/**
 * Left open at the bottom, since the frame draws it as a line and adds its own floor. `cageBack`
 * appends `Z` to close it for filling.
 */
const dome = 'M22 316V132Q22 34 140 30Q258 34 258 132V316';
/**
 * The middle bar starts higher, at 32 instead of 46, because the dome is highest there. All of
 * them end at 316, where the dome ends.
 */
const bars = [84, 140, 196].map((x) => `M${x} ${x === 140 ? 32 : 46}V316`).join('');
const cageFrame = svg(
  280,
  350,
  line(dome, steel[2], 20) +
    line(dome, steel[0], 13, 'transform="translate(-1 -1)"') +
    rect(4, 312, 272, 34, 14, steel[2]) +
    rect(4, 306, 272, 32, 14, steel[0]),
);
/** The cage's door. It opens around its left edge. */
const cageDoor = svg(
  280,
  350,
  line(bars, steel[2], 12) +
    line(bars, steel[0], 7, 'transform="translate(-1 0)"') +
    line('M26 118H254', steel[2], 14) +
    line('M26 116H254', steel[0], 8),
);
/**
 * The dark inside, with a lighter floor from y 270. It goes behind the animal, the frame and the
 * door.
 */
const cageBack = svg(280, 350, path(`${dome}Z`, '#0D253D') + path('M22 270H258V316H22Z', '#16375A'));

/** The icon of the witch, without her staff. */
const parts = picture('woman-mage').match(/<path[^>]*>/g)!;
/**
 * Picks paths of the icon by their position, counted from 0: the first eight, then 14 and 15. The
 * others are left out, and the given eyes and mouth are drawn on top. The numbers depend on the
 * order of paths in `woman-mage`, so check them whenever that picture changes.
 */
const face = (eyes: string, mouth: string) =>
  `<g>${parts.slice(0, 8).join('')}${parts[14]}${parts[15]}${eyes}${mouth}</g>`;
/**
 * Closed lids for `asleep` and `glad`, so these two differ in cheeks and mouth alone.
 */
const lids = line('M12.200 15.700Q13.500 17 14.800 15.700M17.200 15.700Q18.500 17 19.800 15.700', '#402A32', 0.75);
const faces = {
  asleep: face(lids, '<ellipse cx="16" cy="19.900" rx=".9" ry="1.050" fill="#990839"/>'),
  glad: face(
    lids + circle(12.6, 18.3, 1, '#FF9E70') + circle(19.4, 18.3, 1, '#FF9E70'),
    line('M14.200 19.400Q16 21.200 17.800 19.400', '#990839', 0.7),
  ),
  yawns: face(
    line('M12.300 15.400L14.700 16.100M19.700 15.400L17.300 16.100', '#402A32', 0.75),
    '<ellipse cx="16" cy="20" rx="1.700" ry="2" fill="#990839"/><ellipse cx="16" cy="21" rx="1" ry=".7" fill="#F4523F"/>',
  ),
};

const chairBack = cut(
  360,
  320,
  path('M40 300V120Q40 30 180 26Q320 30 320 120V300Z', '#8E3B52') +
    path('M58 300V124Q60 48 180 44Q300 48 302 124V300Z', '#B9506A'),
);
/**
 * The arms are 82 wide. At x 18 and 320 they leave 18 free on both sides of the 420 wide picture.
 */
const arm = (x: number) => rect(x, 40, 82, 152, 36, '#8E3B52') + rect(x, 32, 82, 146, 36, '#C9637B');
const chairFront = cut(
  420,
  220,
  rect(60, 100, 300, 96, 20, '#8E3B52') +
    rect(84, 84, 252, 66, 24, '#D67F93') +
    arm(18) +
    arm(320) +
    rect(44, 184, 30, 22, 6, '#5B2637') +
    rect(346, 184, 30, 22, 6, '#5B2637'),
);

/**
 * The lower edge is a row of nine waves, drawn from right to left.
 */
const cloth =
  'M30 30Q190 6 350 30L372 168Q352 186 332 168Q312 186 292 168Q272 186 252 168Q232 186 212 168Q190 186 168 168Q148 186 128 168Q108 186 88 168Q68 186 48 168Q28 186 8 168Z';
/**
 * Eight colours for two rows of four. A ninth patch would land on the fifth, because the rows
 * don't go on after the second.
 */
const patches = ['#FFC533', '#3DBE7B', '#F4873A', '#6DBBF2', '#FFC533', '#3DBE7B', '#F4873A', '#A793EA'];
/**
 * The upper row is shifted by 4 to the right and the lower one by 6 to the left, so the seams
 * don't line up: patch 1 is at (126, 36) and patch 5 at (116, 100).
 */
const blanket = cut(
  380,
  196,
  path(cloth, '#FFE9C9') +
    patches.map((fill, i) => rect(46 + (i % 4) * 76 + (i > 3 ? -6 : 4), i < 4 ? 36 : 100, 58, 52, 14, fill)).join(''),
);

const hook = svg(40, 70, line('M20 6V34Q20 58 6 50', steel[2], 14) + line('M20 4V32Q20 56 6 48', steel[0], 8));

export default {
  ...Object.fromEntries(animals.map((name) => [name, sticker(name, { size: 168 })])),
  'key-red': key('red'),
  'key-blue': key('blue'),
  'lock-red': cut(210, 216, plate('red')),
  'lock-blue': cut(210, 216, plate('blue')),
  shackle,
  hook,
  'cage-back': cageBack,
  'cage-frame': cageFrame,
  'cage-door': cageDoor,
  'witch-asleep': sticker(faces.asleep, { size: 250, rim: 1.1, shadow: false }),
  'witch-glad': sticker(faces.glad, { size: 250, rim: 1.1, shadow: false }),
  'witch-yawns': sticker(faces.yawns, { size: 250, rim: 1.1, shadow: false }),
  'chair-back': chairBack,
  'chair-front': chairFront,
  blanket,
  bubble: svg(
    70,
    70,
    `<circle cx="35" cy="35" r="31" fill="#BFE6F7" fill-opacity=".75" stroke="#fff" stroke-width="5"/>` +
      circle(24, 24, 7, white),
  ),
  hero: sprite('cheer', 290),
  'sign-lock': plain('locked', 72),
  'sign-key': plain('key', 72),
};
