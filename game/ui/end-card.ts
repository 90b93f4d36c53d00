import { Animation, Box, Drawing, Image, nth, Photo, stage, timers, tween, View, type Node } from '../../engine';
import { tokens } from '../../art/tokens';
import { formateTime } from '../kit/format';
import { SoundManager } from '../kit/SoundManager';
import { Tile } from './buttons';
import { sideEdge } from './edges';
import { EndGround } from './end-ground';
import { FactStrip, type Fact } from './facts';
import { Hand } from './hand';
import { LevelBead, type LevelGridSettings } from './level-grid';
import { fitMiddle } from './middle';
import { dropIn, fadeIn, isCalm, popIn } from './motion';
import { Text } from './text';
import type { Words } from './words';

const { color, motion } = tokens;
/** Area for title, stars, facts and photo. Upright pages show them below each other. */
const CARD = { width: 1920, height: 780 };
const UPRIGHT = { width: 1080, height: 1330 };
/** Distance from the lower edge of the screen to the middle of the rod with the levels. */
const ROD = 168;
const PITCH = 300;
/** Size of the golden button in games without levels. */
const BEAD = { width: 620, height: 200 };
/**
 * By default, the photo shows the middle of the round, below its top bar. A photo of a few figures shows at least
 * `least` of that width, and `air` pixels around them.
 */
const FRAME = { width: 1680, top: 130, border: 24, turn: 3, least: 0.4, air: 60 };
/** Width of the photo's pixels. */
const SHARP = 840;

/** Time that a round took, and the best time. */
export interface Times {
  /** Both times are in milliseconds. */
  time?: number;
  best?: number;
  /** Whether times are shown without milliseconds. */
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
  /** 0 to 3. If unset, no stars are shown. In some games a lost round earns stars, too. */
  stars?: number;
  /** Whether a lost round shows three small grey stars. */
  showsLostStars?: boolean;
  /** Facts to show instead of the times. */
  facts?: readonly Fact[];
  title?: Words;
  /** Text after a lost round: how much was missing, or what to try. */
  note?: Words;
  /**
   * Whether a tap on the photo or the background shows the end of the round once more. The golden button stays visible.
   */
  canLook?: boolean;
  /** Levels to show on a rod. The next one is the golden button. */
  levels?: Pick<LevelGridSettings, 'count' | 'stars' | 'state' | 'wonMark'> & {
    level: number;
    /** The level to play after a win. Default: the following one. */
    next?: number;
  };
  /** Text of the button that leaves, instead of the usual one. */
  out?: Words;
  /** A further button beside the golden one. */
  more?: Node;
  /** Figures to show in the photo, which is then taken from closer. */
  posing?: readonly Node[];
  /** Text of the golden button, instead of the usual one. With null the pupil can only go back. */
  go?: Words | null;
  /** Whether the golden button plays this level once more, even after a win. The next level is then beside it. */
  again?: boolean;
}

/** The level to play now, or 'leave' to return to the screen before the round. */
export type EndChoice = number | 'leave';

const topBars = (node: Node): readonly Node[] => (node.name === 'topBar' ? [node] : node.children.flatMap(topBars));

type Area = Node['stageBox'];

/** Returns the part of `whole` with the same proportions that shows these nodes as large as possible. */
function closeUp(nodes: readonly Node[], whole: Area): Area {
  const boxes = nodes.map((node) => node.stageBox);
  const [left, top] = [Math.min(...boxes.map(({ x }) => x)), Math.min(...boxes.map(({ y }) => y))];
  const right = Math.max(...boxes.map(({ x, width }) => x + width));
  const bottom = Math.max(...boxes.map(({ y, height }) => y + height));
  const needed = Math.max((right - left + 2 * FRAME.air) / whole.width, (bottom - top + 2 * FRAME.air) / whole.height);
  const most = Math.min(stage.width / whole.width, stage.height / whole.height);
  const share = Math.min(most, Math.max(FRAME.least, needed));
  const [width, height] = [whole.width * share, whole.height * share];
  const within = (from: number, size: number, middle: number, length: number) =>
    Math.min(from + size - length, Math.max(from, middle - length / 2));
  // Figures may also stand at the edge of a wide screen, or behind the top bar, which the photo doesn't show.
  const x = within(0, stage.width, (left + right) / 2, width);
  const y = within(0, stage.height, (top + bottom) / 2, height);
  return { x, y, width, height };
}

