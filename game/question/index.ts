// Everything about questions: their numbers, and how they are written, flashed and read aloud. All pages that ask
// questions use this.
export { BigNumber } from './big-number';
export * from './exact';
export * from './flash';
export * from './layout';
export * from './note';
export { Passage, widthOf } from './passage';
export { QuestionSprite } from './question-sprite';
export { ScrollWindow, type Way } from './scroll-window';
export * from './speech';
export { Strip, type Piece } from './strip';
export * from './text';
export { WrittenQuestion } from './written';
export { isRounded } from '../../protocol/rounding';
export * from '../../protocol/writing';
