import { gameId, pages } from '../../../game/pages';
import { circle, group, path, rect, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const { woodEdge, woodLight } = tokens.color;
const faces = [
  ['#8FCBF5', '#5FA9DE'],
  ['#8ADBC0', '#4FB394'],
  ['#B9A6F2', '#8B74CF'],
  ['#FFD563', '#D9A21C'],
  ['#FFAE8E', '#E07F5A'],
  ['#A8D86E', '#78AE3E'],
  ['#FFB3CB', '#DB809E'],
] as const;
const [width, height, top] = [334, 366, 34];

const peg = (x: number) =>
  rect(x, 4, 20, 54, 7, woodEdge) + rect(x, 2, 20, 50, 7, woodLight) + path(`M${x + 2} 20h16v4h-16z`, woodEdge);

/** A poster on the rope with the game's main character. The name of the game is written on the white strip. */
function poster(icon: string, [face, edge]: (typeof faces)[number]): string {
  return svg(
    width,
    height + top,
    rect(0, top, width, height, 40, edge) +
      rect(0, top, width, height - 14, 40, face) +
      circle(width / 2, top + 150, 122, '#fff').replace('/>', ' opacity=".38"/>') +
      group(stickerBody(icon, { rim: 1.7 }), width / 2 - 98, top + 48, 196 / 32) +
      rect(18, top + height - 92, width - 36, 70, 24, '#fff') +
      peg(58) +
      peg(width - 78),
  );
}

const games = pages.filter(({ launchers }) => launchers);

export default {
  ...Object.fromEntries(games.map((page, i) => [gameId(page), poster(page.icon, faces[i % faces.length]!)])),
  /** A plus sign for the launcher of the ability games, for children who can't read yet. */
  plus: svg(120, 120, rect(46, 10, 28, 100, 12, '#fff') + rect(10, 46, 100, 28, 12, '#fff')),
};