class GameOverView extends View {
  private readonly ground: EndGround;
  private readonly card = new Box();
  /** The stars, or the mascot in their place. */
  private readonly hero = new Box();
  private readonly rod = new Box();
  private readonly bar = new Image();
  private readonly hand = new Hand();
  private readonly out = new Tile({ name: 'leave', size: 44, width: 216, height: 108 });
  /** Figures on the hill, beside the golden button. */
  private readonly friends: Node[] = [];
  private readonly photo?: Box;
  private readonly strip?: FactStrip;
  private readonly isUpright = stage.height > stage.width;
  /** Part of the stage that the photo shows. */
  private readonly frame: Area;
  private gold?: Tile;
  private isAway = false;
  private isChosen = false;

  constructor(
    private readonly settings: EndSettings,
    private readonly done: (choice: EndChoice) => void,
  ) {
    super();
    this.name = 'endCard';
    const { isWon, canLook, posing = [] } = settings;
    const width = Math.min(FRAME.width, stage.width);
    const height = this.isUpright ? width : stage.height - FRAME.top;
    const whole = { x: (stage.width - width) / 2, y: FRAME.top, width, height };
    this.frame = posing.length ? closeUp(posing, whole) : whole;
    this.photo = this.takePhoto();
    this.ground = new EndGround(isWon ? 'bg/round-won' : 'bg/round-lost');
    const { facts = timeFacts(settings) } = settings;
    if (facts.length) this.strip = new FactStrip(facts);
    this.add(this.ground, this.rod, this.card, this.out);
    if (canLook) {
      this.ground.onTap(() => this.putAway());
      this.photo?.on('click', this, this.putAway);
    }
    this.addCard();
    this.addRod();
    this.on('resize', this, this.fit);
    this.on('added', this, this.open);
  }

  override onBack(): void {
    this.choose('leave');
  }

  /** Takes a photo of the round's last picture. */
  private takePhoto(): Box | undefined {
    const { width, height } = this.frame;
    // A board that hangs from the top bar would be cut off.
    const bars = topBars(stage.views).filter(({ veiled }) => !veiled);
    for (const bar of bars) bar.veiled = true;
    const picture = Photo.take(this.frame, Math.min(1, SHARP / width));
    for (const bar of bars) bar.veiled = false;
    if (!picture) return undefined;
    const { border } = FRAME;
    const inner = this.isUpright ? { width: 500, height: 500 } : { width: 708, height: (708 / width) * height };
    const [wide, high] = [inner.width + 2 * border, inner.height + 2 * border];
    const paper = new Drawing();
    paper.rect(0, 12, wide, high, { fill: color.paperEdge, radius: 30 });
    paper.rect(0, 0, wide, high, { fill: color.white, radius: 30 });
    picture.set({ x: border, y: border, ...inner });
    const photo = new Box().add(paper, picture);
    photo.set({ name: 'photo', width: wide, height: high, anchorX: 0.5, anchorY: 0.5 });
    return photo;
  }

