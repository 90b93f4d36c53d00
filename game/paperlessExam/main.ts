import { contest } from '../play/contest/session';
import { addBackButton } from '../ui';
import { startPage } from '../kit/start';
import { Exam } from './exam';

async function first(): Promise<Exam> {
  const exam = new Exam();
  addBackButton();
  await contest.enter();
  exam.readyRoom.ready();
  return exam;
}

void startPage({
  background: '#0a1f34',
  preload: ['bg/night', 'bg/contest-room', 'bg/contest-end'],
  design: { width: 1920 },
  first,
});
