/*
 * Draws a wooden desk from above and lays things around its edge. Shadows are part of the things
 * themselves and come before their bodies.
 */
import { circle, group, line, path, picture, rect } from '../../draw';
import { scene } from '../../draw/landscape';

const boards = Array.from({ length: 7 }, (_, i) => {
  // Seven boards of 160 reach 1120, past the lower edge at 1080. A board and its groove fill the
  // step without a gap.
  const y = i * 160;
  // The remainder spreads the knots: for i = 4, 2468 % 1900 is 568, so the knot is at x 688.
  const knots =
    circle(120 + ((i * 617) % 1900), y + 84, 15, '#C08A55') + circle(120 + ((i * 617) % 1900), y + 84, 7, '#A87343');
  const grain = line(
    `M${-200 + ((i * 331) % 400)} ${y + 50}q200 -16 420 0t420 0M${700 + ((i * 271) % 500)} ${y + 112}q180 14 380 0t380 0`,
    '#D29E68',
    6,
  );
  return (
    rect(-240, y, 2400, 156, 0, i % 2 ? '#E0B27E' : '#DBAA74') +
    grain +
    knots +
    rect(-240, y + 154, 2400, 6, 0, '#BC8650')
  );
}).join('');
/** A thing on the desk seen from above, with a short shadow. */
const thing = (name: string, x: number, y: number, size: number, turn = 0) => {
  // Transforms work from right to left: the 32-unit picture is centred on the origin, scaled,
  // turned and only then moved. The shadow therefore falls 4.5 right and 9 down whatever the turn.
  const at = (dx: number, body: string) =>
    `<g transform="translate(${x + dx / 2} ${y + dx}) rotate(${turn}) scale(${size / 32}) translate(-16 -16)">${body}</g>`;
  // The opacity is on the group, so overlapping shapes in the shadow don't get darker.
  return (
    at(9, `<g opacity=".2">${picture(name).replace(/fill="(?!none)[^"]*"/g, 'fill="#5A3516"')}</g>`) +
    at(0, picture(name))
  );
};
/**
 * The handle comes before the cup, which covers its open ends.
 */
const mug =
  circle(6, 10, 92, 'rgba(90,53,22,.2)') +
  path('M70 -30Q150 -40 150 10T70 40', 'none', 'stroke="#5B7FD6" stroke-width="22"') +
  circle(0, 0, 92, '#5B7FD6') +
  circle(0, 0, 74, '#7C4A22') +
  circle(0, 2, 66, '#9A6230') +
  line('M-30 -16q20 -18 44 -4M-14 22q20 10 36 -4', '#C98A4B', 8);
const sheet =
  rect(-130, -90, 270, 200, 8, '#5A3516', 'opacity=".18"') +
  rect(-136, -100, 270, 200, 8, '#FDF8F2') +
  line('M-110 -60H100M-110 -24H60M-110 12H88M-110 48H20', '#CFE0EA', 7);

export default {
  jigswa: scene(
    boards +
      group(sheet, -80, 470, 1.1, -14) +
      group(mug, 2010, 330, 1) +
      thing('crayon', -60, 740, 190, 30) +
      thing('straight-ruler', 2040, 660, 240, 12) +
      thing('scissors', -120, 250, 170, -30) +
      thing('paperclip', 1890, 490, 90, 60) +
      thing('cookie', 2090, 520, 110) +
      thing('cookie', 130, 300, 80, 40),
  ),
};
