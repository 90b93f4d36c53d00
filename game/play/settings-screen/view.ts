import { Box, Button, Image, Label, measureText, stage, timers, View, type Picture, type Tree } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { designOf, quicklyAdaptfontSize } from '../../kit/fit';
import { onClickPlaySound } from '../../kit/screen';
import { makePart } from './blocks';
import { ROD, RodView } from './rod';
import { Sample } from './sample';
import { SampleWindow, WINDOW } from './window';
import { evenTiles, narrowScale, say, Tile, type Words } from '../../ui';
import type { Refusal, SettingsPlan } from './controls';
import { termsOf } from './terms';
import { ChoiceTiles, type Part } from './tiles';

/** A button beside the panel. The last one is golden and starts the round. */
export interface Action {
  name: string;
  label: Words;
  icon?: Picture;
  /** Default: always. */
  shown?(): boolean;
  press(): void;
}

const DESIGN = 1920;
const HEADER = 164;
const GAP = 28;
const MASCOT = 172;
const WINDOW_GAP = 24;
const BUBBLE = { width: 640, height: 146, gap: 10 };
const BOOKS = { width: 780, height: 112, gap: 24, title: 360 };
const TIP = { font: 'body', fontSize: 38 } as const;
const EXAMPLE = { font: 'tvhand', fontSize: 72 } as const;
/** The example in the mascot's speech is cut after this many characters. */
const MOST_SIGNS = 16;
/**
 * The hand is placed by the tip of its finger. It is no larger than the space beside the panel, so it covers nothing
 * there.
 */
const HAND = { anchorX: 0.38, anchorY: 0.08, scale: 0.75 };
const PANEL = { side: 32, top: 34, bottom: 46 };
/**
 * Steppers grow into the free height of the panel. They begin at `most` times their size, and shrink by `step` until
 * everything fits.
 */
const ZOOM = { most: 1.35, step: 0.05 };
/**
 * Pixels between two rows. Notes need at least `least`. With more than `most` the panel would seem to fall apart.
 * Panels with cards or with a window have their own least.
 */
const ROWS = { least: 40, most: 130, cards: 18, window: 44 };
/** Widths of the columns beside the panel, heights of the start button and of the others, and the gap between them. */
const COLUMNS = { tabs: 256, actions: 290, start: 158, others: 136, gap: GAP };
const BESIDE_WINDOW = { tabs: 226, actions: 268, start: 178, others: 116, gap: 54 };

const screen: Tree = {
  type: 'View',
  child: [
    { type: 'Image', props: { name: 'bg', skin: 'bg/meadow', centerX: 0, bottom: 0 } },
    {
      type: 'Label',
      props: {
        var: 'titleLabel',
        name: 'titleLabel',
        font: 'title',
        fontSize: tokens.type.size.title,
        x: 180,
        y: 32,
        height: 108,
        valign: 'middle',
      },
    },
    {
      type: 'Box',
      props: { var: 'content', y: HEADER, mouseThrough: true },
      child: [
        { type: 'Image', props: { var: 'contentImage', name: 'contentImage', skin: 'common/card' } },
        { type: 'Image', props: { var: 'mascot', skin: 'common/mascot-happy', mouseEnabled: false } },
        {
          type: 'Box',
          props: { var: 'bubble', visible: false, mouseEnabled: false },
          child: [
            { type: 'Image', props: { name: 'tail', skin: 'common/bubble-tail', scaleX: -1 } },
            { type: 'Image', props: { name: 'ground', skin: 'common/bubble' } },
            {
              type: 'Label',
              props: {
                var: 'tipLabel',
                name: 'tipLabel',
                align: 'center',
                valign: 'middle',
                wordWrap: true,
              },
            },
          ],
        },
        {
          type: 'Image',
          props: { var: 'hand', name: 'hand', skin: 'common/hand', visible: false, mouseEnabled: false },
        },
      ],
    },
  ],
};

/**
 * A settings screen. The first choice is at the left, everything else in the panel, and the start buttons are at the
 * right. It is built from its plan, and shows the current settings after each press.
 */
export class SettingsView extends View {
  static override uiView = screen;

