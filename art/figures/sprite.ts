// The little sprite, a drop of light with a leaf as its hat. It is the hero of several games. Only used by the art
// build.
import { circle, group, line, path, svg } from '../draw';
import { tokens } from '../tokens';

const { ink } = tokens.color;

/**
 * Coordinates are those of the 260 x 290 box in `spriteBody`, which also fills in the optional
 * fields: open eyes, a smile and no lean.
 */
interface Pose {
  /** Arms from the shoulders to the hands. */
  arms: readonly [left: string, right: string];
  /**
   * Centres of the hands. They are drawn apart from the arms, so they must be changed together
   * with the ends of the arm paths.
   */
  hands: readonly [readonly [number, number], readonly [number, number]];
  /**
   * Must start with a move command, as the arms do, because `spriteBody` joins them all into one
   * path.
   */
  legs: string;
  eyes?: 'open' | 'glad' | 'up' | 'down';
  mouth?: 'smile' | 'open' | 'wonder';
  /**
   * Degrees around (130, 200). Positive values tilt the sprite to the right, negative ones to the
   * left.
   */
  lean?: number;
}

const legs = 'M108 244V272H96M152 244V272H164';

export const spritePoses = {
  stand: {
    arms: ['M62 176Q36 190 34 214', 'M198 176Q224 190 226 214'],
    hands: [
      [34, 216],
      [226, 216],
    ],
    legs,
  },
  walk: {
    arms: ['M62 176Q30 172 22 194', 'M198 176Q224 196 216 222'],
    hands: [
      [22, 196],
      [216, 224],
    ],
    legs: 'M108 244Q96 262 78 262L70 254M152 244Q160 266 178 272H190',
    lean: 5,
  },
  step: {
    arms: ['M62 176Q44 200 52 224', 'M198 176Q230 172 238 194'],
    hands: [
      [52, 226],
      [238, 196],
    ],
    legs: 'M112 244V272H124M152 244Q158 262 176 260L184 252',
    lean: 5,
  },
  /** Both hands are above the head, holding something there. */
  carry: {
    arms: ['M62 170Q26 130 48 62', 'M198 170Q234 130 212 62'],
    hands: [
      [49, 58],
      [211, 58],
    ],
    legs,
    eyes: 'up',
  },
  throw: {
    arms: ['M62 176Q30 196 30 222', 'M198 170Q236 150 244 102'],
    hands: [
      [30, 224],
      [245, 98],
    ],
    legs: 'M108 244Q100 262 84 268L74 264M152 244V272H166',
    mouth: 'open',
    lean: 8,
  },
  /** One hand touches the leaf. */
  puzzled: {
    arms: ['M62 176Q34 190 38 214', 'M198 172Q238 140 204 92'],
    hands: [
      [38, 216],
      [202, 88],
    ],
    legs,
    eyes: 'up',
    mouth: 'wonder',
    lean: -6,
  },
  cheer: {
    arms: ['M62 172Q26 148 20 104', 'M198 172Q234 148 240 104'],
    hands: [
      [20, 100],
      [240, 100],
    ],
    legs: 'M108 244Q98 258 84 254M152 244Q162 258 176 254',
    eyes: 'glad',
    mouth: 'open',
  },
  /** Holds a rod or a string in the right hand. */
  hold: {
    arms: ['M62 176Q36 190 34 214', 'M198 176Q230 176 244 150'],
    hands: [
      [34, 216],
      [245, 146],
    ],
    legs,
  },
} satisfies Record<string, Pose>;
/**
 * `satisfies` checks each pose but keeps the literal keys, so this is a union of the pose names
 * and not just `string`.
 */
export type SpritePose = keyof typeof spritePoses;

/**
 * Symmetrical about x = 130, from 52 to 208. The stretching and flipping below rely on this
 * middle.
 */
const drop = 'M130 58C146 98 208 118 208 182A78 74 0 0 1 52 182C52 118 114 98 130 58Z';
const shade = 'M52 186A78 74 0 0 0 208 186Q198 224 130 224T52 186Z';
/**
 * `spriteBody` repeats the left half of this path in a lighter green, so both must be changed
 * together.
 */
const leaf = 'M128 62Q84 52 58 96Q52 108 58 118Q104 124 134 92Q158 124 204 116Q210 104 200 92Q172 54 128 62Z';
const stem = 'M130 64Q128 42 144 30';

/**
 * The keys must match `eyes` in `Pose`. For `up` and `down`, the eyes move by 4 and the highlight
 * moves further in the same direction, which turns the gaze.
 */
