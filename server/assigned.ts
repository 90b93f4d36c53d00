import { slotsOf } from '../protocol/homework';
import { levelTable, levelTableCount } from '../protocol/levels/tables';
import type { HomeworkPart, PaperKind, Question, QuestionTemplate, TestRecord } from '../protocol/records';
import { list, whole } from './operation';
import { Refusal } from './refusal';
import type { User } from './sessions';
import type { Store } from './store';

/** A paper as pupils were given it. */
export interface Assigned {
  templates: QuestionTemplate[];
  /** Only if everybody gets the same questions. */
  questions?: Question[];
}

/** Returns the slots of a level table: all of them, or those of one group. */
function levelSlots(table: number, group?: string): QuestionTemplate[] {
  if (!(table >= 1 && table <= levelTableCount)) return [];
  return levelTable(table).templates.filter((template) => group === undefined || template.group === group);
}

/** Returns what the server itself knows of a paper. `undefined` if pupils choose for themselves what they practise. */
export function assigned(
  store: Store,
  { id, schoolId }: User,
  { kind, refId, partId }: { kind: PaperKind; refId: string; partId: number },
): Assigned | undefined {
  const found = (templates: QuestionTemplate[] | undefined): Assigned => {
    if (!templates?.length) throw new Refusal('没有找到这份试卷');
    return { templates };
  };
  if (kind === 'test') {
    const test = store.one<TestRecord>(
      'select templatesJson, questionsJson from tests where id = ? and schoolId = ?',
      ...[whole(refId, 0), schoolId],
    );
    return { ...found(test && list(test.templatesJson)), questions: list(test!.questionsJson) };
  }
  if (kind === 'homework') {
    const row = store.one<{ parts: string }>(
      'select parts from userHomeworks u join homeworks h on h.id = hwId where userId = ? and hwId = ?',
      ...[id, whole(refId, 0)],
    );
    const part = row && list<HomeworkPart>(row.parts).find((one) => one.id === partId);
    return found(part && slotsOf(part));
  }
  if (kind === 'level') return found(levelSlots(Number(refId)));
  const [, number, group] = /^([1-9]\d?)-(\w+)$/.exec(refId) ?? [];
  return kind === 'chapter' && number ? found(levelSlots(Number(number), group)) : undefined;
}
