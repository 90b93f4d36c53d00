import type { Tree } from '../../engine';

export interface StepperRowSettings {
  /** Name of the row's box, and of the screen's field for it. */
  name: string;
  /** Caption at the left. It may take two lines. */
  tip: string;
  /** Initial value. */
  val?: string;
  x?: number;
  y?: number;
  /** Width of the caption. */
  tipWidth?: number;
  /** Width of the value's tag. */
  valWidth?: number;
  /** Buttons for larger steps at both ends of the rod: 10 makes `minus10` and `plus10`. */
  jumps?: readonly number[];
}

/** Pixels by which a caption may extend into the gap beside it. */
export const TIP_REACH = 10;
const HEIGHT = 96;
const BEAD = 104;
const GAP = 6;
const JUMP = 118;

const bead = (name: 'minus' | 'plus', x: number): Tree => ({
  type: 'Button',
  props: { name, skin: `common/stepper-${name}-normal`, x, y: 10, hitScale: 1.6, effect: 'none' },
});

/** Returns a button for another step than the usual one. */
export const jump = (
  name: 'minus' | 'plus',
  step: number,
  place: Partial<Record<'x' | 'y' | 'width' | 'height' | 'labelSize', number>>,
): Tree => ({
  type: 'Button',
  props: {
    name: name + step,
    skin: 'common/plate-paper-normal',
    label: `${name === 'plus' ? '+' : '-'} ${step}`,
    labelSize: 38,
    y: 3,
    width: JUMP,
    height: 90,
    hitScale: 1.1,
    ...place,
  },
});

/**
 * Creates a row of a settings screen: the caption `tip`, and on a rod the button `minus`, the value `val` and the
 * button `plus`. The screen finds them by their names in the row's box.
 */
export function stepperRow({
  name,
  tip,
  val = '',
  x = 0,
  y = 0,
  tipWidth = 148,
  valWidth = 146,
  jumps = [],
}: StepperRowSettings): Tree {
  const start = tipWidth ? tipWidth + 16 : 0;
  const left = start + jumps.length * (JUMP + 2 * GAP);
  const tag = left + BEAD + GAP;
  const right = tag + valWidth + GAP;
  const end = right + BEAD + jumps.length * (JUMP + 2 * GAP);
  // The largest steps are at the outer ends.
  const place = (i: number) => (i + 1) * (JUMP + 2 * GAP);
  return {
    type: 'Box',
    props: { var: name, name, x, y, width: end, height: HEIGHT, mouseThrough: true },
    child: [
      {
        type: 'Label',
        props: {
          name: 'tip',
          text: tip,
          font: 'title',
          fontSize: 38,
          width: tipWidth + TIP_REACH,
          height: HEIGHT,
          valign: 'middle',
          visible: tipWidth > 0,
        },
      },
      { type: 'Image', props: { skin: 'common/stepper-rod', x: start + 20, y: 42, width: end - start - 40 } },
      bead('minus', left),
      bead('plus', right),
      ...jumps.map((step, i) => jump('minus', step, { x: left - place(i) })),
      ...jumps.map((step, i) => jump('plus', step, { x: right + BEAD + place(i) - JUMP })),
      { type: 'Image', props: { skin: 'common/stepper-value', x: tag, y: 4, width: valWidth } },
      {
        type: 'Label',
        props: {
          name: 'val',
          text: val,
          font: 'title',
          fontSize: 46,
          x: tag,
          // Two lines only fit the tag if they are close together.
          y: -4,
          width: valWidth,
          height: 96,
          leading: -6,
          align: 'center',
          valign: 'middle',
        },
      },
    ],
  };
}
