/*
 * Draws a sleeping town: four crooked houses, dark and lit windows, twelve heads in nightcaps, and
 * the cat that is out at night. The houses share one function. Their base stays in place while the
 * top of the walls moves by the lean and the ridge by twice as much: with a lean of 10, the middle
 * of the ridge goes from x 166 to 186.
 */
import { circle, group, line, path, picture, rect, svg } from '../../draw';
import { feeling } from '../../figures/faces';

/**
 * The order sets the names, from head-1 for the pig to head-12 for the monkey, and also which cap
 * each one wears.
 */
const sleepers = [
  'pig-face',
  'panda',
  'rabbit-face',
  'bear',
  'frog',
  'koala',
  'fox',
  'mouse-face',
  'lion',
  'hamster',
  'cow-face',
  'monkey-face',
];
/** A nightcap. */
const cap = ([face, edge]: readonly [string, string]) =>
  path('M5 9Q9 -3 20 -3.4Q30 -3 32 8Q28 3.6 24 4.4Q26 7 26 9.4Q16 5.4 5 9Z', face) +
  path('M3.6 8.4Q15.6 3.4 27.4 8.8V12.4Q15.6 7.6 3.6 12Z', edge) +
  circle(32, 9.4, 3, edge);
/**
 * Pairs of cap colour and edge colour, used in turn: head-4 gets the first pair again. The heads
 * count modulo 3, so a fourth pair would need that number changed too.
 */
const caps = [
  ['#5F86D9', '#DDE8FF'],
  ['#E0708A', '#FFE0E6'],
  ['#57A88C', '#DDF5EA'],
] as const;

/** A crooked house. `lean` is how far it leans. */
const house = (wall: string, shade: string, roof: string, tiles: string, lean: number) =>
  svg(
    330,
    440,
    rect(222, 20, 46, 110, 6, shade) +
      path(`M${34 + lean} 150H${296 + lean}L300 436H30Z`, wall) +
      path(`M${262 + lean} 150H${296 + lean}L300 436H268Z`, shade) +
      path(
        `M${4 + lean} 168L${150 + lean * 2} 22Q${166 + lean * 2} 8 ${182 + lean * 2} 22L${326 + lean} 168Q${165 + lean} 190 ${4 + lean} 168Z`,
        roof,
      ) +
      line(`M${96 + lean} 116q20 14 40 0t40 0t40 0M${64 + lean} 148q22 14 44 0t44 0t44 0t44 0`, tiles, 8),
  );

/**
 * The dark and the light window have the same frame, so one can replace the other without a jump.
 */
export default {
  'house-1': house('#8C79BD', '#7562A6', '#473B73', '#5F5192', -8),
  'house-2': house('#6E96C9', '#5A80B2', '#2F4B78', '#456596', 10),
  'house-3': house('#C77F8B', '#AE6875', '#6E3A56', '#8A5070', -4),
  'house-4': house('#6FA894', '#5A917E', '#2D5A5C', '#417577', 8),
  dark: svg(
    106,
    106,
    rect(0, 4, 106, 102, 16, '#26304F') +
      rect(0, 0, 106, 100, 16, '#F5DFB8') +
      rect(10, 10, 86, 80, 8, '#26304F') +
      line('M53 10V90M10 50H96', '#F5DFB8', 5),
  ),
  light: svg(
    106,
    106,
    rect(0, 4, 106, 102, 16, '#26304F') + rect(0, 0, 106, 100, 16, '#FFF6E4') + rect(10, 10, 86, 80, 8, '#FFD24D'),
  ),
  ...Object.fromEntries(
    sleepers.map((name, i) => [
      `head-${i + 1}`,
      svg(100, 100, group(picture(name), 0, 3, 1) + group(cap(caps[i % 3]!), 0, 1), '-2 -4.5 40 40'),
    ]),
  ),
  ...feeling('cat', 'cat', { size: 160, flip: true }),
  knock: svg(70, 70, line('M12 40L4 30M34 26V8M56 40L66 30', '#fff', 8)),
  zzz: svg(110, 110, picture('zzz'), '0 0 32 32'),
  eyes: svg(
    90,
    44,
    [24, 66]
      .map(
        (x) =>
          `<ellipse cx="${x}" cy="22" rx="16" ry="19" fill="#FFD24D"/>` +
          `<ellipse cx="${x}" cy="22" rx="5" ry="15" fill="#1B2340"/>`,
      )
      .join(''),
  ),
};
