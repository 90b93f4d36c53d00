import type { LocationQuery } from 'vue-router';
import type { Question, QuestionTemplate, Reply } from '../../../protocol/records';
import { pointName } from '../../../protocol/points';
import type { AiTestMsg } from '../../core/aiTest';
import { Api, succeeded } from '../../core/api';
import { GameApi } from '../../core/gameApi';
import { groupOf } from '../../core/groups';
import { makeUpOf, partsOf, slotsOf } from '../../core/homework';
import type { Paper } from '../../core/paper';
import { generateParts, partsOfPoints, pointsIn, pointsQuery } from '../../core/practice';
import { finishedPapers, usePaper, waitingPapers } from '../../core/stores/paper';
import { useUser } from '../../core/stores/user';
import { aiTestParts, aiTypes } from '../../levels/aiTest';
import { levelTable, levelTableCount } from '../../../protocol/levels/tables';

export type RunnerName = 'PeloraExam' | 'TestingExam' | 'LevelTestExam' | 'HomeworkExam' | 'AiTestExam';

export const runnerPaths: Record<RunnerName, string> = {
  PeloraExam: '/pelora/exam/',
  TestingExam: '/testing/exam/',
  LevelTestExam: '/levelTest/exam/',
  HomeworkExam: '/homework/exam/',
  AiTestExam: '/aiTest/exam/',
};

export interface Runner {
  /** Address of the result screen, which may be opened without a question. */
  finish: string;
  /** Address to return to if the app doesn't know the previous screen. */
  home: (query: LocationQuery) => string;
  /** Creates the paper that the address describes. */
  load: (query: LocationQuery) => Promise<Paper>;
  /** Books points when the paper is finished or left. */
  saveQues?: () => Promise<void>;
}

/** Creates a paper that practises weak points. */
async function points(types: readonly string[]): Promise<Paper> {
  const templates = generateParts(partsOfPoints(types)).map(({ template }) => template);
  const name = types.length > 1 ? '薄弱点练习' : pointName(types[0]!);
  const refId = pointsQuery(types).catalogId;
  return { kind: 'chapter', refId, name, templates, questions: await make(templates) };
}

async function make(templates: QuestionTemplate[], qparams?: string): Promise<Question[]> {
  return (await succeeded(Api.makePaper({ templates: JSON.stringify(templates), qparams }))).questions;
}

function level(number: unknown) {
  const table = Number(number);
  if (!(Number.isInteger(table) && table >= 1 && table <= levelTableCount)) throw '没有找到这份试卷';
  return { table, ...levelTable(table) };
}

async function homeworkPart(hwId: unknown, id: unknown, limit?: number) {
  const { homework } = await succeeded(Api.getHomework({ hwId: Number(hwId) }, { limit }));
  return partsOf(homework).find((part) => part.id === Number(id));
}

