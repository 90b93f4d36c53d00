import { loadUserset } from '../kit/listening';
import { $_configs } from '../kit/records';
import { startContest } from '../play/contest/start';
import { Exam } from './exam';

function start(): Exam {
  // In which order answers are typed: a contest doesn't wait for it.
  void loadUserset().then((userset) => ($_configs.userset = userset));
  return new Exam();
}

void startContest(start, 'bg/night', '#0a1f34');
