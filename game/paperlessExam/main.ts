import { startContest } from '../play/contest/start';

const pictures = ['bg/night', 'bg/play-space', 'exam', 'contest/strips', 'common/ranks'];
void startContest(async () => (await import('./exam')).Exam, pictures, '#0a1f34');
