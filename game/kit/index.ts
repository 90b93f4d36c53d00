// What every game page carries. A page starts with `startPage`. This is the kit's interface as a whole: pages that are
// written to it rely on these names, also on those that no page here uses (`fontChange`, `zoomInEffect`, `WindowFactory`).
export { Backwards } from './Backwards';
export * from './beads';
export * from './events';
export * from './families';
export * from './fit';
export * from './format';
export { GApi } from './GApi';
export { $_http, NETWORK_ERROR, type Form } from './http';
export * from './listening';
export * from './phoneAudio';
export * from './press';
export * from './records';
export * from './results';
export * from './SApi';
export * from './screen';
export { SoundManager } from './SoundManager';
export * from './speech';
export * from './start';
export * from './util';
export * from './windows';
