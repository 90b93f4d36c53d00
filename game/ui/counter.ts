import { Box, Image, stage, type Picture } from '../../engine';
import type { Words } from './words';
import { sideEdge } from './edges';
import { evenTiles, Tile } from './buttons';
import { TitleCards } from './title-cards';

const CARD = { height: 254, bottom: 44, edge: 12, pad: 32 };
const START = { share: 0.24, most: 520, height: 182, side: 28 };
/** Sizes for two start buttons, which are below each other. */
const TWO = { height: 104, gap: 18 };
const NAME = { y: 34, height: 232, side: 168 };
/** Pixels between a picture and the counter or the name. */
const AIR = 10;
/** Greatest scale of pictures. Beyond it they would look blurred. */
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
 * The lower part of a game's first screen. It is a white card with everything to read or to set, and the golden start
 * button at its right end.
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

  /** Smallest height. It is greater on narrow screens, which have less room side by side but more above. */
  static get least(): number {
    return CARD.height + Math.max(0, 1920 - stage.width) / 5;
  }

  /** Height on the stage at which pictures stand. */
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

/** Places a game's name at the top of its first screen. `corner` pixels stay free for a button in the right corner. */
export function placeName(cards: TitleCards, corner = 0): void {
  const { width } = stage;
  const side = Math.max(NAME.side + sideEdge() - 40, corner);
  const { x, y, width: wide, height } = cards.area;
  const scale = Math.min(NAME.height / height, (width - 2 * side) / wide);
  cards.set({ scale, x: width / 2 - (x + wide / 2) * scale, y: NAME.y - y * scale });
}

/** Upper edge of a first screen's picture, below the name. */
export const PICTURE_TOP = NAME.y + NAME.height + AIR;

/** Places the box with a game's picture on the counter, as large as the stage allows. Returns its width. */
export function placePicture(picture: Box, foot: number): number {
  const { x, y, width, height } = picture.drawnBox;
  const room = stage.width - 2 * sideEdge();
  const scale = Math.min(LARGEST, room / width, (foot - PICTURE_TOP) / height);
  picture.set({ scale, x: stage.width / 2 - (x + width / 2) * scale, y: foot - (y + height) * scale });
  return width * scale;
}

const FRIEND = { size: 200, pitch: 220, hidden: 8 };

/**
 * Places friends so that they look over the counter's edge, where the picture leaves room. There are at most two at
 * each side.
 */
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
