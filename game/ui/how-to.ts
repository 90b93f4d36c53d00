import { Box, Image, measureText, type Node, type Props } from '../../engine';
import { tokens } from '../../art/tokens';
import { longestWord, Text } from './text';
import { say, type Words } from './words';

const { color, type } = tokens;
/** Height of a picture beside a heading. */
const PICTURE = 66;
/** Sizes and places on a card that is 254 pixels high. */
const HOW = { heading: 46, text: 42, alone: 50, top: 26, head: 62 };
const AIM = { heading: 34, text: 30, edge: 20, side: 26, head: 46, least: 240 };
const GAP = 28;
/** Shares of the card that are tried for the text about what a game trains. */
const SPLITS = { from: 0.24, to: 0.66, step: 0.06 };

/**
 * Returns the largest font size at which a text fits. It is only an estimate, because measuring real lines takes long.
 */
function sizeIn(width: number, height: number, length: number, most: number): number {
  for (let size = most; size > 16; size--)
    // The factor 1.05 allows for lines that end early, because words aren't broken.
    if (Math.ceil((length * size * 1.05) / width) * size * 1.38 <= height) return size;
  return 16;
}

/** Explains how a game is played and, for the parents, what it trains. The two texts are side by side. */
export class HowTo extends Box {
  private readonly well = new Image();
  private readonly titles: readonly [Text, Text];
  private readonly texts: readonly [Text, Text];
  private readonly lengths: readonly [number, number];
  /** Least width of the second text, so that its heading and its longest word fit. */
  private readonly narrowest: number;

  constructor(
    how: Words,
    private readonly trains?: Words,
    headings: readonly [Words, Words] = ['游戏玩法：', '游戏目的：'],
    /** Picture beside the first heading. It explains the game to children who can't read yet. */
    private readonly picture?: Node,
  ) {
    super();
    const hasAim = trains !== undefined;
    const text = (words: Words, props: Props<Text>) => new Text().set({ words, ...props });
    this.well.set({ skin: 'common/well-paper', visible: hasAim });
    this.titles = [
      text(headings[0], { font: 'title', size: HOW.heading, height: HOW.head, valign: 'middle' }),
      text(headings[1], { font: 'title', size: AIM.heading, height: AIM.head, valign: 'middle', visible: hasAim }),
    ];
    this.texts = [
      text(how, { name: 'how', flows: true, size: hasAim ? HOW.text : HOW.alone }),
      text(trains ?? '', { flows: true, size: AIM.text, color: color.inkSoft, visible: hasAim }),
    ];
    const lengthOf = (words: Words) => measureText(say(words).replaceAll('\n', ' '), { fontSize: 100 }).width / 100;
    this.lengths = [lengthOf(how), lengthOf(trains ?? '')];
    const heading = measureText(say(headings[1]), { font: 'title', fontSize: AIM.heading }).width;
    this.narrowest = Math.max(AIM.least, heading, longestWord(say(trains ?? ''), type.minimum)) + 2 * AIM.side;
    this.add(this.well, ...this.titles, ...this.texts);
    if (picture) this.add(picture);
    this.mouseEnabled = false;
  }

  /** Places both texts on a card of this size. Returns whether they can be read. */
  fit(width: number, height: number): boolean {
    const { trains, texts } = this;
    const [long, longAim] = this.lengths;
    const even = (longAim * AIM.text ** 2) / (longAim * AIM.text ** 2 + long * HOW.text ** 2);
    let best = { share: 0, worth: 0 };
    const from = Math.min(SPLITS.to, Math.max(SPLITS.from, this.narrowest / width));
    for (let share = from; trains !== undefined && share <= SPLITS.to; share += SPLITS.step) {
      const sizes = this.sizes(width, height, share);
      // The smaller text counts most, then both together. Texts that fit anyway share the card by their lengths.
      const worth = 1000 * Math.min(...sizes) + 10 * (sizes[0] + sizes[1]) - Math.abs(share - even);
      if (worth > best.worth) best = { share, worth };
    }
    this.lay(width, height, best.share);
    return texts.every(({ visible, fontSize }) => !visible || fontSize >= type.minimum);
  }

  private rooms(width: number, height: number, share: number) {
    const low = width * share;
    return {
      how: { width: width - (share && low + GAP), height: height - HOW.top - HOW.head - 22 },
      aim: { width: low - 2 * AIM.side, height: height - 2 * AIM.edge - AIM.head - 12 },
    };
  }

  private sizes(width: number, height: number, share: number): [number, number] {
    const { how, aim } = this.rooms(width, height, share);
    const [long, longAim] = this.lengths;
    return [sizeIn(how.width, how.height, long, HOW.text), sizeIn(aim.width, aim.height, longAim, AIM.text)];
  }

  private lay(width: number, height: number, share: number): void {
    const { picture, titles, texts, well } = this;
    const { how, aim } = this.rooms(width, height, share);
    const beside = picture ? (PICTURE * picture.width) / picture.height + 20 : 0;
    titles[0].set({ x: 12, y: HOW.top, width: how.width - 12 - beside });
    picture?.set({ scale: PICTURE / picture.height, x: how.width - beside + 20, y: HOW.top - 12 });
    texts[0].set({ x: 12, y: HOW.top + HOW.head + 4, ...how, width: how.width - 12 });
    if (!share) return;
    const x = width - width * share;
    well.set({ x, y: AIM.edge, width: width * share, height: height - 2 * AIM.edge });
    titles[1].set({ x: x + AIM.side, y: AIM.edge + 6, width: aim.width });
    texts[1].set({ x: x + AIM.side, y: AIM.edge + 6 + AIM.head, ...aim });
  }
}