  declare titleLabel: Label;
  declare content: Box;
  declare contentImage: Image;
  declare mascot: Image;
  /** The mascot's speech. */
  declare bubble: Box;
  declare tipLabel: Label;
  /** Points at what has to be changed. */
  declare hand: Image;

  private readonly tabs?: ChoiceTiles;
  private readonly books?: ChoiceTiles;
  private readonly rod?: RodView;
  private readonly sample?: Sample;
  private readonly window?: SampleWindow;
  private readonly parts: readonly Part[];
  private readonly actions: readonly Tile[];
  private message?: Words;

  constructor(
    readonly plan: SettingsPlan,
    private readonly choices: readonly Action[],
  ) {
    super();
    const changed = () => this.update();
    const { tabs, books, rod } = plan;
    if (tabs) this.tabs = new ChoiceTiles(tabs, changed, { columns: 1, gap: 18 });
    if (books) this.books = new ChoiceTiles(books, changed, { height: BOOKS.height, size: 42 });
    if (rod) this.rod = new RodView(rod, changed);
    const question = () => plan.sample?.() ?? '';
    if (plan.sample && rod) this.sample = new Sample(question);
    else if (plan.sample ?? plan.worked) this.window = new SampleWindow(question, () => plan.worked?.());
    this.parts = plan.blocks.map((block) => makePart(block, changed, Boolean(this.window)));
    this.actions = choices.map((action, i) => {
      const { name, label, icon = '' } = action;
      const isStart = i === choices.length - 1;
      const button = new Tile({
        name,
        words: label,
        icon,
        size: isStart ? 66 : plan.sample && this.window ? 42 : 48,
        look: isStart ? 'gold' : 'paper',
      });
      button.on('click', action, action.press);
      return button;
    });
    const { content, contentImage } = this;
    for (const part of [this.tabs, this.books, this.rod, this.sample]) if (part) content.add(part.node);
    content.add(...this.actions);
    if (this.window) contentImage.add(this.window.node);
    for (const { node } of this.parts) contentImage.add(node);
    content.add(this.mascot, this.bubble, this.hand);
    onClickPlaySound(this);
    this.on('resize', this, this.fit);
    this.on('added', this, this.fit);
  }

  /** Screens with many settings need a wider panel beside their window. */
  private get columns(): typeof COLUMNS {
    return this.window && this.plan.sample ? BESIDE_WINDOW : COLUMNS;
  }

  /** Returns the button of an action. */
  protected button(name: string): Tile | undefined {
    return this.actions.find((one) => one.name === name);
  }

  /** Shows the current settings. */
  update(): void {
    this.tabs?.update();
    this.books?.update();
    this.rod?.update();
    this.sample?.update();
    for (const part of this.parts) part.update();
    this.layoutPanel();
    this.showBubble();
    this.pointAtMissing();
  }

  /** Shows for `ms` milliseconds why something can't be started, and points at the box that has to be changed. */
  tip(refusal: Refusal, ms: number): void {
    this.message = refusal.text;
    this.plan.hint = undefined;
    this.showBubble();
    this.pointAt(refusal);
    timers.once(ms, this, this.hideTip);
  }

  private hideTip(): void {
    this.message = undefined;
    this.showBubble();
    this.pointAtMissing();
  }

  /** Points at a missing setting, so that the first start isn't refused. */
  private pointAtMissing(): void {
    this.pointAt(this.plan.check?.());
  }

  private pointAt({ at, isLess }: Partial<Refusal> = {}): void {
    const find = (node: Box['parent']): Box['parent'] =>
      node?.name === at ? node : node?.children.map(find).find((one) => one);
    const box = at && find(this.contentImage);
    this.hand.visible = Boolean(box);
    if (!box) return;
    const beads = [box.child<Button>('plus'), box.child<Button>('minus')];
    if (isLess) beads.reverse();
    // At the end of a list, one of the two buttons is disabled.
    const bead = beads.find((one) => one && !one.disabled);
    // Cards and digits are tapped directly, so the hand points below their text.
    const target = bead ?? box.children.find((one) => one instanceof Button) ?? box;
    // The hand comes from the side on which it doesn't cover the value.
    const scaleX = target.name === 'minus' ? -HAND.scale : HAND.scale;
    const side = Math.sign(scaleX);
    // The hand doesn't cover a note below the box, either.
    const isAbove = box.child('note')?.visible;
    const y = isAbove ? 0.3 : bead ? 0.6 : 0.86;
    const place = target.toStage(target.width * (0.5 + 0.1 * side), target.height * y);
    this.hand.set({ ...HAND, ...this.content.fromStage(place.x, place.y), scaleX });
    if (isAbove) this.hand.scaleY = -HAND.scale;
  }

