import { circle, group, line, path, picture, place, stickerBody, svg, text } from '../../draw';
import { tokens } from '../../tokens';
import moles from '../mole/mole';

const { ink } = tokens.color;

/** Returns the hedgehog in the size of the moles, so that it fits into their holes. */
const hedgehog = (more = '') =>
  svg(250, 270, group(stickerBody(`<g>${picture('hedgehog')}${more}</g>`, { rim: 1.1, shadow: false }), 20, 60, 6.6));
const flower = group(picture('blossom'), 17, 1, 0.4);
/** Marks above the hedgehog after it was hit. */
const ouch =
  [8, 26].map((x) => path(`M${x} 4l2 -4l2 4l-2 2z`, '#FFC533')).join('') +
  line('M14 2L15.500 -2M20 1L21 -3', '#F4523F', 1.2);

const sign = (digits: string) => place(moles.sign, 25, 146) + text(digits, 125, 214, 74, ink);
const mole = (hat: 'cap' | 'straw', digits: string) => place(moles[`mole-${hat}`], 0, 0) + sign(digits);
const at = (body: string, x: number, y: number, size: number) => group(body, x, y, size);
/** Returns an animal in a hole: it is drawn between the back and the front edge. */
const inHole = (body: string, x: number, y: number) =>
  at(place(moles.hole, 0, 0), x, y + 210, 1) +
  `<g clip-path="url(#seen${x})">${at(body, x + 25, y, 1)}</g>` +
  `<clipPath id="seen${x}"><path d="M${x} ${y - 60}H${x + 300}V${y + 262}H${x + 272}A122 35 0 0 1 ${x + 28} ${y + 262}H${x}Z"/></clipPath>`;

const seal = (isRight: boolean, x: number, y: number) =>
  circle(x, y, 40, '#fff') +
  circle(x, y, 33, isRight ? tokens.color.rightBright : tokens.color.wrong) +
  line(
    isRight
      ? `M${x - 15} ${y + 1}L${x - 4} ${y + 13}L${x + 16} ${y - 12}`
      : `M${x - 12} ${y - 12}L${x + 12} ${y + 12}M${x + 12} ${y - 12}L${x - 12} ${y + 12}`,
    '#fff',
    9,
  );

export default {
  hedgehog: hedgehog(),
  'hedgehog-flower': hedgehog(flower),
  'hedgehog-ouch': hedgehog(ouch),
  /** Instructions as a picture: hit the moles with numbers, but not the hedgehog. */
  how: svg(
    660,
    300,
    at(mole('cap', '7'), 20, 14, 1) +
      at(place(moles.hammer, 0, 0), 186, -6, 0.66) +
      seal(true, 250, 236) +
      at(place(hedgehog(), 0, 0), 396, 14, 1) +
      seal(false, 612, 236),
  ),
  hero: svg(
    920,
    340,
    inHole(mole('straw', '12'), 0, 20) +
      inHole(place(hedgehog(flower), 0, 0), 310, 20) +
      inHole(mole('cap', '-5'), 620, 20),
  ),
};
