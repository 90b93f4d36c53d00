import { startContest } from '../play/contest/start';

void startContest(async () => (await import('./exam')).Exam, ['bg/classroom', 'exam', 'common/ranks']);
