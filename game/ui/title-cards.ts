import { Box, Drawing, Image, measureText, type Picture } from '../../engine';
import { tokens } from '../../art/tokens';
import { FONT_TYPE } from '../kit/records';
import { popIn } from './motion';
import { Text } from './text';
import { say, type Words } from './words';

const { color } = tokens;
const CARD = { width: 306, height: 372, rim: 16, radius: 54 };
/** A single card for the whole name. */
const WIDE = { height: 300, size: 170, least: 460, side: 50 };
const TURNS = [-5, 2, 5, -3, 4] as const;
const grounds = [color.right, color.right, '#1F5C96'] as const;

/**
 * Shows a game's name on paper cards. Each Chinese character has its own card. Long names and other languages have one
 * wide card.
 */
export class TitleCards extends Box {
  /** The area that the cards take, without `friends`. */
  readonly area: { x: number; y: number; width: number; height: number };

  /** `friends` are pictures that look over the cards' edges. */
  constructor(title: Words, friends: readonly Picture[] = [], width = 1010) {
    super();
    const name = say(title);
    const signs = FONT_TYPE === 'CN' && [...name].length <= 5 ? [...name] : [name];
    const isWide = signs.length === 1 && [...name].length > 1;
    const pitch = Math.min(334, width / signs.length);
    const scale = isWide ? 1 : Math.min(1, (pitch - 20) / CARD.width);
    const needed = measureText(name, { font: 'title', fontSize: WIDE.size }).width + 2 * (CARD.rim + WIDE.side);
    const widest = width - 40;
    // Friends need the whole width of the card's edge.
    const wide = !isWide ? CARD.width : friends.length ? widest : Math.max(WIDE.least, Math.min(widest, needed));
    const start = isWide ? width / 2 : (width - pitch * (signs.length - 1)) / 2;
    const heads = friends.slice(0, isWide ? 3 : signs.length);
    heads.forEach((skin, i) => {
      const friend = new Image();
      friend.set({ skin, anchorX: 0.5, mouseEnabled: false });
      const x = isWide ? (width / (heads.length + 1)) * (i + 1) : start + i * pitch;
      friend.set({ scale: (206 * Math.max(0.8, scale)) / friend.width, x, y: 4 + (i % 2 ? -24 : 0) });
      this.add(friend);
    });
    const height = isWide ? WIDE.height : CARD.height;
    signs.forEach((sign, i) => {
      const card = new Box();
      const isPlain = i === signs.length - 1 && signs.length > 1;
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
      words.set({ words: sign, font: 'title', size: isWide ? WIDE.size : 236, align: 'center', valign: 'middle' });
      words.set({ x: rim + 20, y: rim, width: wide - 2 * rim - 40, height: height - 2 * rim - 8 });
      card.set({ width: wide, height, anchorX: 0.5, anchorY: 0.5, scale, rotation: isWide ? -2 : TURNS[i]! });
      card.set({ x: start + i * pitch, y: 140 + (CARD.height / 2) * scale + (i % 2 ? -20 : 8) });
      this.add(card.add(sheet, words));
      popIn(card, i * 110);
    });
    const middle = 140 + (CARD.height / 2) * scale;
    const across = pitch * (signs.length - 1) + wide * scale;
    this.area = {
      x: start - (isWide ? wide : CARD.width * scale) / 2,
      y: middle - (height / 2) * scale,
      width: across,
      height: height * scale,
    };
    this.set({ name: 'title', width, height: 160 + CARD.height * scale, mouseEnabled: false });
  }
}
