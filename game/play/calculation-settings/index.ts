// The parts that all settings screens of calculation rounds share. `screens.ts` isn't exported here, because every page
// that imports this file would load it.
export { modeBox, modes, type RoundPlan } from './plan';
export * from './start';
