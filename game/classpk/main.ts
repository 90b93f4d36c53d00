import { startPage } from '../kit/start';
import { contest } from '../play/contest/session';
import { addBackButton } from '../ui';
import { Exam } from './exam';

async function first(): Promise<Exam> {
  const exam = new Exam();
  addBackButton();
  await contest.enter();
  exam.readyRoom.ready();
  return exam;
}

void startPage({ preload: ['bg/classroom', 'bg/contest-room', 'bg/contest-end'], design: { width: 1920 }, first });
