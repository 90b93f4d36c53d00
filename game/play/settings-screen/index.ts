// Parts for the settings screen of any page. The screens of calculation rounds are in `calculation-settings/`.
//
// A page that needs only a stepper or a card imports `box` or `cards`, so that it doesn't load a whole screen.
export * from './controls';
export * from './steps';
export { SettingsView, type Action } from './view';
export { CardButton } from './cards';
export { short } from './terms';
