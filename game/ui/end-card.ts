import { Animation, Box, Image, nth, stage, timers, tween, View, type Node } from '../../engine';
import { tokens } from '../../art/tokens';
import { formateTime } from '../kit/format';
import { SoundManager } from '../kit/SoundManager';
import { Tile } from './buttons';
import { Facts, type Fact } from './facts';
import { Hand } from './hand';
import { LevelBead, type LevelGridSettings } from './level-grid';
import { fitMiddle } from './middle';
import { dropIn, isCalm, popIn } from './motion';
import { Shade } from './shade';
import { Text } from './text';
import type { Words } from './words';

const { color, motion } = tokens;
const WIDTH = 1120;
const HEIGHT = 500;
/** A card with many lines is higher, and one with lines beside its stars wider. */
const LONG_CARD = { lines: 3, width: 1340, height: 570 };
/** Where the card's top lies in the design, and the rod's middle. */
const TOP = 176;
const ROD = 878;
const PITCH = 300;

/** How long a round took, and the best one. */
export interface Times {
  /** Milliseconds. */
  time?: number;
  best?: number;
  /** Without milliseconds. */
  isShort?: boolean;
}

export const timeFacts = ({ time, best, isShort }: Times): Fact[] =>
  (
    [
      ['time', 'common/stopwatch', '用时：', time],
      ['record', 'common/trophy', '历史最高:', best],
    ] as const
  ).flatMap(([name, icon, caption, ms]) =>
    ms === undefined ? [] : { name, icon, caption, value: formateTime(ms, isShort) },
  );

export interface EndSettings extends Times {
  isWon: boolean;
  /** 0 to 3; without it no stars are shown. */
  stars?: number;
  /** In place of the times. */
  facts?: readonly Fact[];
  title?: Words;
  /** For a lost round: how near it was, or what to try. */
  note?: Words;
  /** A tap beside the card puts it away, to look at the round's end once more; the golden bead stays at hand. */
  canLook?: boolean;
  /** Games with levels show them on a rod; the next one is the golden bead. */
  levels?: Pick<LevelGridSettings, 'count' | 'stars' | 'state' | 'wonMark'> & { level: number };
  /** Other words on the button that leaves. */
  out?: Words;
  /** A further button above the one that leaves. */
  more?: Node;
  /** Other words on the golden bead; null leaves only the way back. */
  go?: Words | null;
  /** The golden bead is this level once more, also after a win; the next one waits beside it. */
  again?: boolean;
}

/** The level to play now, or 'leave' for the screen before the round. */
export type EndChoice = number | 'leave';

class GameOverView extends View {
  private readonly shade = new Shade();
  private readonly card = new Box();
  private readonly rod = new Box();
  private readonly bar = new Image();
  private readonly hand = new Hand();
  private gold?: Tile;
  private isAway = false;
  private isChosen = false;

  constructor(
    private readonly settings: EndSettings,
    private readonly done: (choice: EndChoice) => void,
  ) {
    super();
    this.name = 'endCard';
    if (settings.canLook) this.shade.on('click', this, this.putAway);
    this.add(this.shade, this.rod, this.card);
    this.addCard();
    this.addRod();
    this.on('resize', this, this.fit);
    this.on('added', this, this.open);
  }

  override onBack(): void {
    this.choose('leave');
  }

  private addCard(): void {
    const { width, height } = this.cardSize;
    const lower = (height - HEIGHT) * 0.75;
    const { isWon, stars, title = isWon ? '过关啦！' : '差一点点！', note, levels, more } = this.settings;
    const ground = new Image();
    ground.set({ skin: 'common/card-on-night', width, height });
    const mascot = new Animation();
    mascot.set({ source: isWon ? 'common/cheer' : 'common/oops', name: 'mascot', anchorX: 0.5, anchorY: 1 });
    mascot.set({ x: width / 2, y: 146, scale: 1.02, mouseEnabled: false });
    const words = new Text();
    words.set({ name: 'title', words: title, font: 'title', size: 92, align: 'center' });
    words.set({ valign: 'middle', x: 60, y: 156, width: more ? 700 : width - 120, height: 110 });
    this.card.set({ width, height });
    this.card.add(ground, mascot, words);
    if (!isCalm()) mascot.play();

    const facts = this.facts;
    const { out } = this.settings;
    const tile = new Tile({ name: 'leave', words: out ?? (levels ? '选关' : '返回'), size: 42 });
    if (!out) tile.icon = levels ? 'list' : 'back';
    const isEnd = this.settings.go === null;
    const wide = more ? 290 : 210;
    const middle = (note === undefined || !facts.length ? 361 : 417) + lower;
    tile.set({ width: wide, height: 122, x: width - (isEnd ? 0 : wide) - 44, y: middle - 61, visible: !isEnd });
    if (more) this.card.add(more.set({ width: wide, height: 122, x: tile.x, y: 160 }));
    tile.on('click', this, this.choose, 'leave');
    this.card.add(tile);
    let left = 44;
    if (stars !== undefined) {
      this.addStars(stars, left);
      left += 455;
    }
    const room = tile.x - left - 24;
    if (note !== undefined || !facts.length) {
      const text = new Text();
      text.set({ words: note ?? '', flows: true, size: 40, color: color.inkSoft, align: 'center', valign: 'middle' });
      // Above the facts it stands below the title, else in their place.
      const place = facts.length
        ? { x: 60, y: 260, width: width - 120, height: 90 }
        : { x: left + 12, y: 280, width: room - 24, height: 170 };
      this.card.add(text.set(place));
    }
    if (!facts.length) return;
    const size = this.isLong ? 50 : 56;
    const step = this.isLong ? 62 : 86;
    const lines = new Facts(facts, size);
    this.card.add(
      lines.set({ x: left, y: middle - (step * facts.length) / 2, width: room, height: step * facts.length }),
    );
  }

