// Icons and samples for the settings screens.
import { bead, beadOutline, group, line, path, rect, svg, text } from '../../draw';
import { tokens } from '../../tokens';

const { color } = tokens;
/**
 * The icons are drawn in a box of 48 units and shown at 58 pixels, so the line width of 5.5 comes
 * out at about 6.6.
 */
const SIZE = 58;

/**
 * The colour is part of the finished picture, so each icon is drawn twice. The result is an object
 * with two keys, such as icon-swap and icon-swap-white, which the export spreads into its own.
 */
const both = (name: string, draw: (fill: string) => string) => ({
  [`icon-${name}`]: draw(color.ink),
  [`icon-${name}-white`]: draw(color.white),
});
const icon = (name: string, d: string) => both(name, (fill) => svg(SIZE, SIZE, line(d, fill, 5.5), '0 0 48 48'));

/** The letter a with a small exponent. */
const power = (exponent: string) => (fill: string) =>
  svg(SIZE, SIZE, text('a', 21, 31, 40, fill) + text(exponent, 38, 14, 24, fill), '0 0 48 48');

/** A root sign with space for its number. A cube root has a small 3. */
const radical = (x: number, height: number, width: number, fill: string, thick: number, index = '') =>
  line(
    `M${x} ${height * 0.58}l${height * 0.1} ${-height * 0.06}l${height * 0.17} ${height * 0.42}L${x + height * 0.55} ${height * 0.06}H${x + height * 0.55 + width}`,
    fill,
    thick,
  ) + (index ? text(index, x + height * 0.16, height * 0.2, height * 0.34, fill) : '');
/**
 * The bar of the root sign runs from about x 25 to 44, so the letter at 35 stands under its
 * middle.
 */
const root = (index: string) => (fill: string) =>
  svg(SIZE, SIZE, group(radical(4, 38, 19, fill, 5, index), 0, 5) + text('a', 35, 30, 28, fill), '0 0 48 48');

/** A small golden bead with a white rim. */
const mark = (sign = '') =>
  svg(
    92,
    72,
    path(beadOutline(90, 69), color.white, 'transform="translate(1 2)"') +
      group(bead(76, 56, 'gold', { light: false }), 8, 8) +
      sign,
  );

/** A corner of an operation table: numbers at its edges, results in its cells, and a highlighted next cell. */
function table(sign: string, [first, second]: readonly [string, string], cells: readonly string[]): string {
  // The distance from one cell to the next, not the size of a box, which is 16 narrower and 12
  // lower. The heads in the picture use fixed positions that match these steps: 285 is 200 plus
  // half of 170, and 131 is 92 plus half of 78. Change them together.
  const [wide, high] = [170, 78];
  // Cells fill the table row by row: index 3 is the second column of the second row, at 370, 170.
  // The rows belong to 6 and 8, so the contents must follow that order: 3 + 6, 5 + 6, 3 + 8, and
  // then 5 + 8 as the next one.
  const cell = (content: string, i: number) => {
    const [x, y] = [200 + (i % 2) * wide, 92 + Math.floor(i / 2) * high];
    const isNext = content === '';
    const border = `stroke="${isNext ? color.gold : color.paperEdge}" stroke-width="${isNext ? 8 : 4}"`;
    return (
      rect(x + 8, y + 6, wide - 16, high - 12, 18, color.white, border) + text(content, x + wide / 2, y + high / 2, 50)
    );
  };
  // Here x and y are the middle of the bead, so half of its 130 by 70 is subtracted.
  const head = (content: string, x: number, y: number) =>
    group(bead(130, 70, 'blue'), x - 65, y - 35) + text(content, x, y - 3, 46);
  return svg(
    560,
    256,
    text(sign, 100, 48, 64) +
      head(first, 285, 50) +
      head(second, 455, 50) +
      head('6', 100, 131) +
      head('8', 100, 209) +
      cells.map(cell).join(''),
  );
}

export default {
  'table-plusminus': table('+', ['3', '5'], ['9', '11', '11', '']),
  'table-multiply': table('×', ['3', '5'], ['18', '30', '24', '']),
  picked: mark(line('M34 35L43 44L59 26', color.ink, 7)),
  counted: mark(),
  ...icon('mind', 'M14 39V31A15 15 0 1 1 37 26L40 31H36V36H28V40M20 20H30M25 15V25'),
  ...icon('matrix', 'M11 11H12M24 11H25M37 11H38M11 24H12M24 24H25M37 24H38M11 37H12M24 37H25M37 37H38'),
  ...icon('divide', 'M11 24H37M24 12V13M24 35V36'),
  ...icon('swap', 'M10 17H37M30 9L38 17L30 25M38 33H11M18 25L10 33L18 41'),
  ...both('pow2', power('2')),
  ...both('pow3', power('3')),
  ...both('sqrt2', root('')),
  ...both('sqrt3', root('3')),
};
