import { Box, Drawing, Image, stage, View, type Node, type Picture, type Props } from '../../engine';
import { tokens } from '../../art/tokens';
import { FONT_TYPE } from '../kit/records';
import { sideEdge } from './edges';
import { evenTiles, Tile } from './buttons';
import { Ground, type GroundName } from './ground';
import { fitMiddle } from './middle';
import { popIn } from './motion';
import { Text } from './text';
import { say, type Words } from './words';

const { color } = tokens;

/** Height of a picture beside a heading. */
const PICTURE = 88;

/** A card with tape: how a game is played, and for the parents what it trains. */
export class HowToCard extends Box {
  private readonly card = new Image();
  private readonly tape = new Image();
  private readonly well = new Image();
  private readonly titles: readonly [Text, Text];
  private readonly texts: readonly [Text, Text];
  /** Alone on the card, the text is larger. */
  private readonly size: number;

  constructor(
    how: Words,
    private readonly trains?: Words,
    headings: readonly [Words, Words] = ['游戏玩法：', '游戏目的：'],
    /** Beside the first heading: the same for those who can't read yet. */
    private readonly picture?: Node,
  ) {
    super();
    const text = (words: Words, props: Props<Text>) => new Text().set({ words, ...props });
    this.size = trains === undefined ? 54 : 37;
    this.card.skin = 'common/card';
    this.tape.set({ skin: 'common/tape-yellow', anchorX: 0.5, y: -26, rotation: -2 });
    this.well.set({ skin: 'common/well-paper', visible: trains !== undefined });
    this.titles = [
      text(headings[0], { font: 'title', size: 54, height: 70 }),
      text(headings[1], { font: 'title', size: 42, height: 56, visible: trains !== undefined }),
    ];
    this.texts = [
      text(how, { name: 'how', flows: true, size: this.size }),
      text(trains ?? '', { flows: true, size: 32, color: color.inkSoft }),
    ];
    this.add(this.card, this.well, ...this.titles, ...this.texts, this.tape);
    if (picture) this.add(picture);
    this.mouseEnabled = false;
    this.on('resize', this, this.lay);
  }

  /** On narrow screens the card is small: its texts stay readable, and it needs more height for them. */
  enlarge(by: number, height: number): void {
    this.titles[1].size = 42 * by;
    this.texts[0].size = this.size * by;
    this.texts[1].size = 32 * by;
    this.height = height;
    this.lay();
  }

  /** The longer text gets more of the card. */
  private get lowShare(): number {
    const { trains } = this;
    if (trains === undefined) return 0;
    const [how, aim] = [this.texts[0].words, trains].map((words) => say(words).length) as [number, number];
    return Math.min(0.56, Math.max(0.36, 0.14 + (0.54 * aim) / (how + aim)));
  }

  private lay(): void {
    const { width, height, card, well, titles, texts, tape } = this;
    if (!this.hasBox) return;
    card.set({ width, height });
    tape.x = width / 2;
    const low = height * this.lowShare;
    const { picture } = this;
    const beside = picture ? (PICTURE * picture.width) / picture.height : 0;
    picture?.set({ scale: PICTURE / picture.height, x: width - 40 - beside, y: 26 });
    titles[0].set({ x: 48, y: 42, width: width - 96 - beside });
    texts[0].set({ x: 48, y: 122, width: width - 96, height: height - 122 - low - 56 });
    if (!low) return;
    const top = height - low - 40;
    well.set({ x: 28, y: top, width: width - 56, height: low });
    titles[1].set({ x: 56, y: top + 16, width: width - 112 });
    texts[1].set({ x: 56, y: top + 76, width: width - 112, height: low - 92 });
  }
}

const CARD = { width: 306, height: 372, rim: 16, radius: 54 };
const TURNS = [-5, 2, 5, -3, 4] as const;
const grounds = [color.right, color.right, '#1F5C96'] as const;

