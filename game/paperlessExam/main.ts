import { startContest } from '../play/contest/start';
import { Exam } from './exam';

void startContest(() => new Exam(), 'bg/night', '#0a1f34');
