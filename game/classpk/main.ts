import { startContest } from '../play/contest/start';
import { Exam } from './exam';

void startContest(() => new Exam(), 'bg/classroom');