  private get isLong(): boolean {
    const { facts } = this;
    return facts.length >= LONG_CARD.lines || (facts.length > 0 && this.settings.note !== undefined);
  }

  private get cardSize() {
    const isWide = this.facts.length > 0 && this.settings.stars !== undefined;
    return { width: isWide ? LONG_CARD.width : WIDTH, height: this.isLong ? LONG_CARD.height : HEIGHT };
  }

  private get facts(): readonly Fact[] {
    return this.settings.facts ?? timeFacts(this.settings);
  }

  /** They fly in one after the other, each a note higher. */
  private addStars(stars: number, x: number): void {
    const { height } = this.cardSize;
    const animation = new Animation();
    animation.set({
      source: `common/stars-${Math.min(3, stars) as 0 | 1 | 2 | 3}`,
      x: x - 20,
      y: 214 + (height - HEIGHT) / 2,
      mouseEnabled: false,
    });
    animation.name = 'stars';
    this.card.add(animation);
    if (isCalm()) return void (animation.time = animation.duration);
    timers.once(motion.panelIn, animation, () => animation.play());
    for (let i = 0; i < stars; i++) {
      const lands = motion.panelIn + 100 + i * motion.starGap + motion.star * 0.8;
      timers.once(lands, this, () => SoundManager.playSound(nth('common/star', i + 1)));
    }
  }

  /** The level rod runs through the whole screen. */
  private addRod(): void {
    const { isWon, levels, again, go } = this.settings;
    const level = levels?.level ?? 1;
    const hasNext = isWon && levels !== undefined && level < levels.count;
    const next = hasNext && !again ? level + 1 : level;
    const label: Words = go === null ? '返回' : (go ?? (next > level ? '下一关' : '再玩一次'));
    this.bar.set({ skin: 'common/stepper-rod', height: 26, y: -12 });
    this.rod.add(this.bar);
    const gold = new Tile({
      name: go === null ? 'leave' : 'next',
      look: 'gold',
      size: 72,
      width: 560,
      height: 180,
      words: levels ? '' : label,
    });
    gold.set({ anchorX: 0.5, anchorY: 0.5 });
    gold.on('click', this, this.choose, go === null ? 'leave' : next);
    if (levels) {
      for (let i = -4; i <= 4; i++) {
        const one = next + i;
        if (!i || one < 1 || one > levels.count) continue;
        const bead = new LevelBead(levels.wonMark);
        const won = levels.stars(one);
        const state = levels.state?.(one) ?? (won ? 'won' : hasNext && one === level + 1 ? 'open' : 'closed');
        const isOpen = state !== 'closed';
        // Golden is only the bead in the middle.
        bead.show(one, state === 'next' ? 'open' : state, won);
        bead.set({ x: Math.sign(i) * 430 + (i - Math.sign(i)) * PITCH, y: 4, scale: 0.94 });
        if (isOpen) bead.on('click', this, this.choose, one);
        this.rod.add(bead);
      }
      const [number, words] = [new Text(), new Text()];
      number.set({
        words: next,
        font: 'tvhand',
        size: 118,
        align: 'center',
        valign: 'middle',
        width: 560,
        height: 106,
        y: 18,
      });
      words.set({
        words: label,
        font: 'title',
        size: 56,
        align: 'center',
        valign: 'middle',
        x: 90,
        y: 124,
        width: 380,
        height: 62,
      });
      for (const part of [number, words]) gold.add(part.set({ mouseEnabled: false }));
      gold.height = 226;
    }
    this.gold = gold;
    this.rod.add(gold, this.hand);
    this.hand.pointAt(170, 40);
    popIn(gold, 200);
  }

  private fit(): void {
    const { width, height } = this;
    const portrait = height > width;
    const top = portrait ? (height - 1080) / 2 : 0;
    fitMiddle(this.card, { width, height: this.cardSize.height + TOP }, { top: TOP, side: 40 });
    this.card.y += top;
    const scale = Math.min(1, width / 1000);
    this.rod.set({ x: width / 2, y: top + ROD, scale });
    if (this.isAway) this.rod.set({ x: width - 220 * scale, y: height - 86 * scale, scale: 0.6 * scale });
    this.bar.set({ x: -width / scale / 2, width: width / scale });
    this.bar.visible = this.settings.levels !== undefined && !this.isAway;
  }

  private putAway(): void {
    const { shade, card, rod, gold } = this;
    this.isAway = true;
    shade.visible = card.visible = false;
    for (const part of rod.children) part.visible = part === gold;
    const { x, y } = rod;
    this.fit();
    const { x: endX, y: endY } = rod;
    rod.set({ x, y });
    tween(rod, { x: endX, y: endY }, 750, 'backOut');
  }

  private open(): void {
    this.fit();
    const { isWon } = this.settings;
    SoundManager.playSound(isWon ? 'common/win' : 'common/lose');
    dropIn(this.card);
    if (!isWon || isCalm()) return;
    const snippets = new Animation();
    snippets.set({ source: 'common/snippets', centerX: 0, y: 0, scale: 1.5, mouseEnabled: false });
    snippets.once('complete', snippets, snippets.destroy);
    this.insert(snippets, 1);
    snippets.play();
  }

  private choose(choice: EndChoice): void {
    if (this.isChosen) return;
    this.isChosen = true;
    this.mouseEnabled = false;
    tween<View>(this, { alpha: 0 }, motion.panelOut, 'linear', () => this.destroy());
    this.done(choice);
  }
}

/** Ends a round over its last picture: stars, times, and what to play next. */
export const showEnd = (settings: EndSettings): Promise<EndChoice> =>
  new Promise((resolve) => void stage.views.add(new GameOverView(settings, resolve)));
