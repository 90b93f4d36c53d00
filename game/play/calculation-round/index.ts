// The player of calculation rounds, which many pages share.
export { keptTables, type BegunTables } from './begun';
export * from './params';
export * from './request';
export type * from './types';
export { QuestionBoard } from './board';
export { KeypadDevice } from './keypad';
export { findMode } from './modes';
export { DisturbView2 } from './modes/disturb';
export { TableMode } from './modes/table';
export { WatchMode } from './modes/watch';
export { GameMainView, HEARTS, startRound } from './player';
export { initQuestions } from './questions';
