// Both contest pages with all their screens.
export * from './page';
export { loader, stage } from '../../../engine';
export { Exam as ClassExam } from '../../../game/classpk/exam';
export { Exam as LiveExam } from '../../../game/paperlessExam/exam';
export { ReadyRoom } from '../../../game/play/contest/ready-room';