  private addCard(): void {
    const { settings, card, photo, strip, isUpright } = this;
    const { isWon, stars = 0, title = isWon ? '过关啦！' : '差一点点！', note } = settings;
    card.set({ ...(isUpright ? UPRIGHT : CARD), mouseThrough: true });
    const middle = this.middle;
    const words = new Text();
    words.set({ name: 'title', words: title, font: 'title', size: 132, align: 'center', valign: 'middle' });
    words.set({ x: middle - 440, y: isUpright ? 0 : 40, width: 880, height: 158, mouseEnabled: false });
    const hasStars = stars > 0;
    const { hero } = this;
    hero.set({ width: 940, height: 470, anchorX: 0.5, anchorY: 0.5, x: middle, mouseEnabled: false });
    if (photo) {
      const isTaped = !hasStars;
      const at = isUpright ? { x: middle, y: UPRIGHT.height - photo.height / 2 } : { x: 1484, y: isTaped ? 450 : 508 };
      card.add(photo.set({ ...at, rotation: FRAME.turn }));
      if (isTaped) {
        const tape = new Image().set({ skin: 'common/tape-blue', x: photo.width / 2 - 110, y: -28, rotation: -3 });
        photo.add(tape);
      } else if (!isUpright) this.addMascot(photo);
    }
    card.add(words, hero);
    if (hasStars) this.addStars(Math.min(3, stars) as 1 | 2 | 3);
    else if (isWon) this.addFigure('common/feast', 470, 1.1);
    else this.addComfort(note);
    if (strip) card.add(strip.set({ anchorX: 0.5, x: middle }));
  }

  /** Horizontal centre of title, stars and facts: beside the photo, or in the middle of the screen. */
  private get middle(): number {
    if (this.isUpright) return UPRIGHT.width / 2;
    return this.photo ? 590 : CARD.width / 2;
  }

  /** Lets the stars fly in one after another, each with a higher note. */
  private addStars(stars: 1 | 2 | 3): void {
    const animation = new Animation();
    animation.set({ name: 'stars', source: `common/stars-${stars}` });
    this.hero.add(animation);
    if (isCalm()) return void (animation.time = animation.duration);
    timers.once(motion.panelIn, animation, () => animation.play());
    for (let i = 0; i < stars; i++) {
      const lands = motion.panelIn + 100 + i * motion.starGap + motion.star * 0.8;
      timers.once(lands, this, () => SoundManager.playSound(nth('common/star', i + 1)));
    }
  }

  /** Places the mascot on the photo's upper edge, once the stars are there. After a lost round, it doesn't cheer. */
  private addMascot(photo: Box): void {
    const { isWon, stars = 0 } = this.settings;
    const mascot = new Animation();
    // The comforting mascot is larger in its picture.
    mascot.set(isWon ? { source: 'common/cheer', scale: 0.94 } : { source: 'common/comfort', scale: 0.76 });
    mascot.set({ name: 'mascot', anchorX: 0.5, anchorY: 370 / 380, mouseEnabled: false });
    photo.add(mascot.set({ x: photo.width / 2, y: 34 }));
    const comes = motion.panelIn + stars * motion.starGap + motion.star;
    popIn(mascot, isCalm() ? 0 : comes);
    if (!isCalm()) timers.once(comes, mascot, () => mascot.play());
  }

  /** Shows the mascot in place of stars. */
  private addFigure(source: 'common/feast' | 'common/comfort', x: number, scale = 1): void {
    const figure = new Animation();
    figure.set({ source, name: 'mascot', anchorX: 0.5, anchorY: 0.5, x, y: 235, scale });
    this.hero.add(figure);
    popIn(figure, isCalm() ? 0 : motion.panelIn);
    if (isCalm()) figure.time = figure.duration;
    else timers.once(motion.panelIn, figure, () => figure.play());
  }

  /** Shows the mascot after a lost round. It says how much was missing, or what to try. */
  private addComfort(note?: Words): void {
    this.addFigure('common/comfort', note === undefined ? 470 : 204, 1.04);
    if (note !== undefined) {
      const bubble = new Box().set({ x: 484, y: 150, width: 456, height: 210, anchorY: 0.24 });
      const [paper, tail, words] = [new Image(), new Image(), new Text()];
      paper.set({ skin: 'common/bubble', width: 456, height: 218 });
      tail.set({ skin: 'common/bubble-tail', x: -50, y: 30 });
      words.set({ name: 'note', words: note, font: 'title', size: 66, flows: true, align: 'center', valign: 'middle' });
      words.set({ x: 34, y: 16, width: 388, height: 178 });
      this.hero.add(bubble.add(tail, paper, words));
      popIn(bubble, isCalm() ? 0 : motion.panelIn + 200);
    }
    if (!this.settings.showsLostStars) return;
    for (let i = 0; i < 3; i++) {
      const star = new Image().set({ skin: 'common/star-off-paper', x: 592 + i * 84, y: 336, width: 72, height: 75 });
      this.hero.add(star);
    }
  }

