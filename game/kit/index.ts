// Shared code of every game page. A page starts with `startPage`. This is the kit's public interface: external pages
// may rely on all these names, even on those that no page here uses (`fontChange`, `zoomInEffect`, `WindowFactory`).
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
