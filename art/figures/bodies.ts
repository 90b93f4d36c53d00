// Bodies for animals of the icon set that have only a head, so that they can stand, hold and wear things.
import { group, path, picture, stickerBody, svg } from '../draw';
import { bare, face, inMoods } from './faces';

const body =
  'M11 24Q5 29 4.6 34Q1 35 1.4 39Q2.4 42 5 41Q5 46 7.4 48.6Q5.6 51.4 9.6 51.6H14.4Q16 51.4 16 50Q16 51.4 17.6 51.6H22.4' +
  'Q26.4 51.4 24.6 48.6Q27 46 27 41Q29.6 42 30.6 39Q31 35 27.4 34Q27 29 21 24Z';
const belly = 'M16 31Q22 32 22 39Q21.6 45.6 16 45.8Q10.4 45.6 10 39Q10 32 16 31Z';

const furs = {
  bear: '#8C5F4A',
  'cat-face': '#FFB02E',
  fox: '#F4873A',
  frog: '#00D26A',
  hamster: '#F3AD61',
  koala: '#8E8E96',
  lion: '#F9A13B',
  'mouse-face': '#B4ACBC',
  panda: '#433B6B',
  'pig-face': '#FF8687',
  'polar-bear': '#EDEDF2',
  'rabbit-face': '#CDC4D6',
} as const;

export interface Friend {
  /** Width of the head in stage pixels. The picture is a fifth wider and 1.8 times as high. */
  size?: number;
  /** Clothes, drawn over the body and below the head. The head is 32 units wide. */
  wears?: string;
  rim?: number;
  /** Drawn over the animal without a rim. */
  over?: string;
  /** Another drawing of the head, and the colour of the fur. */
  face?: string;
  fur?: string;
}

/** Returns a whole animal without a rim, 32 units wide and 52 high. */
export const bodyOf = (head: keyof typeof furs, { wears = '', face = head, fur = furs[head] }: Friend = {}): string =>
  `${path(body, fur)}${path(belly, '#fff', 'opacity=".7"')}${wears}${group(picture(face))}`;

/** Returns a whole standing animal as a sticker. */
export function friend(head: keyof typeof furs, look: Friend = {}): string {
  const { size = 120, rim = 1.9, over } = look;
  const drawing = `<g>${bodyOf(head, look)}</g>`;
  const [wide, high] = [38.4, 58.4];
  return svg(
    Math.round((size / 32) * wide),
    Math.round((size / 32) * high),
    stickerBody(drawing, { rim, over }),
    `-3.2 -3.2 ${wide} ${high}`,
  );
}

/** Returns the animal in all moods, for stories. */
export const feelingFriend = (name: string, head: keyof typeof furs, look: Friend = {}): Record<string, string> =>
  inMoods(name, (mood) =>
    friend(head, { ...look, face: `<g>${bare(picture(head), head)}</g>`, over: face(head, mood) }),
  );
