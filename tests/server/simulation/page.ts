// A contest page without its screens. Each phone has its own copy of these modules.
export { advance } from '../../../engine/clock';
export { $_configs } from '../../../game/kit/records';
export { outbox } from '../../../game/kit/SApi';
export { answersKept, keepAnswer } from '../../../game/play/contest/answers';
export { serverClock } from '../../../game/play/contest/clock';
export * as records from '../../../game/play/contest/records';
export { contest } from '../../../game/play/contest/session';
export { wsManager } from '../../../game/play/contest/socket';
