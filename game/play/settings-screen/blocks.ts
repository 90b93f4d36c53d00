/*
 * Turns the blocks of a settings panel into parts that can be shown, each with a `node` to place.
 * `makePart` picks the class for a block, and a group wraps a further part of the same kind inside
 * its own frame. `update` reads the state of the controls and sets texts and visibility; `layout`
 * then places what is visible and returns the height it took. So `update` has to come first after
 * a change, or `layout` works with old visibility. The `changed` callback is handed down unchanged
 * to the controls, which call it after a press.
 */
import { Box, build, Image, Label, type Button } from '../../../engine';
import { quicklyAdaptfontSize } from '../../kit/fit';
import { FONT_TYPE } from '../../kit/records';
import { HIGH, longWidth, NOTE, ROW, NumberStepper } from './box';
import { narrowScale, say, Text } from '../../ui';
import { isShown, type Block, type Group, type Stepper } from './controls';
import { ChoiceTiles, type Part } from './tiles';
import { CardRows } from './cards';
import { Tabs } from './tabs';

/** Width of one column of the panel. */
export const COLUMN = 560;
const PAD = 24;
const TITLE = 56;

/** Pixels between two columns of steppers, and the most additional width for their captions. */
const BETWEEN = 40;
/**
 * Counted in the stepper's own pixels, before its scale is applied.
 */
const WIDER = 180;

/** Steppers in a row. They are larger on narrow screens, because these show everything smaller and have more height. */
const STRIP = {
  wide: { most: 4, zoom: 1 },
  narrow: { most: 3, zoom: 1.2 },
  air: 14,
  /** Width of a stepper. Values in other languages are longer, except in groups, which are about digits. */
  box: (isHalf: boolean) => (isHalf || FONT_TYPE === 'CN' ? 348 : 420),
};

/** Steppers with their captions above them, row by row. Each row needs little height. */
class Strip implements Part {
  readonly node = new Box();
  private readonly boxes: readonly NumberStepper[];
  private readonly box: number;

  constructor(
    steppers: readonly Stepper[],
    changed: () => void,
    /** True if another strip is beside this one. */
    private readonly isHalf = false,
  ) {
    this.box = STRIP.box(isHalf);
    // The last argument makes a box put its caption above itself, at a negative y. `layout` has to
    // leave room for that.
    this.boxes = steppers.map((stepper) => new NumberStepper(stepper, this.box, changed, true));
    this.node.add(...this.boxes.map(({ node }) => node));
  }

  update(): void {
    for (const box of this.boxes) box.update();
  }

  layout(width: number, gap: number): number {
    const { most, zoom } = narrowScale() < 0.9 ? STRIP.narrow : STRIP.wide;
    // Hidden steppers count, too, so that the others keep their size when some appear or disappear.
    const { length } = this.boxes;
    // Fills the rows evenly instead of leaving one stepper over. Five steppers with at most four
    // in a row need two rows, so there are three columns: 3 + 2, not 4 + 1. Half a panel keeps two
    // columns for any number.
    const columns = this.isHalf ? 2 : Math.ceil(length / Math.ceil(length / most));
    const cell = width / columns;
    // The cell limits the scale, less a little air. Four columns in 1120 pixels give cells of 280,
    // so a box of 348 is shown at 266 / 348, about 0.76.
    const scale = Math.min(zoom, (cell - STRIP.air) / this.box);
    const row = (HIGH.caption + ROW) * scale;
    const shown = this.boxes.filter(({ node }) => node.visible);
    // A stepper that is shown alone moves to the middle, though its cell stays as wide as before.
    const start = shown.length > 1 ? 0 : (width - cell) / 2;
    shown.forEach((box, i) => {
      const column = i % columns;
      // A box in a later column may extend its note to the left, below its neighbour. The first
      // column has none, so its note starts at the left edge.
      box.shrink(scale, cell, column > 0);
      // The node's origin is the top of the box, not of the caption. Each row therefore starts
      // lower by the scaled caption height.
      box.node.set({
        x: start + column * cell + (cell - this.box * scale) / 2,
        y: Math.floor(i / columns) * (row + gap) + HIGH.caption * scale,
      });
    });
    // Here only visible steppers count. If three of five remain in three columns, the strip
    // shrinks to one row.
    const rows = Math.ceil(shown.length / columns);
    return rows && rows * row + (rows - 1) * gap;
  }
}

/** Steppers in columns, filled row by row. Hidden ones leave no gap. */
class Steppers implements Part {
  readonly node = new Box();
  readonly boxes: readonly NumberStepper[];

  constructor(
    steppers: readonly Stepper[],
    changed: () => void,
    private readonly cell = COLUMN,
  ) {
    this.boxes = steppers.map((stepper) => new NumberStepper(stepper, cell, changed));
    this.node.add(...this.boxes.map(({ node }) => node));
  }

  update(): void {
    for (const box of this.boxes) box.update();
  }

