// What any page lays its settings screen out with. Those of the calculation rounds are in `calculation-settings/`.
export * from './controls';
export * from './steps';
export { SettingsView, type Action } from './view';
export { CardButton } from './cards';
export { termsOf } from './sample';
