import { line, path, rect } from '../../draw';
import { landscape, rays, scene } from '../../draw/landscape';
import { teamBands } from '../../games/contest';
import { tokens } from '../../tokens';

const { color } = tokens;
const [left, width] = [-240, 2400];
const { top: TOP, beam: BEAM, low: LOW, foot: FOOT } = teamBands;

/** A wooden beam across the whole room. */
const rail = (y: number, height: number) =>
  rect(left, y, width, height, 0, color.woodEdge) +
  rect(left, y, width, height - 12, 0, color.wood) +
  rect(left, y, width, 9, 0, color.woodLight);

/**
 * The waiting room looks like a large abacus, with the players on its beams. The mascot stands on the floor in front.
 */
function room(decks: string, top = 136, foot = 840): string {
  let wall = rect(left, 0, width, 1080, 0, '#FBEBD0');
  for (let x = left; x <= left + width; x += 240) wall += rect(x - 3, 0, 6, top + 22, 0, '#F3DFBB');
  let floor = rect(left, foot + 8, width, 232, 0, '#E8C594');
  for (const [y, from] of [
    [foot + 110, 180],
    [foot + 212, 460],
  ] as const) {
    floor += rect(left, y - 3, width, 6, 0, '#D9B07A');
    for (let x = from - 640; x < left + width; x += 640) floor += rect(x - 3, y - 90, 6, 90, 0, '#D9B07A');
  }
  return scene(wall + floor + decks + rail(top, 40) + rail(foot, 40));
}

/** Running lanes from the lower edge of the screen to the horizon. */
function track(): string {
  const [far, near] = [620, 1080];
  const at = (lane: number, y: number) => 960 + lane * (50 + (y - far) * 0.62);
  const edge = (lane: number) => `${at(lane, far)} ${far}L${at(lane, near)} ${near}`;
  const lanes = Array.from({ length: 7 }, (_, i) => line(`M${edge(i - 3)}`, '#FFF4EC', i % 6 ? 7 : 12)).join('');
  return path(`M${edge(-3)}L${at(3, near)} ${near}L${at(3, far)} ${far}z`, '#F0916B') + lanes;
}

/** The board above the start, between two posts. It shows the name of the game. */
function gate(): string {
  const posts = [350, 1540]
    .map((x) => rect(x, 90, 30, 870, 12, color.woodEdge) + rect(x + 4, 90, 18, 860, 9, color.wood))
    .join('');
  const flags = Array.from({ length: 17 }, (_, i) => {
    const [x, fill] = [366 + i * 70, [color.gold, '#F44336', '#2196F3', '#2CC08C'][i % 4]!];
    return path(`M${x} 428h62l-31 56z`, fill);
  }).join('');
  const board = rect(330, 150, 1260, 282, 56, color.woodEdge) + rect(330, 150, 1260, 270, 56, color.wood);
  return posts + flags + board + rect(352, 172, 1216, 224, 40, '#FFF6E4');
}

export default {
  /** Background for the seconds before the first question. */
  'contest-start': landscape('meadow', {
    shapes: {
      near: [
        [-240, 618],
        [300, 604],
        [960, 622],
        [1620, 604],
        [2160, 618],
      ],
    },
    front: track() + gate(),
  }),
  'contest-room': room(rect(left, 158, width, 690, 0, '#FFF4DF')),
  'contest-teams': room(
    rect(left, TOP, width, BEAM - TOP, 0, '#DDEFFC') +
      rect(left, LOW, width, FOOT - LOW, 0, '#FDE3DD') +
      rail(BEAM, LOW - BEAM),
    TOP - 18,
    FOOT,
  ),
  /** Background for the winners' podium. */
  'contest-end': rays(460, 700),
};
