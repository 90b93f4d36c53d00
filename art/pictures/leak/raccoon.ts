import { circle, group, line, path, picture, rect, stickerBody, svg } from '../../draw';
import { tokens } from '../../tokens';

const fur = '#9B9B9B';
const dark = '#636363';
const light = '#D3D3D3';

const face = picture('raccoon');
/** The beginning of the icon's last path, which draws its eyes. */
const openEyes = /M12 18a1 1[\s\S]*?m-2\.498 9\.68/;
const blind = face.replace(openEyes, 'M17.502 27.68');
const glad = blind + line('M10.300 20.400Q12 17.300 13.700 20.400M18.300 20.400Q20 17.300 21.700 20.400', '#fff', 0.9);
/** The raccoon looks aside, pleased with itself. */
const cheeky =
  blind +
  circle(12.2, 19.6, 1.7, '#fff') +
  circle(20.2, 19.6, 1.7, '#fff') +
  circle(12.9, 19.8, 0.9, '#212121') +
  circle(20.9, 19.8, 0.9, '#212121') +
  line('M10.300 18.200L14 18.500M18.300 18.500L22 18.200', dark, 1.1) +
  path('M11.500 25.600Q16 27.400 20.500 25.600Q19.600 29.300 16 29.300T11.500 25.600Z', '#fff') +
  line(
    'M11.500 25.600Q16 27.400 20.500 25.600Q19.600 29.300 16 29.300T11.500 25.600ZM14 26.500V29M16 26.600V29.200M18 26.500V29',
    '#212121',
    0.5,
  );

const tail = group(
  path('M0 14Q10 12 13 3Q15 -4 21 -3Q28 -1 26 8Q22 22 2 24Z', fur) +
    path(
      'M15.500 -1.500Q18 -4 21 -3Q24 -2 25.300 .5Q21 4 14 1.500ZM12 5.500Q19 9 26 7.500Q25.500 11 23.500 14Q16 13 9.500 9.500Z',
      dark,
    ),
  49.5,
  44,
);
const torso =
  path('M32 42Q24 43 22.800 52Q21.500 64 22 76H58Q58.500 64 57.200 52Q56 43 48 42Z', fur) +
  path('M32 50Q29 62 30 76H50Q51 62 48 50Z', light);
const arm = (d: string, x: number, y: number) =>
  line(d, fur, 8) +
  circle(x, y, 5, dark) +
  line(`M${x - 2} ${y - 3.5}V${y - 1}M${x + 1.5} ${y - 3.8}V${y - 1}`, '#8B8B8B', 0.9);
const head = (drawn: string) => group(drawn, 20.8, 10, 1.2);

/** Returns the raccoon in the size in which the page shows it, down to the lower edge of the stage. */
const raccoon = (...parts: string[]) =>
  svg(399, 352, stickerBody(`<g>${parts.join('')}</g>`, { rim: 1.6 }), '0 0 80 70.6');
const handsUp = arm('M26 54Q14 48 12 22', 12, 17) + arm('M54 54Q66 48 68 22', 68, 17);
const medal =
  path('M33 47L38 59L42 59L47 47Z', '#C65A4C') +
  circle(40, 62, 6, tokens.color.goldEdge) +
  circle(40, 61.4, 5.6, tokens.color.gold) +
  line('M37.500 61.400L39.400 63.300L42.700 59.600', '#fff', 1.4);
const sack =
  path('M56 34Q50 44 52 58Q54 70 66 70Q79 69 78 54Q77 42 69 34Z', '#A5713F') +
  path('M56 34Q50 44 52 58Q53 63 56 66Q55 48 62 34Z', '#C08D57') +
  path('M55 28Q62 33 70 27Q71 32 69 36Q62 38 56 35.500Z', '#A5713F') +
  line('M56 35Q62 38 69 35.500', '#F2D9A8', 2) +
  // The slips of paper that stick out of the bag are a separate drawing.
  '';
const slips =
  group(path('M0 0H9V12H0Z', '#FDF8F2') + line('M2.500 3.500H6.500M2.500 6H6.500', '#F0A83C', 1.2), 57, 19, 1, -16) +
  group(path('M0 0H9V12H0Z', '#FDF8F2') + line('M2.500 3.500H6.500M2.500 6H6.500', '#4FA6D8', 1.2), 63, 17, 1, 14);

export default {
  right: raccoon(tail, torso, handsUp, head(glad)),
  medal: raccoon(tail, torso, medal, handsUp, head(glad)),
  wrong: raccoon(
    torso,
    slips,
    sack,
    arm('M55 52Q60 44 62 38', 62, 35),
    arm('M26 52Q16 58 20 64', 22, 65),
    head(cheeky),
  ),
  /** The raccoon's head, which looks over the fence. */
  peek: svg(350, 350, stickerBody(face, { rim: 1.1 }), '-1.500 -1.500 35 35'),
  /** The raccoon's paws on the edge of the fence. */
  paws: svg(
    440,
    92,
    [46, 394]
      .map(
        (x) =>
          rect(x - 44, 4, 88, 84, 40, '#fff') +
          rect(x - 36, 12, 72, 68, 32, dark) +
          line(`M${x - 14} 52V72M${x + 14} 52V72`, light, 5),
      )
      .join(''),
  ),
};
