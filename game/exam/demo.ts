import { isQuestionKind } from '../../protocol/kinds';
import type { QuestionTemplate } from '../../protocol/records';
import { call } from '../kit/http';
import { $_GET } from '../kit/records';
import type { Paper } from './paper';

const defaults: Record<string, Omit<QuestionTemplate, 'group'>> = {
  memory: { time: 2500, op1: [5] },
  beadToDigit: { time: 3000, op1: [3] },
  digitDrawBead: { op1: [3] },
  listenDrawBead: { op1: [2] },
  formulaOpt: { modeType: 'formula' },
  light: { time: 1000, place1: [4] },
  listen: { time: 400, speed: 2, place1: [3] },
  watch: { time: 6000, place2: [4] },
};

/**
 * Without a runner the page makes itself a small paper, to be tried out. The address may name the kinds
 * (`groups=watch,light`), how many questions each has (`count`) and how long an item shows (`time`).
 */
export async function demoPaper(): Promise<Paper> {
  const groups = ($_GET.groups ?? 'memory,beadToDigit,watch,light,listen,formulaOpt').split(',').filter(isQuestionKind);
  const templates = groups.flatMap((group) =>
    Array.from({ length: Number($_GET.count ?? 1) }, (): QuestionTemplate => ({
      group,
      place1: [3],
      ...defaults[group],
      ...($_GET.time && { time: Number($_GET.time) }),
    })),
  );
  const { questions } = await call('makePaper', { templates: JSON.stringify(templates) });
  return { questions, setting: { templates } };
}