const eyes = {
  open: [104, 156]
    .map((x) => `<ellipse cx="${x}" cy="168" rx="9.5" ry="12.5" fill="${ink}"/>${circle(x + 3, 163, 4, '#fff')}`)
    .join(''),
  up: [104, 156]
    .map((x) => `<ellipse cx="${x}" cy="164" rx="9.5" ry="12.5" fill="${ink}"/>${circle(x + 2, 157, 4.5, '#fff')}`)
    .join(''),
  down: [104, 156]
    .map((x) => `<ellipse cx="${x}" cy="172" rx="9.5" ry="11" fill="${ink}"/>${circle(x + 1, 178, 4, '#fff')}`)
    .join(''),
  glad: line('M92 172Q104 156 116 172M144 172Q156 156 168 172', ink, 8),
};
const mouths = {
  smile: line('M116 192Q130 206 144 192', ink, 7),
  open:
    path('M112 190H148Q146 214 130 214T112 190Z', ink) +
    path('M120 206Q130 198 140 206Q136 213 130 213T120 206Z', '#F4523F'),
  wonder: `<ellipse cx="132" cy="198" rx="7" ry="8" fill="${ink}"/>`,
};

/**
 * Returns the sprite's drawing in a box of 260 x 290 pixels, for use in another picture. `belly` makes it wider after
 * it has eaten: 1 to 1.4.
 */
export function spriteBody(pose: SpritePose, belly = 1): string {
  // The type `Pose` allows reading fields that some poses leave out. `stand`, for example, gets
  // all three defaults.
  const { arms, hands, legs: feet, eyes: look = 'open', mouth = 'smile', lean = 0 }: Pose = spritePoses[pose];
  const limbs = [...arms, feet].join('');
  // Stretches sideways around x = 130. With a belly of 1.4, the shift is -52: the middle stays at
  // 130, while the left edge goes from 52 to 20.8. Arms, legs and hands are stretched too, so that
  // they stay attached to the body. Face, leaf and stem are left out and keep their shape.
  const wide = (body: string) =>
    belly === 1 ? body : `<g transform="translate(${130 - 130 * belly} 0) scale(${belly} 1)">${body}</g>`;
  // Draws the silhouette for shadow and rim. A stroke of 24 adds 12 around body, leaf and hands.
  // The limbs and stem are open lines, so they get no fill, and a wider stroke instead: 32 under a
  // line of 9.
  const flat = (fill: string, thick: number) =>
    `<g fill="${fill}" stroke="${fill}" stroke-width="${thick}" stroke-linejoin="round" stroke-linecap="round">` +
    wide(
      `<path d="${limbs}" fill="none" stroke-width="${thick + 8}"/><path d="${drop}"/>` +
        hands.map(([x, y]) => `<circle cx="${x}" cy="${y}" r="10"/>`).join(''),
    ) +
    `<path d="${leaf}"/><path d="${stem}" fill="none" stroke-width="${thick + 8}"/></g>`;
  // Later shapes cover earlier ones: the body hides the shoulder ends of the arms, and the leaf
  // hides the foot of the stem.
  const drawn =
    `<g transform="translate(0 7)" opacity=".2">${flat(ink, 24)}</g>${flat('#fff', 24)}` +
    wide(
      line(limbs, ink, 9) +
        hands.map(([x, y]) => circle(x, y, 11, '#FFE28A')).join('') +
        path(drop, '#FFF3BF') +
        path(shade, '#FFDF80'),
    ) +
    `<ellipse cx="84" cy="192" rx="12" ry="8" fill="#FF9E70" opacity=".8"/><ellipse cx="176" cy="192" rx="12" ry="8" fill="#FF9E70" opacity=".8"/>` +
    eyes[look] +
    mouths[mouth] +
    line(stem, '#3C7A2E', 9) +
    path(leaf, '#58B046') +
    path('M128 62Q84 52 58 96Q52 108 58 118Q104 124 134 92Z', '#74C95D') +
    line('M126 70Q96 84 74 108M138 72Q168 84 190 106', '#3F8F32', 5);
  // The shadow and the rim turn along with the sprite, since they are part of `drawn`.
  return lean ? `<g transform="rotate(${lean} 130 200)">${drawn}</g>` : drawn;
}

/** Returns the sprite as a sticker. `size` is its height in pixels. */
export function sprite(pose: SpritePose, size = 230, { flip = false, belly = 1 } = {}): string {
  // The picture widens with the belly, from 300 to 420 at 1.4, so that stretched arms still fit.
  const [width, height] = [300 * belly, 316];
  const body = spriteBody(pose, belly);
  // At size 230 and belly 1, the width is 218. The view starts at 130 - width / 2, which keeps the
  // sprite centred for each belly. Flipping maps x to 260 - x, so the middle stays at 130 and the
  // same view fits.
  return svg(
    Math.round((size / height) * width),
    size,
    flip ? `<g transform="translate(260 0) scale(-1 1)">${body}</g>` : group(body),
    `${130 - width / 2} 6 ${width} ${height - 20}`,
  );
}