  /** Shows what to play next. The rod with the levels crosses the whole screen. */
  private addRod(): void {
    const { isWon, levels, again, go, more, out } = this.settings;
    const level = levels?.level ?? 1;
    const hasNext = isWon && levels !== undefined && level < levels.count;
    const next = hasNext && !again ? (levels.next ?? level + 1) : level;
    const label: Words = go === null ? '返回' : (go ?? (next > level ? '下一关' : '再玩一次'));
    this.out.set({
      words: out ?? (levels ? '选关' : '返回'),
      icon: levels && !out ? 'list' : '',
      visible: go !== null,
    });
    this.out.on('click', this, this.choose, 'leave');
    this.bar.set({ skin: 'common/stepper-rod', height: 26, y: -12, visible: levels !== undefined });
    this.rod.add(this.bar);
    const gold = new Tile({ name: go === null ? 'leave' : 'next', look: 'gold', size: 84, ...BEAD });
    gold.set({ anchorX: 0.5, anchorY: 0.5, words: levels ? '' : label });
    gold.on('click', this, this.choose, go === null ? 'leave' : next);
    if (levels) {
      for (let i = -4; i <= 4; i++) {
        const one = next + i;
        if (!i || one < 1 || one > levels.count) continue;
        const bead = new LevelBead(levels.wonMark);
        const won = levels.stars(one);
        const state = levels.state?.(one) ?? (won ? 'won' : hasNext && one === level + 1 ? 'open' : 'closed');
        const isOpen = state !== 'closed';
        // Only the button in the middle is golden.
        bead.show(one, state === 'next' ? 'open' : state, won);
        bead.set({ x: Math.sign(i) * 430 + (i - Math.sign(i)) * PITCH, y: 4, scale: 0.94 });
        if (isOpen) bead.on('click', this, this.choose, one);
        this.rod.add(bead);
      }
      const [number, words] = [new Text(), new Text()];
      const centred = { align: 'center', valign: 'middle', mouseEnabled: false } as const;
      number.set({ words: next, font: 'tvhand', size: 118, ...centred, y: 18, width: 560, height: 106 });
      words.set({ words: label, font: 'title', size: 56, ...centred, x: 90, y: 124, width: 380, height: 62 });
      gold.add(number, words).set({ width: 560, height: 226 });
    } else {
      const chick = new Image().set({ skin: 'common/chick' });
      const friend = more?.set({ width: 290, height: 122 }) ?? new Image().set({ skin: 'common/rabbit' });
      this.friends.push(chick, friend);
      for (const one of this.friends)
        this.rod.add(one.set({ anchorX: 0.5, anchorY: 0.5, mouseEnabled: one === more || undefined }));
    }
    this.gold = gold;
    this.rod.add(gold, this.hand);
    this.hand.pointAt(levels ? 170 : 196, 40);
    popIn(gold, 200);
  }

