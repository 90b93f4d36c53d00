// The settings screens of calculation rounds, and the parts that similar screens reuse.
export { modeBox, modes, type RoundPlan } from './plan';
export * from './start';