export const runners: Record<RunnerName, Runner> = {
  /** Practises one kind of question of a level before its test. The `catalogId` is, for example, "17-memory". */
  PeloraExam: {
    finish: '/pelora/finish/',
    home: ({ catalogId }) => (pointsIn(catalogId) ? '/analysis/' : '/levelTest/'),
    async load({ catalogId }) {
      const weak = pointsIn(catalogId);
      if (weak) return points(weak);
      const [number, group] = String(catalogId).split('-');
      const test = level(number).templates;
      const isAsked = (_: unknown, i: number) => test[i]!.group === group;
      const templates = test.filter(isAsked);
      if (!templates.length) throw '没有找到这份试卷';
      const name = groupOf(templates[0]).name;
      // Makes the questions of the whole test and then selects, because the length of products depends on the other
      // numbers of the test.
      const questions = (await make(test)).filter(isAsked).map((one, i) => ({ ...one, id: `${i + 1}` }));
      return { kind: 'chapter', refId: String(catalogId), name, templates, questions };
    },
  },
  LevelTestExam: {
    finish: '/levelTestFinish/',
    home: () => '/levelTest/',
    async load({ table: number }) {
      const { table, templates } = level(number);
      return { kind: 'level', refId: table, name: '考级', templates, questions: await make(templates) };
    },
  },
  /** The questions come with the test, because the whole class gets the same ones. */
  TestingExam: {
    finish: '/testing/finish/',
    home: () => '/homework/',
    async load({ testId }) {
      const { test } = await succeeded(Api.getTest({ testId: Number(testId) }));
      const { name, templatesJson, questionsJson } = test;
      return {
        kind: 'test',
        refId: test.id,
        name,
        templates: JSON.parse(templatesJson),
        questions: JSON.parse(questionsJson),
      };
    },
  },
  /** Tests that adapt to the pupil, or that go through fixed steps. */
  AiTestExam: {
    finish: '/aiTest/finish/',
    home: () => '/aiTest/',
    async load({ aitestmode, aitestrule, score: reached }) {
      const [mode, rule, score] = [String(aitestmode), String(aitestrule), Number(reached) || 0];
      const [name, kind = ''] = mode.split('_');
      const type = aiTypes.find((one) => one === name);
      if (!type) throw '没有找到这份试卷';
      const parts = await Promise.all(
        aiTestParts(mode, rule, score).map(async ({ templates, qparams }) => ({
          templates,
          questions: await make(templates, qparams && JSON.stringify([qparams])),
        })),
      );
      return {
        kind: 'aiTest',
        refId: mode,
        name: { f: '口诀', multiply: '乘法', divide: '除法' }[kind] ?? groupOf({ group: type }).name,
        templates: parts.flatMap(({ templates }) => templates),
        questions: parts.flatMap(({ questions }) => questions).map((one, i) => ({ ...one, id: `${i + 1}` })),
        aiTest: { mode, rule, score },
      };
    },
    saveQues: () => GameApi.saveAiTestQues(),
  },
  HomeworkExam: {
    finish: '/homework/finish/',
    home: ({ hwId }) => `/homework/ready/?hwId=${String(hwId)}`,
    async load({ hwId, hwContentId }) {
      const part = await homeworkPart(hwId, hwContentId);
      if (!part) throw '没有找到这份作业';
      const templates = slotsOf(part);
      return {
        kind: 'homework',
        refId: Number(hwId),
        partId: part.id,
        name: part.name,
        templates,
        qparams: makeUpOf(part),
        questions: await make(templates, part.qparams),
      };
    },
  },
};

/**
 * Creates a paper from the wrong questions of an earlier result. A result finished since the app started is read from
 * memory.
 */
async function redo(resultId: string): Promise<Paper> {
  const { result } = usePaper();
  // The result may have reached the server only just now, while the screen still uses its timestamp as id.
  const isLast = [result?.summary?.id, result?.timestamp].some((id) => String(id) === resultId);
  if (result?.userId === useUser().userId && isLast)
    // Without `aiTest`, the questions stay exactly the same.
    return { ...result!.paper, aiTest: undefined, earlier: result!.replies, earlierTime: result!.usetime };
  const here = [...waitingPapers(), ...finishedPapers()].find(({ timestamp }) => String(timestamp) === resultId);
  const paper = here ?? (await succeeded(Api.getPaper({ id: Number(resultId) }))).paper;
  const { kind, refId, partId, name, templatesJson, questionsJson, resultJson, otherJson, usetime } = paper;
  const replies = (JSON.parse(resultJson) as Reply[]).map(({ h, u, r, m }) => ({ h, u, r, m }));
  const [templates, questions] = [templatesJson, questionsJson].map((text) => JSON.parse(text));
  const other = otherJson ? (JSON.parse(otherJson) as AiTestMsg) : undefined;
  // Stored results don't include the part's settings, such as its sign and how questions are shown, so they are loaded
  // again.
  const part = kind === 'homework' && (await homeworkPart(refId, partId, 4000).catch(() => undefined));
  const qparams = part ? makeUpOf(part) : undefined;
  return { kind, refId, partId, name, templates, questions, qparams, other, earlier: replies, earlierTime: usetime };
}

export const loadPaper = (runner: Runner, query: LocationQuery): Promise<Paper> =>
  query.mode === 'redo' ? redo(String(query.resultId ?? '')) : runner.load(query);