  /** Shows everything smaller on narrow screens, which leaves more room below. */
  protected fit(): void {
    const scale = Math.min(1, stage.width / DESIGN);
    const width = stage.width / scale;
    const height = (stage.height - HEADER - 36) / scale;
    this.content.set({ scale, width, height });
    const side = width > 2000 ? tokens.stage.safeSide : 40;
    const spare = width - 2 * (side - 40) - DESIGN;
    const { tabs, books, rod, plan } = this;
    const { columns } = this;
    const tabWidth = tabs ? columns.tabs + spare * 0.15 + GAP : 0;
    const actions = columns.actions + spare * 0.2;
    const panel = width - 2 * side - tabWidth - actions - GAP;
    const top = rod ? ROD + 16 + GAP : 0;

    if (tabs) {
      const { length } = plan.tabs!.items;
      tabs.node.set({ x: side, y: top });
      tabs.options.height = Math.min(148, (height - top - (length - 1) * 18) / length);
    }
    rod?.node.set({ x: side });
    this.contentImage.set({ x: side + tabWidth, y: top, width: panel, height: height - top });
    const end = this.layoutActions(width - side - actions, actions, top, height);
    this.sample?.node.set({ x: width - side - actions, y: top, width: actions, height: end - top });
    const { mascot, titleLabel } = this;
    const ground = rod ? width - side : side + tabWidth + panel;
    mascot.set({ scale: MASCOT / mascot.height, x: ground - 290, y: 16 - MASCOT });
    this.update();
    tabs?.layout(tabWidth - GAP);
    rod?.layout(width - 2 * side);
    if (!books) return;
    const start = (titleLabel.x + titleLabel.textWidth) / scale + BOOKS.gap;
    const wide = Math.min(BOOKS.width, mascot.x - BOOKS.gap - start);
    books.node.set({ x: mascot.x - BOOKS.gap - wide, y: -BOOKS.height - 28 });
    books.layout(wide);
  }

  /** Gives the title the room that the mascot's speech leaves. */
  private fitTitle(): void {
    const { titleLabel, content, mascot, bubble, books } = this;
    const end = bubble.visible ? bubble.x : mascot.x;
    designOf(titleLabel);
    titleLabel.width = books ? BOOKS.title : (end - BUBBLE.gap) * content.scale - titleLabel.x;
    titleLabel.text = say(this.plan.title);
    quicklyAdaptfontSize(titleLabel);
  }

  /**
   * Places the start button lowest, where the thumb is, and the others above it, but below `top`. Returns the lower edge
   * of the free part above them.
   */
  private layoutActions(x: number, width: number, top: number, height: number): number {
    const { columns: sizes } = this;
    const shown = this.choices.filter((choice) => choice.shown?.() ?? true).length;
    const needed = sizes.start + (shown - 1) * (sizes.others + sizes.gap);
    const room = height - top;
    const gap = needed > room ? GAP : sizes.gap;
    const others = Math.min(sizes.others, (room - sizes.start) / (shown - 1) - gap);
    let bottom = height;
    const start = this.actions.length - 1;
    for (let i = start; i >= 0; i--) {
      const action = this.actions[i]!;
      action.visible = this.choices[i]!.shown?.() ?? true;
      if (!action.visible) continue;
      const high = i === start ? sizes.start : others;
      bottom -= high;
      action.set({ x, y: bottom, width, height: high });
      bottom -= gap;
    }
    const above = this.actions.slice(0, -1);
    const readable = tokens.type.minimum / narrowScale();
    if (sizes === COLUMNS) evenTiles(above, readable);
    // Beside a window the column is narrower, so one long name would make all others small.
    else for (const action of above) evenTiles([action], readable);
    return bottom;
  }

