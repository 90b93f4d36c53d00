// The two builders, and the animal that moves into the higher tower.
import { circle, line, path, rect, sticker, svg } from '../../../draw';
import { friend } from '../../../figures/bodies';
import { teams } from '../../../games/contest';
import { tokens } from '../../../tokens';

/**
 * Only the pallet takes its colours from here. The roofs, bricks and dungarees read `teams`, so a
 * change to a team's colours reaches all its pieces at once.
 */
const { color } = tokens;

/** Dungarees with a pocket, in the team's colour. */
const dungarees = ({ face, edge }: (typeof teams)['blue' | 'red']) =>
  path('M9 38H23V47Q23 50 16 50Q9 50 9 47Z', face) +
  line('M11 39L9 29M21 39L23 29', edge, 2) +
  rect(12.6, 40.4, 6.8, 5, 1.4, edge);

/** The roof for the winning tower. */
const roof = ({ face, edge, light }: (typeof teams)['blue' | 'red']) =>
  svg(
    330,
    150,
    path('M165 4L322 118Q328 138 306 138H24Q2 138 8 118Z', edge, 'transform="translate(0 8)"') +
      path('M165 4L322 118Q328 138 306 138H24Q2 138 8 118Z', face) +
      line('M165 16L30 114M60 120H96M234 120H270', light, 7, 'opacity=".5"') +
      circle(165, 88, 42, edge) +
      circle(165, 88, 35, '#3B2A55'),
  );

/**
 * The tree calls this twice for the same four places: first 8 pixels lower in the darker colour,
 * then in place in the lighter one. The circle at 110, 190 is thus drawn at y 198 and then at y
 * 190, which leaves a dark rim below. All dark circles come before the light ones, so no shadow
 * falls on a neighbouring crown. The two lists must stay equal, or the rims no longer fit.
 */
const crown = (x: number, y: number, r: number, fill: string) => circle(x, y, r, fill);

/**
 * Each key is a picture's name and each value its finished SVG. The bricks put a face that ends at
 * y 21 over an edge that ends at y 26, so 5 pixels of edge show below. The feet of the pallet
 * start at 10, 82 and 154 and are 26 wide, which leaves 10 pixels free at both ends.
 */
export default {
  'tower-bear': friend('bear', { size: 150, wears: dungarees(teams.blue) }),
  'tower-rabbit': friend('rabbit-face', { size: 150, wears: dungarees(teams.red) }),
  'tower-owl': sticker('owl', { size: 92 }),
  'tower-roof-blue': roof(teams.blue),
  'tower-roof-red': roof(teams.red),
  /** The tree where the owl waits. */
  'tower-tree': svg(
    340,
    470,
    path('M146 466Q160 380 150 250L190 250Q184 380 204 466Z', '#7A5568') +
      line('M172 350Q110 330 74 276M172 330Q240 330 306 296', '#7A5568', 18) +
      [
        [110, 190, 78],
        [232, 180, 80],
        [170, 110, 92],
        [170, 210, 74],
      ]
        .map(([x, y, r]) => crown(x!, y! + 8, r!, '#A65E63'))
        .join('') +
      [
        [110, 190, 78],
        [232, 180, 80],
        [170, 110, 92],
        [170, 210, 74],
      ]
        .map(([x, y, r]) => crown(x!, y!, r!, '#C87A6E'))
        .join('') +
      line('M120 90Q140 60 172 54M90 170Q100 148 120 142M230 140Q256 146 264 168', '#DE9A86', 10),
  ),
  /** A pallet for the bricks of the next floor. */
  'tower-pallet': svg(
    190,
    30,
    rect(0, 0, 190, 14, 5, color.woodLight) + [10, 82, 154].map((x) => rect(x, 12, 26, 16, 3, color.woodEdge)).join(''),
  ),
  'tower-brick-blue': svg(44, 26, rect(0, 4, 44, 22, 6, teams.blue.edge) + rect(0, 0, 44, 21, 6, teams.blue.face)),
  'tower-brick-red': svg(44, 26, rect(0, 4, 44, 22, 6, teams.red.edge) + rect(0, 0, 44, 21, 6, teams.red.face)),
};