/** A game's name as cards of paper: a card for each Chinese sign; one wide card for long names and other languages. */
export class TitleCards extends Box {
  /** `friends` look over the cards' edges. */
  constructor(title: Words, friends: readonly Picture[] = [], width = 1010) {
    super();
    const name = say(title);
    const signs = FONT_TYPE === 'CN' && [...name].length <= 5 ? [...name] : [name];
    const isWide = signs.length === 1 && [...name].length > 1;
    const pitch = Math.min(334, width / signs.length);
    const scale = isWide ? 1 : Math.min(1, (pitch - 20) / CARD.width);
    const wide = isWide ? width - 40 : CARD.width;
    const start = isWide ? width / 2 : (width - pitch * (signs.length - 1)) / 2;
    const heads = friends.slice(0, isWide ? 3 : signs.length);
    heads.forEach((skin, i) => {
      const friend = new Image();
      friend.set({ skin, anchorX: 0.5, mouseEnabled: false });
      const x = isWide ? (width / (heads.length + 1)) * (i + 1) : start + i * pitch;
      friend.set({ scale: (206 * Math.max(0.8, scale)) / friend.width, x, y: 4 + (i % 2 ? -24 : 0) });
      this.add(friend);
    });
    signs.forEach((sign, i) => {
      const card = new Box();
      const isPlain = i === signs.length - 1 && signs.length > 1;
      const height = isWide ? 300 : CARD.height;
      const edge = grounds[isPlain ? 2 : i % 2]!;
      const sheet = new Drawing();
      const { rim, radius } = CARD;
      sheet.rect(0, 14, wide, height, { fill: edge, radius });
      sheet.rect(0, 0, wide, height, { fill: isPlain ? color.white : edge, radius });
      sheet.rect(rim, rim, wide - 2 * rim, height - 2 * rim, {
        fill: isPlain ? color.skyBright : '#E3F4FF',
        radius: 40,
      });
      const words = new Text();
      words.set({ words: sign, font: 'title', size: isWide ? 170 : 236, align: 'center', valign: 'middle' });
      words.set({ x: rim + 20, y: rim, width: wide - 2 * rim - 40, height: height - 2 * rim - 8 });
      card.set({ width: wide, height, anchorX: 0.5, anchorY: 0.5, scale, rotation: isWide ? -2 : TURNS[i]! });
      card.set({ x: start + i * pitch, y: 140 + (CARD.height / 2) * scale + (i % 2 ? -20 : 8) });
      this.add(card.add(sheet, words));
      popIn(card, i * 110);
    });
    this.set({ name: 'title', width, height: 160 + CARD.height * scale, mouseEnabled: false });
  }
}

export interface TitleSettings {
  title: Words;
  how: Words;
  /** For the parents: what it trains. */
  trains?: Words;
  /** Over the two texts. */
  headings?: readonly [Words, Words];
  /** How it is played, without words. */
  picture?: Node;
  ground?: GroundName | Picture;
  /** Stickers that look over the title. */
  friends?: readonly Picture[];
  /** The game's own things on the grass below the title, drawn for 1010 x 330. */
  scene?: Node;
  /** A further button, in the upper right corner. */
  corner?: Node;
  start(): void;
  /** A start for each way to play, in place of the one; the first is the golden bead. */
  starts?: readonly { name: string; words: Words; press(): void }[];
  /** False lets the shell's back button leave the game. */
  back?: () => boolean | void;
}

/** A game's first screen: its name, how it is played, and the golden bead that starts it. */
export class TitleScreen extends View {
  private readonly nameBox = new Box();
  private readonly startBox = new Box();
  private readonly card: HowToCard;
  private readonly startBtns: readonly Tile[];

  constructor(private readonly settings: TitleSettings) {
    super();
    const { title, how, trains, headings, picture, ground = 'bg/meadow', friends, scene, corner, start } = settings;
    const cards = new TitleCards(title, friends);
    this.nameBox.set({ width: 1010, height: 900 });
    this.nameBox.add(cards.set({ y: scene ? 0 : 130 }));
    if (scene) this.nameBox.add(scene.set({ y: 560, x: (1010 - scene.width) / 2 }));
    this.card = new HowToCard(how, trains, headings, picture);
    this.card.set({ width: 700, height: 640, y: 26 });
    const starts = settings.starts ?? [{ name: 'start', words: '开始', press: start }];
    const pitch = 660 / starts.length;
    this.startBtns = starts.map(({ name, words, press }, i) =>
      new Tile({ name, words, look: i ? 'paper' : 'gold', size: 88, height: 172 })
        .set({ x: 30 + i * pitch, width: pitch - 20 })
        .on('click', settings, press),
    );
    evenTiles(this.startBtns);
    this.startBox.set({ width: 700, height: 890 });
    this.startBox.add(this.card, ...this.startBtns);
    this.add(new Ground(ground), this.nameBox, this.startBox);
    if (corner) this.add(corner);
    this.on('resize', this, this.lay);
    this.on('added', this, this.lay);
  }

  override onBack(): boolean | void {
    return this.settings.back?.() ?? false;
  }

  /** Name at the left, card at the right: both as large as their share of the screen allows. */
  private lay(): void {
    const { width, height } = stage;
    const edge = sideEdge(48);
    const share = (width - 2 * edge - 40) / 1710;
    const wide = Math.min(1.15, share);
    fitMiddle(this.nameBox, { width: 1010 * wide, height }, { top: 120, bottom: 30, side: 0, most: 1.15 });
    this.nameBox.x += edge;
    const free = (height - 150) / Math.min(1.05, wide);
    const tall = Math.min(Math.max(890, free), 1130);
    this.startBox.height = tall;
    this.card.enlarge(Math.max(1, 0.94 / wide), tall - 250);
    for (const button of this.startBtns) button.y = tall - 184;
    fitMiddle(this.startBox, { width: 700 * wide, height }, { top: 120, bottom: 30, side: 0, most: 1.05 });
    this.startBox.x = width - edge - this.startBox.width * this.startBox.scale;
    this.settings.corner?.set({ x: width - edge - this.settings.corner.width, y: 20 });
  }
}
