// Settings screens: the kit that any page can lay one out with, and the screens of the calculation rounds.
export * from './controls';
export * from './steps';
export { SettingsView, type Action } from './view';
export { RaceDialog } from './race';
export { digitRange, modeBox, modes, type RoundPlan } from './calculate/plan';
export * from './calculate/start';
export { CardButton } from './cards';
export { termsOf } from './sample';
