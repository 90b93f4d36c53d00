// The screens on which a pupil sets a calculation round, and what similar screens take from them.
export { modeBox, modes, type RoundPlan } from './plan';
export * from './start';
