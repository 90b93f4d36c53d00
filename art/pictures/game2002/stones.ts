import { circle, rect, sticker, svg } from '../../draw';
import { friend } from '../../friends';

const colors = [
  ['#F4523F', '#A82417'],
  ['#FF9A3D', '#C46A12'],
  ['#FFD034', '#C79005'],
  ['#3DBE7B', '#187446'],
  ['#4FA8EC', '#2270B5'],
  ['#9A82E6', '#6C54B8'],
] as const;
/** Where the dots of 1 to 6 are, in a square of two. */
const dots = [
  '1 1',
  '0 0,2 2',
  '0 0,1 1,2 2',
  '0 0,2 0,0 2,2 2',
  '0 0,2 0,1 1,0 2,2 2',
  '0 0,2 0,0 1,2 1,0 2,2 2',
] as const;

const half = (top: number, count: number) =>
  dots[count - 1]!.split(',')
    .map((one) => one.split(' ').map(Number))
    .map(([x, y]) => circle(15 + x! * 10.5, top + y! * 10.5, 4.4, '#fff'))
    .join('');

/** A stone that stands, seen from its front and a little from the side. */
const stone = (i: number) => {
  const [face, edge] = colors[i]!;
  return svg(
    62,
    91,
    rect(0, 0, 72, 106, 15, '#fff') +
      rect(16, 7, 50, 92, 9, edge) +
      rect(6, 7, 48, 92, 9, face) +
      rect(12, 51, 36, 4, 2, '#fff', 'opacity=".75"') +
      `<g transform="translate(4.5 0)">${half(20, i + 1)}${half(66, ((i + 2) % 6) + 1)}</g>`,
    '0 0 72 106',
  );
};

export default {
  ...(Object.fromEntries(colors.map((_, i) => [`stone-${i + 1}`, stone(i)])) as Record<`stone-${1}`, string>),
  hamster: friend('hamster', { size: 92 }),
  bell: sticker('bell', { size: 130 }),
  place: svg(64, 30, `<ellipse cx="32" cy="15" rx="26" ry="10" fill="#5FB0A6"/>`),
};