  private fit(): void {
    const { width, height } = this;
    const { card, hero, rod, strip, isUpright, ground, out } = this;
    // The title is below the corner buttons on narrow screens, and beside them on wide ones.
    const top = isUpright ? 150 : 130 * Math.min(1, Math.max(0, (CARD.width - width) / 480));
    fitMiddle(card, { width, height }, { top, bottom: isUpright ? 330 : 300, side: 0 });
    strip?.lay(1010, card.scale);
    // Two rows of facts need some of the stars' height.
    const isHigh = strip !== undefined && strip.height > 100;
    strip?.set({ y: isUpright ? 580 : isHigh ? 620 : 674 });
    const { isWon, stars } = this.settings;
    const isFeast = isWon && !stars;
    hero.set(isHigh ? { y: isFeast ? 372 : 402, scale: 0.88 } : { y: 432, scale: 1 });
    // The feasting mascot is the highest one. Its feet must stay above the time.
    if (isUpright) hero.y -= isFeast && !isHigh ? 96 : 40;
    const { middle } = this;
    ground.shine(card.x + middle * card.scale, card.y + (isUpright ? 380 : 420) * card.scale, card.scale);
    out.set({ x: width - out.width - sideEdge(), y: 32 });
    const scale = Math.min(1, width / 1000);
    rod.set({ x: width / 2, y: height - ROD * (isUpright ? 1.2 : 1), scale });
    if (this.isAway) rod.set({ x: width - 220 * scale, y: height - 86 * scale, scale: 0.6 * scale });
    this.bar.set({ x: -width / scale / 2, width: width / scale });
    const far = BEAD.width / 2 + (width / scale - BEAD.width) * 0.3;
    this.friends.forEach((friend, i) => friend.set({ x: i ? far : -far, y: 6 }));
  }

  /** Place and size at which the photo covers the part of the stage that it shows. */
  private get overRound() {
    const { card, frame, photo } = this;
    return {
      x: (frame.x + frame.width / 2 - card.x) / card.scale,
      y: (frame.y + frame.height / 2 - card.y) / card.scale,
      scale: frame.width / (photo!.width - 2 * FRAME.border) / card.scale,
      rotation: 0,
    };
  }

  /** Shows the end of the round again, with the golden button in a corner. */
  private putAway(): void {
    if (this.isAway) return;
    const { ground, card, rod, gold, photo, out } = this;
    this.isAway = true;
    ground.visible = out.visible = false;
    for (const part of card.children) part.visible = part === photo;
    for (const part of rod.children) part.visible = part === gold;
    if (photo && !isCalm()) {
      photo.mouseEnabled = false;
      tween<Box>(photo, this.overRound, 300, 'cubicOut', () => (card.visible = false));
    } else card.visible = false;
    const { x, y } = rod;
    this.fit();
    const { x: endX, y: endY } = rod;
    rod.set({ x, y });
    tween<Box>(rod, { x: endX, y: endY }, 750, 'backOut');
  }

  private open(): void {
    this.fit();
    const { isWon } = this.settings;
    SoundManager.playSound(isWon ? 'common/win' : 'common/lose');
    if (isCalm()) return fadeIn(this);
    const { ground, card, rod, photo, out, strip } = this;
    ground.fadeIn(motion.panelIn);
    fadeIn(rod, motion.panelIn);
    fadeIn(out, motion.panelIn);
    if (photo) {
      const { x, y, scale, rotation } = photo;
      photo.set(this.overRound);
      tween<Box>(photo, { x, y, scale, rotation }, motion.panelIn, 'cubicOut');
    }
    for (const part of [card.child('title')!, strip]) {
      if (!part) continue;
      part.alpha = 0;
      timers.once(motion.panelIn, part, () => {
        part.alpha = 1;
        dropIn(part);
      });
    }
    if (isWon) timers.once(motion.panelIn, this, this.celebrate);
  }

  private celebrate(): void {
    if (this.isAway) return;
    const { card } = this;
    const snippets = new Animation();
    snippets.set({ source: 'common/snippets', scale: 1.5, x: this.middle - 900, y: -80, mouseEnabled: false });
    snippets.once('complete', snippets, snippets.destroy);
    card.insert(snippets, 0);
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

/** Shows the end of a round in front of its last picture: stars, times, and what to play next. */
export const showEnd = (settings: EndSettings): Promise<EndChoice> =>
  new Promise((resolve) => void stage.views.add(new GameOverView(settings, resolve)));