  layout(width: number, gap: number, zoom: number): number {
    const shown = this.boxes.filter(({ node }) => node.visible);
    const most = width / this.cell;
    // Two columns need room for two scaled cells and the space between them, which is about 0.07
    // of a cell of 560. At a zoom of 1, two bare cells are enough. A single stepper gets one
    // column.
    const columns = shown.length > 1 && (most >= 2 * zoom + 0.07 || (zoom === 1 && most >= 2)) ? 2 : 1;
    const scale = Math.min(zoom, most);
    // Divided by the scale, because it is compared with `cell` and `WIDER`, which are unscaled.
    // With 1400 pixels, two columns and a scale of 1, `room` is 680, so captions get 120 more.
    const room = (width - (columns - 1) * BETWEEN) / columns / scale;
    const wider = Math.max(0, Math.min(WIDER, room - this.cell));
    const pitch = (width + (columns - 1) * BETWEEN) / columns;
    const side = (room - this.cell - wider) / 2;
    shown.forEach((box, i) => {
      box.fit(scale, wider);
      // The wider caption reaches to the left of the node's origin, so the node moves right by
      // that much. In the example of 1400 pixels the boxes are at 120 and 840, and the second one
      // ends exactly at 1400.
      const x = (i % columns) * pitch + Math.max(0, side + wider) * scale;
      box.node.set({ x, y: Math.floor(i / columns) * (ROW * scale + gap) });
    });
    const rows = Math.ceil(shown.length / columns);
    // Without the check for zero rows, an empty list would return a height of minus one gap.
    return rows && rows * ROW * scale + (rows - 1) * gap;
  }
}

/** One stepper with buttons for larger steps, on its own background. */
class Long implements Part {
  readonly node = new Box();
  private readonly ground = new Image();
  private readonly box: NumberStepper;

  constructor(stepper: Stepper, changed: () => void) {
    this.ground.skin = 'common/well-paper';
    this.box = new NumberStepper(stepper, longWidth(stepper), changed);
    this.node.add(this.ground, this.box.node);
  }

  update(): void {
    this.box.update();
  }

  /**
   * Ignores gap and zoom: the box keeps its full size, and the height is always 96 + 40 + 24 =
   * 160.
   */
  layout(width: number): number {
    const height = ROW + NOTE + PAD;
    this.ground.set({ width, height });
    this.box.node.set({ x: (width - this.box.node.width) / 2, y: PAD });
    return height;
  }
}

/** Controls that belong together, with a title, on their own background. */
class GroupBox implements Part {
  readonly node = new Box();
  private readonly ground = new Image();
  private readonly title = new Label();
  private readonly content: Part;

  constructor(
    private readonly group: Group,
    changed: () => void,
    isLow: boolean,
  ) {
    const { name, steppers, digits } = group;
    this.node.name = name;
    this.ground.skin = 'common/well-paper';
    this.title.set({
      name: 'tipLabel',
      font: 'title',
      fontSize: 42,
      x: PAD,
      y: 14,
      height: TITLE,
      align: 'center',
      valign: 'middle',
    });
    // Digits take precedence over steppers. A low group with a title uses a strip of two columns,
    // because other groups may stand beside it. Otherwise the cell is narrower than `COLUMN`, to
    // fit inside the frame.
    this.content = digits
      ? new ChoiceTiles(digits, changed, { columns: isLow ? 5 : 3, height: 88, gap: 10 })
      : isLow
        ? new Strip(steppers ?? [], changed, group.title !== undefined)
        : new Steppers(steppers ?? [], changed, group.title === undefined ? COLUMN - 30 : COLUMN - 2 * PAD);
    this.node.add(this.ground, this.title, this.content.node);
  }

  update(): void {
    const { node, title, group } = this;
    node.visible = isShown(group);
    // A hidden group keeps its old title and content until it is shown again.
    if (!node.visible) return;
    title.visible = group.title !== undefined;
    if (group.title !== undefined) title.text = say(typeof group.title === 'function' ? group.title() : group.title);
    this.content.update();
  }

  layout(width: number, gap: number, zoom: number): number {
    const { title, content, ground } = this;
    const isStrip = content instanceof Strip;
    // The space below a strip's title grows quickly on narrow screens: 10 pixels at a scale of 1,
    // but about 19.5 at 0.8. The captions there are enlarged to stay readable.
    const top = title.visible ? TITLE + (isStrip ? 10 / narrowScale() ** 3 : 22) : PAD + (isStrip ? 0 : 10);
    title.width = width - 2 * PAD;
    // Has to follow the new width, which the text is fitted to.
    quicklyAdaptfontSize(title, { isAcceptCN: true });
    const side = isStrip ? 10 : PAD;
    const wide = width - 2 * side;
    content.node.set({ x: side, y: top });
    const inner = content.layout(wide, gap, zoom);
    // Sets only the width. The height is known once all groups are measured, and `stretch` sets it
    // then.
    ground.width = width;
    return top + inner + (content instanceof ChoiceTiles ? PAD : NOTE);
  }

