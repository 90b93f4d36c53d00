import { stage } from '../../engine';
import { t } from '../kit/fit';
import { GApi } from '../kit/GApi';
import { loadUserset } from '../kit/listening';
import { $_configs } from '../kit/records';
import { startPage } from '../kit/start';
import { Util } from '../kit/util';
import { demoPaper } from './demo';
import { Exam } from './exam';
import { handedOver } from './paper';

/** Milliseconds that a paper waits for the pupil's settings; later ones hold for the questions that follow. */
const PATIENCE = 1000;

/** How answers are written and tables look. */
async function settings(): Promise<void> {
  $_configs.userset = (await loadUserset()) ?? $_configs.userset;
}

/** The runner has handed over the paper and gives the start. */
async function init({ chapterName }: { chapterName?: string }): Promise<void> {
  try {
    const paper = handedOver() ?? (GApi.alone ? await demoPaper() : undefined);
    if (!paper) throw new Error(t('试卷没有送到，请重新打开'));
    await Promise.race([settings(), new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
    const exam = new Exam(paper, chapterName);
    stage.views.add(exam);
    exam.start(paper.setting.begun);
  } catch (error) {
    Util.catchError(error);
  }
}

void startPage({ background: '#0a1f34', preload: ['bg/night'], init });
