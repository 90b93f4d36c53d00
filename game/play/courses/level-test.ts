import { wholeSeconds } from '../../../protocol/digits';
import { PASS_RATE } from '../../../protocol/records';
import { t } from '../../kit/fit';
import { SApi } from '../../kit/SApi';
import { startGame, type Fact } from '../../ui';
import { startRound, type FinishedRound, type ModeKind } from '../calculation-round';
import type { Summary } from '../report/sheet';
import { modeBox, modes } from '../calculation-settings';
import { SettingsView } from '../settings-screen';
import { Contents } from './contents';
import { byFamily, CourseTypes, levelRod, type Course } from './courses';
import { practiceParams } from './modes';

export interface LevelTest {
  title: string;
  course: Course;
  /** Time limit for all questions together, in seconds. */
  limitUsetime: number;
  /** Modes that only this test has. */
  modes?: Readonly<Record<string, ModeKind>>;
}

const QUESTIONS = 10;
const LIMIT = 300;
const NEEDED = Math.ceil((QUESTIONS * PASS_RATE) / 100);

const inWords = (text: string, value: number) => t(text, { customize: [String(value)], returnSelfIfCN: 'always' });
const questions = (count: number) => t('【-x1-】题', { customize: [String(count)], TEP: 2, returnSelfIfCN: 'always' });

function reportOf({ record }: FinishedRound): Summary {
  const { qright, qwrong, usetime, isSuccess, levelId = 0 } = record;
  const answered = qright + qwrong;
  const facts: Fact[] = [
    {
      name: 'levelLabel',
      icon: 'common/trophy',
      caption: '级别',
      value: t('【-x1-】级', { customize: [String(levelId)], TEP: 2, returnSelfIfCN: 'always' }),
    },
    { name: 'qrightLabel', icon: 'common/mark-right', caption: '对题数', value: questions(qright) },
    { name: 'qwrongLabel', icon: 'common/mark-wrong', caption: '错题数', value: questions(qwrong) },
    {
      name: 'usetimeLabel',
      icon: 'common/stopwatch',
      caption: '总用时',
      value: inWords('【-x1-】秒', wholeSeconds(usetime)),
    },
    {
      name: 'avgUsetimeLabel',
      icon: 'common/flash',
      caption: '平均用时',
      value: inWords('【-x1-】秒', answered ? Math.round(usetime / answered / 100) / 10 : 0),
    },
  ];
  const isPassed = isSuccess === 'T';
  const isLate = answered < QUESTIONS;
  const isClose = qright >= NEEDED - 2;
  return {
    title: '成绩单',
    mascot: isPassed ? 'cheer' : 'oops',
    note: isPassed
      ? '恭喜你，这一级通过啦！'
      : isLate
        ? '时间到了，下次再快一点点'
        : isClose
          ? '差一点点！再练练就能通过'
          : '别着急，先把错题弄明白。',
    facts,
    replay: '再测一次',
    mistakes: '查看错题',
    book: '错题查看',
  };
}

/** First screen of a test. It shows the level, the types of its questions, and how they are asked. */
export class GameLevelStartView extends SettingsView {
  private readonly results = new Contents(() => SApi.list_game_results());

  constructor({ title, course, limitUsetime, modes: own }: LevelTest) {
    const p = practiceParams({ from: course.id, levelId: course.levels, qcount: QUESTIONS });
    const types = new CourseTypes(course);
    const limit = limitUsetime > 0 ? limitUsetime : LIMIT;
    const isPassed = (name: string) =>
      this.results.items.some(({ levelId, isSuccess }) => isSuccess === 'T' && name === `levelId${levelId}`);
    const again = () => {
      for (const contents of [types, this.results]) if (contents.failed) void contents.load();
    };
    const { watch, listen, light, mental } = modes;
    super(
      {
        title,
        sample: () => types.sampleOf(p.levelId),
        rod: { ...levelRod(course, p), mark: (name) => (isPassed(name) ? 'done' : 0) },
        blocks: [
          {
            cards: {
              name: 'levelTypeBox',
              groups: () => byFamily(types.of(p.levelId)),
              isFixed: true,
              isOn: () => false,
              press() {},
              instead: () => ({ ...types.instead(), ...(types.failed && { again }) }),
            },
          },
          {
            tabs: modeBox(p, { watch, listen, light, mental }),
            steppers: [],
            words: () => ({
              text: '【-x1-】道题，【-x2-】分钟内做完，做对【-x3-】道就通过',
              values: [QUESTIONS, limit / 60, NEEDED],
            }),
          },
        ],
      },
      [
        {
          name: 'resultsAgainBtn',
          label: '重试',
          icon: 'common/icon-replay',
          shown: () => this.results.failed && !types.failed,
          press: again,
        },
        {
          name: 'startBtn',
          label: '开始',
          press: () => {
            const type = types
              .of(p.levelId)
              .map(({ name }) => name)
              .join();
            if (!type) return this.tip({ text: types.words }, 2500);
            p.type = type;
            const profile = { name: title, limitUsetime: limit, modes: own, summary: reportOf };
            startRound({ params: p, home: this, profile });
          },
        },
      ],
    );
    for (const contents of [types, this.results])
      contents.changed = () => {
        // Only the ticks of passed levels are missing, so the test can still be taken.
        this.plan.hint = this.results.failed && !types.failed ? this.results.words : undefined;
        if (this.onStage) this.fit();
      };
    void types.load();
    // Loads the results again, so that a test that was just passed gets its tick.
    this.on('added', this, () => void this.results.load());
  }
}

export const startLevelTest = (test: LevelTest) =>
  startGame({ preload: ['bg/night', 'bg/meadow'], first: () => new GameLevelStartView(test) });
