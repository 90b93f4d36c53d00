// What any page lays its settings screen out with. Those of the calculation rounds are in `calculation-settings/`.
// A page that needs only a stepper or a card imports `box` or `cards`, and so loads no whole screen.
export * from './controls';
export * from './steps';
export { SettingsView, type Action } from './view';
export { CardButton } from './cards';
export { short } from './terms';
