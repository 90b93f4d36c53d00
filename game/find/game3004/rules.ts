import { shuffle } from '../../../engine';
import { slips } from '../../play/bonus/slips';

export interface Colour {
  /** The colour's short word on the cards, its full name, and its value. */
  word: string;
  name: string;
  ink: string;
}

export const colours: readonly Colour[] = [
  { word: '红', name: '红色', ink: '#FF0000' },
  { word: '橙', name: '橙色', ink: '#FF7D00' },
  { word: '黄', name: '黄色', ink: '#FFFF00' },
  { word: '绿', name: '绿色', ink: '#00FF00' },
  { word: '青', name: '青色', ink: '#008080' },
  { word: '蓝', name: '蓝色', ink: '#0000FF' },
  { word: '紫', name: '紫色', ink: '#FF00FF' },
];

/** A number to choose, and below it the name of a colour, written in a colour that may be another one. */
export interface Card {
  value: string;
  word: Colour;
  ink: Colour;
}

/** Makes four cards with four different words in four different colours. A word and its colour may match by chance. */
export function deal(answer: string): Card[] {
  const words = shuffle(colours);
  const inks = shuffle(colours);
  return slips(answer).map((value, i) => ({ value, word: words[i]!, ink: inks[i]! }));
}
