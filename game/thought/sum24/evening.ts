import { Animation, Box, Drawing, Image, nth, stage, timers } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { DoubleTap, popIn, shake, Text } from '../../ui';
import { GOAL, type Value } from './exact';
import { LanternButton } from './lantern';
import { LANE, restAfter, Sky, STARS, type Lantern, type Mode } from './rules';

const { color } = tokens;
/** Distances from the stage's lower edge. Lanterns start above the roofs. */
const START = 640;
const PORTER = 610;
export const ROD = 250;
const PLATE = { width: 720, height: 116, y: 152 };
/** The clock and the stars are at the top of the stage. Lanterns only rise up to this distance from the top. */
const TOP = 350;
/** Opacity of the lanterns while they can't be tapped, after several mistakes in a row. */
const RESTING = 0.55;
const MISSED = 3200;

/** A paper sign that shows the sum of the lanterns. */
class Plate extends Box {
  private readonly words = new Text();

  constructor() {
    super();
    const { width, height } = PLATE;
    const sheet = new Drawing();
    sheet.rect(0, 8, width, height, { fill: color.paperEdge, radius: 40 });
    sheet.rect(0, 0, width, height, { fill: color.white, radius: 40 });
    this.words.set({ name: 'sum', font: 'tvhand', size: 78, align: 'center', valign: 'middle' });
    this.words.set({ x: 24, width: width - 48, height });
    this.set({ width, height, mouseEnabled: false }).add(sheet, this.words);
  }

  show(words: string, ink: string = color.ink): void {
    this.words.set({ words, color: ink });
  }

  hide(isHidden: boolean): void {
    this.words.visible = !isHidden;
  }
}

/**
 * The evening sky with its lanterns. Subclasses decide what a tap on a lantern does. Emits 'star' with the position of
 * a new star, 'wind' if a right answer only removes a cloud, and 'clouds' if there may be more of them.
 */
export abstract class Evening extends Box {
  readonly sky: Sky;
  readonly mainPanel = new Box();
  /** The lanterns on the rod. */
  protected readonly front = new Box();
  protected readonly plate = new Plate();
  protected readonly nodes = new Map<Lantern, LanternButton>();
  protected readonly taps = new DoubleTap();
  private readonly roofs = new Image();
  private readonly porter = new Image();
  private isHidden = false;

  constructor(mode: Mode) {
    super();
    this.sky = new Sky(mode, this.room);
    this.roofs.set({ skin: 'bg/sum24-roofs', mouseEnabled: false });
    this.porter.set({ name: 'porter', skin: 'sum24/porter', mouseEnabled: false });
    for (const box of [this, this.mainPanel, this.front]) box.mouseThrough = true;
    this.mainPanel.name = 'mainPanel';
    this.add(this.roofs, this.mainPanel, this.porter, this.front, this.plate);
  }

  /** Handles a tap on a lantern in the sky. */
  protected abstract tap(node: LanternButton): void;
  /** Updates the text of the sign. */
  protected abstract tell(): void;
  /** Called after the result of the last attempt was visible long enough. */
  protected abstract again(): void;

  /** The height up to which a lantern rises. */
  private get room(): number {
    return stage.height - START - TOP;
  }

  lay(): void {
    const { height } = stage;
    this.set({ width: 1080, height });
    for (const box of [this.mainPanel, this.front]) box.set({ width: 1080, height });
    this.roofs.y = height - this.roofs.height;
    this.porter.y = height - PORTER;
    this.plate.set({ x: (1080 - PLATE.width) / 2, y: height - PLATE.y });
    this.sky.height = this.room;
    this.show();
  }

  /** Called for each frame while the game is running. */
  rise(passed: number): void {
    const missed = this.sky.rise(passed);
    this.show();
    if (missed) this.teach(missed);
  }

  /** Hides the numbers during a pause, so that nobody can use it to calculate. */
  hide(isHidden: boolean): void {
    this.isHidden = isHidden;
    this.plate.hide(isHidden);
    for (const node of [...this.mainPanel.children, ...this.front.children])
      if (node instanceof LanternButton) node.hide(isHidden);
  }

  private show(): void {
    const { sky, nodes, mainPanel } = this;
    const { lanterns, hung } = sky;
    for (const lantern of lanterns) {
      let node = nodes.get(lantern);
      if (!node) {
        node = new LanternButton(lantern);
        node.on('press', this, this.press, node);
        nodes.set(lantern, node);
        mainPanel.add(node);
        node.hide(this.isHidden);
        if (!lantern.y) popIn(node);
      }
      if (!node.isAway) node.set(this.placeOf(lantern));
    }
    for (const [lantern, node] of nodes) {
      if (lanterns.includes(lantern) || hung.includes(lantern)) continue;
      nodes.delete(lantern);
      // A lantern that flies away shrinks to a small light.
      node.flyTo({ x: node.x, y: node.y - 60, scale: 0.1, alpha: 0 }, 900, true);
    }
  }

  protected placeOf({ lane, y }: Lantern) {
    return { x: (lane + 0.5) * LANE + 7 * Math.sin(y / 60 + lane), y: stage.height - START - y };
  }

  private press(node: LanternButton): void {
    if (this.taps.repeats(node)) return;
    this.sky.touch();
    if (!this.isReady()) return shake(node);
    if (this.nodes.get(node.lantern) === node) this.tap(node);
  }

  /**
   * Whether a lantern may be tapped. After a single mistake the pupil can continue immediately, after several in a row
   * only when the lanterns have rested.
   */
  protected isReady(): boolean {
    if (this.isExplaining && this.sky.mistakes > 1) return false;
    if (this.isExplaining) this.goOn();
    return true;
  }

  private isExplaining = false;
  private readonly goOn = () => {
    timers.clear(this, this.goOn);
    this.isExplaining = false;
    this.mainPanel.alpha = 1;
    this.again();
    this.show();
    this.tell();
  };

  /** Shows a wrong result for a moment, for example "9 + 8 + 9 = 26". */
  protected explain(text: string): void {
    this.isExplaining = true;
    this.plate.show(text, color.wrongText);
    SoundManager.playSound('common/wrong-1');
    const { sky } = this;
    sky.miss();
    if (sky.mistakes > 1) this.mainPanel.alpha = RESTING;
    this.emit('clouds');
    timers.once(restAfter(sky.mistakes), this, this.goOn);
  }

  /** Shows a solution that the pupil has missed. */
  private teach({ text }: Value): void {
    this.plate.show(`${text} = ${GOAL}`, color.sky);
    timers.once(MISSED, this, this.tell);
  }

  /** These lanterns make 24 and become a star. */
  protected shine(nodes: readonly LanternButton[], text: string): void {
    const place = { x: 540, y: stage.height - PORTER - 110 };
    timers.clear(this, this.tell);
    this.plate.show(text, color.rightText);
    for (const node of nodes) {
      this.nodes.delete(node.lantern);
      node.flyTo({ ...place, scale: 0.4 }, 260, true);
    }
    const { clouds } = this.sky;
    this.sky.shine();
    SoundManager.playSound(nth('sum24/glow', Math.max(1, Math.min(8, this.sky.stars))));
    const right = new Animation().set({ source: 'sum24/sum24_right', anchorX: 0.5, anchorY: 0.5, ...place });
    right.set({ name: 'right', mouseEnabled: false }).once('complete', right, right.destroy);
    this.add(right);
    timers.once(200, right, right.play);
    this.emit(clouds ? 'wind' : 'star', place);
    if (this.sky.stars < STARS) timers.once(1500, this, this.tell);
  }
}
