import { Animation, Box, Image } from '../../engine';
import { tokens } from '../../art/tokens';
import type { Tile } from './buttons';
import { Facts, type Fact } from './facts';
import { isCalm } from './motion';
import { Text } from './text';
import type { Words } from './words';

const { color, type } = tokens;
/** The mascot stands on the card's edge. */
const MASCOT = 196;
const PAD = 46;
const GAP = 28;
const STAR = { size: 68, pitch: 84 };

export interface ResultSettings {
  title: Words;
  mascot: 'happy' | 'cheer' | 'think' | 'oops';
  /** Why it ended as it did, or what to look at next. */
  note?: Words;
  /** 0 to 3, as the library shows them for its game; without it no stars are shown. */
  stars?: number;
  facts: readonly Fact[];
  /** From the left; the golden bead stands last. */
  buttons: readonly Tile[];
}

/** Sums a round up: the mascot on the edge, the facts in lines, and what to do now. Place and size are the screen's. */
export class ResultCard extends Box {
  private readonly card = new Image();
  private readonly figure = new Image();
  private readonly title = new Text();
  private readonly note = new Text();
  private readonly stars = new Box();
  private readonly facts: Facts;

  constructor(private readonly settings: ResultSettings) {
    super();
    const { title, mascot, note = '', stars, facts, buttons } = settings;
    this.card.skin = 'common/card-on-night';
    this.figure.set({
      name: 'remark',
      skin: `common/mascot-${mascot}`,
      centerX: 0,
      y: -MASCOT - 10,
      mouseEnabled: false,
    });
    this.title.set({ name: 'title', words: title, font: 'title', size: 76, align: 'center', valign: 'middle' });
    this.note.set({ name: 'note', words: note, flows: true, align: 'center', valign: 'middle', color: color.inkSoft });
    this.stars.set({ name: 'stars', width: 2 * STAR.pitch + STAR.size, centerX: 0, visible: stars !== undefined });
    for (let i = 0; i < 3; i++) {
      const skin = i < (stars ?? 0) ? 'common/star-on' : 'common/star-off-paper';
      this.stars.add(new Image().set({ skin, x: i * STAR.pitch, width: STAR.size, height: STAR.size }));
    }
    this.stars.mouseEnabled = false;
    this.facts = new Facts(facts);
    this.add(this.card, this.figure, this.title, this.note, this.stars, this.facts, ...buttons);
    this.on('resize', this, this.lay);
  }

  /** Paper snippets for a round that went well. */
  celebrate(): void {
    if (this.settings.mascot !== 'cheer' || isCalm()) return;
    const snippets = new Animation();
    snippets.set({ source: 'common/snippets', anchorX: 0.5, centerX: 0, y: -MASCOT - 150, mouseEnabled: false });
    snippets.once('complete', snippets, snippets.destroy);
    this.insert(snippets, 0);
    snippets.play();
  }

  protected lay(): void {
    if (!this.hasBox) return;
    const { width, height, settings, card, title, note, stars, facts } = this;
    const inner = width - 2 * PAD;
    card.set({ width, height });
    title.set({ x: PAD, y: 84, width: inner, height: 100 });
    // Narrow cards are about the facts alone.
    note.set({ x: PAD, y: 176, width: inner, height: 64, size: type.size.body, visible: width >= 640 });
    const bottom = height - 44 - (settings.buttons.length ? 126 : 0);
    stars.y = settings.note === undefined || !note.visible ? 190 : 242;
    const top = stars.y + (stars.visible ? STAR.size + 10 : 4);
    facts.set({ x: PAD, y: top, width: inner, height: bottom - 24 - top });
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
