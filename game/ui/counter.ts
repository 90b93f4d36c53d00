import { Box, Image, stage, type Picture } from '../../engine';
import type { Words } from './words';
import { sideEdge } from './edges';
import { evenTiles, Tile } from './buttons';
import { TitleCards } from './title-cards';

const CARD = { height: 254, bottom: 44, edge: 12, pad: 32 };
const START = { share: 0.24, most: 520, height: 182, side: 28 };
/** Two starts are one above the other. */
const TWO = { height: 104, gap: 18 };
const NAME = { y: 34, height: 232, side: 168 };
/** Pictures keep this distance from the counter and from the name. */
const AIR = 10;
/** Pictures that are enlarged further look soft. */
const LARGEST = 1.6;

export interface Start {
  name: string;
  words: Words;
  press(): void;
}

interface Room {
  x: number;
  width: number;
  height: number;
}

/**
 * The lower part of a game's first screen: a white card with everything to read or set, and the golden bead at its right
 * end.
 */
export class Counter extends Box {
  private readonly card = new Image();
  private readonly starts: readonly Tile[];

  constructor(starts: readonly Start[]) {
    super();
    this.name = 'counter';
    this.card.skin = 'common/card';
    this.starts = starts.map(({ name, words, press }, i) =>
      new Tile({ name, words, look: i ? 'paper' : 'gold', size: starts.length > 1 ? 56 : 88 }).on('click', this, press),
    );
    this.add(this.card, ...this.starts);
  }

  /** Narrow screens have less room beside each other, and more above. */
  static get least(): number {
    return CARD.height + Math.max(0, 1920 - stage.width) / 5;
  }

  /** Where the ground begins that pictures stand on, on the stage. */
  get foot(): number {
    return this.y - AIR;
  }

  /** Takes the stage's width and this height. Returns the free part of the card. */
  lay(height: number): Room {
    const { card, starts } = this;
    const edge = sideEdge();
    const width = stage.width - 2 * edge;
    this.set({ x: edge, y: stage.height - CARD.bottom - height });
    card.set({ width, height: height + CARD.edge });
    const wide = Math.min(START.most, START.share * width);
    const x = width - START.side - wide;
    const tall = starts.length > 1 ? TWO.height : START.height;
    const top = (height - starts.length * tall - (starts.length - 1) * TWO.gap) / 2;
    starts.forEach((start, i) => start.set({ x, y: top + i * (tall + TWO.gap), width: wide, height: tall }));
    evenTiles(starts);
    return { x: CARD.pad, width: x - START.side - CARD.pad, height };
  }
}

/** Puts a game's name at the top of its first screen; a button in the right corner keeps `corner` pixels free. */
export function placeName(cards: TitleCards, corner = 0): void {
  const { width } = stage;
  const side = Math.max(NAME.side + sideEdge() - 40, corner);
  const { x, y, width: wide, height } = cards.area;
  const scale = Math.min(NAME.height / height, (width - 2 * side) / wide);
  cards.set({ scale, x: width / 2 - (x + wide / 2) * scale, y: NAME.y - y * scale });
}

/** Where a first screen's picture begins: below the name. */
export const PICTURE_TOP = NAME.y + NAME.height + AIR;

/** Puts the box with a game's own things onto the counter, as large as the stage allows. Returns the width it takes. */
export function placePicture(picture: Box, foot: number): number {
  const { x, y, width, height } = picture.drawnBox;
  const room = stage.width - 2 * sideEdge();
  const scale = Math.min(LARGEST, room / width, (foot - PICTURE_TOP) / height);
  picture.set({ scale, x: stage.width / 2 - (x + width / 2) * scale, y: foot - (y + height) * scale });
  return width * scale;
}

const FRIEND = { size: 200, pitch: 220, hidden: 8 };

/** Friends look over the counter's edge, where the picture leaves room for them: two at most at each side. */
export function placeFriends(friends: readonly Image[], taken: number, top: number): void {
  const edge = sideEdge();
  const free = (stage.width - taken) / 2 - edge;
  const each = Math.min(2, Math.floor(free / FRIEND.pitch));
  friends.forEach((friend, i) => {
    const place = Math.floor(i / 2);
    const isRight = i % 2 === 1;
    const out = edge + (free * (place + 0.5)) / Math.max(1, each);
    friend.set({
      visible: place < each,
      scale: FRIEND.size / Math.max(friend.width, friend.height),
      x: isRight ? stage.width - out : out,
      y: top + FRIEND.hidden,
    });
  });
}

export const friendImages = (friends: readonly Picture[]): Image[] =>
  friends.slice(0, 4).map((skin) => new Image().set({ skin, anchorX: 0.5, anchorY: 1, mouseEnabled: false }));