  /** Spreads the visible parts over the panel's height. */
  private layoutPanel(): void {
    const { width, height } = this.contentImage;
    const hasCards = this.plan.blocks.some((block) => 'cards' in block);
    const { window } = this;
    const inner = Math.min(width - 2 * PANEL.side, hasCards ? 1800 : window ? 1700 : 1400);
    // There are no notes below cards.
    const least = hasCards ? ROWS.cards : window ? ROWS.window : ROWS.least;
    let room = height - PANEL.top - PANEL.bottom;
    const shown = this.parts.filter(({ node }) => node.visible);
    let zoom = ZOOM.most;
    const needed = (gap: number) => {
      const heights = shown.map((part) => part.layout(inner, gap, zoom)).filter(Boolean);
      return heights.reduce((sum, one) => sum + one, (heights.length - 1) * gap);
    };
    let y = PANEL.top;
    if (window) {
      const left = (gap: number) => room - needed(gap) - WINDOW_GAP;
      // The window also gets the height that would be empty below a few settings.
      const free = Math.max(Math.min(WINDOW.most, left(least)), left(ROWS.most));
      const high = free < WINDOW.least ? 0 : free;
      window.layout(inner, high);
      window.node.set({ x: (width - inner) / 2, y });
      if (high) {
        y += high + WINDOW_GAP;
        room -= high + WINDOW_GAP;
      }
    }
    while (zoom > 1 && needed(least) > room) zoom = Math.max(1, zoom - ZOOM.step);
    // The height grows evenly with the gap, so one or two steps are enough to find the largest gap that fits.
    let gap: number = ROWS.most;
    for (let over = needed(gap) - room; over > 1 && gap > least; over = needed(gap) - room) {
      gap = Math.max(least, gap - over / (needed(gap) - needed(gap - 1)));
    }
    // The upper parts stay in their place, whatever appears below them.
    for (const part of shown) {
      const high = part.layout(inner, gap, zoom);
      part.node.set({ x: (width - inner) / 2, y });
      if (high) y += high + gap;
    }
  }

  private get beginning(): string {
    const [first = '', ...more] = termsOf(this.plan.sample?.() ?? '');
    let text = first;
    for (const term of more) {
      if (!/^[×÷]/.test(term) && text.length + term.length > MOST_SIGNS) return `${text}…`;
      text += term;
    }
    return text;
  }

  private showBubble(): void {
    this.layoutBubble();
    this.fitTitle();
  }

  private layoutBubble(): void {
    const { bubble, tipLabel, mascot, plan } = this;
    const words = this.message ?? plan.hint;
    // If there is no room for the example beside the panel, the mascot shows it.
    const example =
      (words === undefined &&
        !this.books &&
        !this.sample?.node.visible &&
        !this.window?.node.visible &&
        this.beginning) ||
      '';
    bubble.visible = words !== undefined || example !== '';
    // The other books and the mascot's speech share the place beside the title.
    if (this.books) this.books.node.visible = !bubble.visible;
    mascot.skin = this.message === undefined ? 'common/mascot-happy' : 'common/mascot-think';
    if (!bubble.visible) return;
    const { height, gap } = BUBBLE;
    const room = BUBBLE.width - 48;
    const look = words === undefined ? EXAMPLE : TIP;
    const text = words === undefined ? example : `${say('提示')}: ${say(words)}`;
    const total = measureText(text, look).width;
    const width = words === undefined ? Math.min(room, total) + 96 : Math.min(BUBBLE.width, total + 96);
    bubble.set({ width, height, x: mascot.x - width - gap, y: -height - 8 });
    bubble.child<Image>('ground')!.set({ width, height });
    const tail = bubble.child<Image>('tail')!;
    tail.set({ x: width + 16, y: (height - tail.height) / 2 });
    if (words === undefined) {
      const fontSize = look.fontSize * Math.min(1, room / total);
      return void tipLabel.set({ ...look, fontSize, x: 0, width, height: height - 8, text });
    }
    // Breaks the text into two lines of about the same length.
    const wide = Math.min(room, total / Math.ceil(total / room) + 2 * look.fontSize);
    tipLabel.set({ ...look, x: (width - wide) / 2, width: wide, height: height - 8, text });
  }
}
