// What a question is: its numbers, how it is written, flashed and spoken. Every player of questions uses these.
export { BigNumber } from './big-number';
export * from './calculation';
export * from './exact';
export * from './flash';
export * from './layout';
export { Passage, widthOf } from './passage';
export { QuestionSprite } from './question-sprite';
export { isRounded } from './rounding';
export { ScrollWindow, type Way } from './scroll-window';
export * from './speech';
export { Strip, type Piece } from './strip';
export * from './text';
export { WrittenQuestion } from './written';
