import { stage } from '../../engine';
import { t } from '../kit/fit';
import { GApi } from '../kit/GApi';
import { startPage } from '../kit/start';
import { Util } from '../kit/util';
import { isQuarn } from '../play/question-kinds/screen';
import { ask } from '../ui';
import { demoPaper } from './demo';
import { Exam } from './exam';
import { handedOver } from './paper';
import { ground } from './screen';

/** Called when the app has handed over the paper and the pupil can begin. */
async function init({ chapterName }: { chapterName?: string }): Promise<void> {
  try {
    const paper = handedOver() ?? (GApi.alone ? await demoPaper() : undefined);
    if (!paper) throw new Error(t('试卷没有送到，请重新打开'));
    const exam = new Exam(paper, chapterName);
    stage.views.add(exam);
    exam.start(paper.setting.begun);
  } catch (error) {
    Util.catchError(error);
  }
}

// Shows the messages that the app would show.
if (GApi.alone)
  window.GameApi = { alert: (text) => void ask({ title: String(text), buttons: [{ name: 'ok', words: '确认' }] }) };

void startPage({ background: isQuarn ? '#2a1230' : '#0a1f34', preload: [ground], init });
