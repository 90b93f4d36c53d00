import { Animation, Box, Image, stage } from '../../engine';
import { tokens } from '../../art/tokens';
import type { Tile } from './buttons';
import { Facts, type Fact } from './facts';
import { isCalm, popIn } from './motion';
import { Text } from './text';
import type { Words } from './words';

const { color, motion, type } = tokens;
/** Height of the mascot above the card's edge, on which it stands. */
const MASCOT = 196;
const PAD = 46;
const GAP = 28;
/**
 * Stars across the card's upper edge. `x` is the distance of a star's centre from the card's middle, `y` its height
 * above the edge.
 */
const STARS = [
  { x: -262, y: 12, size: 230, rotation: -12 },
  { x: 0, y: 50, size: 290, rotation: 0 },
  { x: 262, y: 12, size: 230, rotation: 12 },
] as const;
/** The mascot beside a card with stars, on the hill. `hill` is its distance from the lower edge of the stage. */
const BESIDE = { width: 430, height: 346, gap: 14, edge: 28, hill: 214 };
/** Narrower cards show no note, and no mascot beside the stars. */
const NARROW = 640;

export interface ResultSettings {
  title: Words;
  mascot: 'happy' | 'cheer' | 'think' | 'oops';
  /** Why the round ended like this, or what to look at next. */
  note?: Words;
  /** 0 to 3, as the library shows them for the game. Without stars, the mascot is in their place. */
  stars?: number;
  facts: readonly Fact[];
  /** Buttons from left to right. The golden one is last. */
  buttons: readonly Tile[];
}

/**
 * Sums up a round: stars or the mascot on the upper edge, the facts in lines, and buttons to go on. The screen sets the
 * card's position and size.
 */
export class ResultCard extends Box {
  private readonly card = new Image();
  private readonly figure = new Image();
  private readonly title = new Text();
  private readonly note = new Text();
  private readonly stars = new Box();
  private readonly facts: Facts;

  constructor(private readonly settings: ResultSettings) {
    super();
    const { title, mascot, note = '', stars = 0, facts, buttons } = settings;
    this.card.skin = 'common/card';
    this.figure.set({ name: 'remark', mouseEnabled: false });
    this.figure.skin = stars ? `common/large-mascot-${mascot}` : `common/mascot-${mascot}`;
    this.title.set({ name: 'title', words: title, font: 'title', size: 76, align: 'center', valign: 'middle' });
    this.note.set({ name: 'note', words: note, flows: true, align: 'center', valign: 'middle', color: color.inkSoft });
    this.stars.set({ name: 'stars', visible: stars > 0 });
    STARS.forEach(({ x, y, size, rotation }, i) => {
      const isOn = i < stars;
      const star = new Image().set({
        skin: isOn ? 'common/large-star-on' : 'common/large-star-off',
        x,
        y: -y,
        rotation,
      });
      this.stars.add(star.set({ width: size, height: size * 1.04, anchorX: 0.5, anchorY: 0.5 }));
      if (isOn && !isCalm()) popIn(star, motion.panelIn / 2 + i * motion.starGap);
    });
    this.stars.mouseEnabled = false;
    this.facts = new Facts(facts);
    this.add(this.figure, this.card, this.title, this.note, this.stars, this.facts, ...buttons);
    // Without stars the mascot is in front of the card, because it stands on the card's edge.
    if (!stars) this.add(this.figure);
    this.on('resize', this, this.lay);
  }

  /** Throws paper snippets if the round went well. */
  celebrate(): void {
    if (this.settings.mascot !== 'cheer' || isCalm()) return;
    const snippets = new Animation();
    snippets.set({ source: 'common/snippets', anchorX: 0.5, centerX: 0, y: -MASCOT - 150, mouseEnabled: false });
    snippets.once('complete', snippets, snippets.destroy);
    this.insert(snippets, 0);
    snippets.play();
  }

  /** For a card that has its place: beside stars the mascot stands on the hill, as large as there is room for it. */
  greet(): void {
    const { stars, figure } = this;
    if (!stars.visible) return;
    const { gap, edge, hill } = BESIDE;
    const { x, y } = this.fromStage(edge, stage.height - hill);
    const width = Math.min(BESIDE.width, -x - gap);
    const height = (width / BESIDE.width) * BESIDE.height;
    figure.set({ width, height, x: -width - gap, y: y - height });
  }

  protected lay(): void {
    if (!this.hasBox) return;
    const { width, height, settings, card, figure, title, note, stars, facts } = this;
    const inner = width - 2 * PAD;
    const isNarrow = width < NARROW;
    const hasStars = stars.visible;
    card.set({ width, height });
    stars.set({ x: width / 2, scale: isNarrow ? 0.6 : 1 });
    if (hasStars) figure.visible = !isNarrow;
    else figure.set({ x: (width - figure.width) / 2, y: -MASCOT - 10 });
    const top = hasStars && !isNarrow ? 112 : 84;
    title.set({ x: PAD, y: top, width: inner, height: 100 });
    note.set({ x: PAD, y: top + 92, width: inner, height: 64, size: type.size.body, visible: !isNarrow });
    const bottom = height - 44 - (settings.buttons.length ? 126 : 0);
    const first = top + (settings.note === undefined || isNarrow ? 110 : 162);
    facts.set({ x: PAD, y: first, width: inner, height: bottom - 24 - first });
    const shown = settings.buttons.filter(({ visible }) => visible);
    const share = (inner - GAP * (shown.length - 1)) / (shown.length === 1 ? 1 : shown.length + 0.25);
    let x = PAD;
    shown.forEach((button, i) => {
      const isGold = button.look === 'gold';
      const wide = i === shown.length - 1 && shown.length > 1 ? share * 1.25 : share;
      button.set({ x, y: bottom + (isGold ? 0 : 8), width: wide, height: isGold ? 140 : 126 });
      x += wide + GAP;
    });
  }
}
