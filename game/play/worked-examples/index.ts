// Worked examples on the virtual abacus: the screen that plays them, and its dialogs.
export { ExampleView, rodsFor, type Example } from './example-view';
export { DIALOG_TOP, SlideUp } from './slide-up';