  /** Makes the background as high as the neighbouring group. */
  stretch(height: number): void {
    this.ground.height = height;
  }
}

/** Groups side by side, all as high as the highest one. A button between them may swap their parts. */
class Groups implements Part {
  readonly node = new Box();
  private readonly groups: readonly GroupBox[];
  private readonly swapBtn?: Button;

  constructor(
    groups: readonly Group[],
    private readonly swap: Extract<Block, { groups: unknown }>['swap'],
    changed: () => void,
    isLow: boolean,
  ) {
    this.groups = groups.map((group) => new GroupBox(group, changed, isLow));
    this.node.add(...this.groups.map(({ node }) => node));
    if (!swap) return;
    this.swapBtn = build({
      type: 'Button',
      props: { name: swap.name, skin: 'common/round-paper-normal', anchorX: 0.5 },
      child: [{ type: 'Image', props: { skin: 'calc/icon-swap', centerX: 0, centerY: -5, mouseEnabled: false } }],
    });
    // The parts are swapped before `changed` runs, so whatever it refreshes sees the new order.
    this.swapBtn.on('click', this, () => {
      swap.press();
      changed();
    });
    this.node.add(this.swapBtn);
  }

  update(): void {
    for (const group of this.groups) group.update();
    if (this.swapBtn) this.swapBtn.visible = this.swap!.shown();
  }

  layout(width: number, gap: number, zoom: number): number {
    const shown = this.groups.filter(({ node }) => node.visible);
    const between = 28;
    // Counts at least one group, so that nothing is divided by zero when all are hidden. Two
    // groups in 1148 pixels are 560 wide each.
    const wide = (width - (shown.length - 1) * between) / (shown.length || 1);
    shown.forEach(({ node }, i) => (node.x = i * (wide + between)));
    // The leading 0 is the result without groups; `Math.max` of nothing would be minus infinity.
    const height = Math.max(0, ...shown.map((group) => group.layout(wide, gap, zoom)));
    for (const group of shown) group.stretch(height);
    this.swapBtn?.set({ x: width / 2, y: -26, scale: 0.9 });
    return height;
  }
}

/**
 * Shows a picture on a background. It asks for the skin at each update, because the picture may
 * depend on other settings.
 */
class Picture implements Part {
  readonly node = new Box();
  private readonly ground = new Image();
  private readonly image = new Image();

  constructor(private readonly block: Extract<Block, { picture: unknown }>) {
    this.ground.skin = 'common/well-paper';
    this.node.add(this.ground, this.image);
  }

  update(): void {
    this.node.visible = isShown(this.block);
    this.image.skin = this.block.picture();
  }

  layout(width: number, _gap: number, zoom: number): number {
    const { image } = this;
    // Shrinks a picture that is too wide, but never enlarges it beyond the zoom. At 1000 pixels,
    // one of 1200 gets 952 / 1200, about 0.79.
    const scale = Math.min(zoom, (width - 2 * PAD) / image.width);
    const height = image.height * scale + 2 * PAD;
    this.ground.set({ width, height });
    image.set({ scale, x: (width - image.width * scale) / 2, y: PAD });
    return height;
  }
}

/** Shows what a number will look like. */
class Sample implements Part {
  readonly node = new Box();
  private readonly ground = new Image();
  private readonly number = new Text();

  constructor(private readonly sample: () => string) {
    this.ground.skin = 'common/well-paper';
    this.number.set({ name: 'sample', font: 'tvhand', size: 150, align: 'center', valign: 'middle' });
    this.node.add(this.ground, this.number);
  }

  update(): void {
    this.number.words = this.sample();
  }

  layout(width: number): number {
    const height = 210;
    this.ground.set({ width, height });
    this.number.set({ x: PAD, width: width - 2 * PAD, height });
    return height;
  }
}

/** Creates a part of the panel. `isLow` puts the captions above the steppers, which leaves room for a window above. */
export function makePart(block: Block, changed: () => void, isLow = false): Part {
  // The first matching key decides. `isLow` matters only for steppers and groups. A new kind of
  // block needs its own line above the last one, which takes what is left as a picture.
  if ('tabs' in block) return new Tabs(block, changed);
  if ('steppers' in block && isLow) return new Strip(block.steppers, changed);
  if ('steppers' in block) return new Steppers(block.steppers, changed);
  if ('long' in block) return new Long(block.long, changed);
  if ('choices' in block) return new ChoiceTiles(block.choices, changed, { shown: block.shown });
  if ('sample' in block) return new Sample(block.sample);
  if ('cards' in block) return new CardRows(block.cards, changed);
  if ('groups' in block) return new Groups(block.groups, block.swap, changed, isLow);
  return new Picture(block);
}
