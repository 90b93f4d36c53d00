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
 * Creates a small paper for trying out the page, if no app has handed one over.
 *
 * The address may set the kinds (`groups=watch,light`), the number of questions for each (`count`), and for how long an
 * item is shown (`time`).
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
