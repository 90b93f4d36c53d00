import { t } from '../../../kit/fit';
import { formateTime } from '../../../kit/format';
import { Tile } from '../../../ui/buttons';
import type { Fact } from '../../../ui/facts';
import { ResultCard, type ResultSettings } from '../../../ui/result-card';
import type { FinishedRound } from '../types';
import { percent, secondsEach } from './summary';

const many = (count: number) => t('【-x1-】题', { customize: [String(count)], TEP: 2, returnSelfIfCN: 'always' });

/** What a round comes to. A race counts against its questions, also those that weren't reached. */
function factsOf({ record, questions, params, group }: FinishedRound): Fact[] {
  const { qright, qwrong, usetime } = record;
  const total = Math.ceil(questions.length / group);
  const each = secondsEach(usetime, qright + qwrong);
  return [
    { name: 'qright', icon: 'common/mark-right', caption: '答对', value: many(qright) },
    ...(params.isSports
      ? ([
          { name: 'qwrong', icon: 'common/icon-list', caption: '总题数', value: many(total) },
          { name: 'accuracy', icon: 'common/target', caption: '正确率', value: percent(qright, total) },
        ] as const)
      : ([{ name: 'qwrong', icon: 'common/mark-wrong', caption: '答错', value: many(qwrong) }] as const)),
    { name: 'usetime', icon: 'common/stopwatch', caption: '用时', value: formateTime(usetime) },
    {
      name: 'avgUsetime',
      icon: 'common/flash',
      caption: '平均',
      value: t('【-x1-】秒', { customize: [String(each)], returnSelfIfCN: 'always' }),
    },
  ];
}

/** How the round went, in words for a child. A race is never lost: it only ends. */
function verdict({ record, params }: FinishedRound): Pick<ResultSettings, 'title' | 'mascot' | 'note'> {
  const { qright, qwrong, isSuccess } = record;
  const isDone = isSuccess === 'T';
  if (params.isSports) return { title: isDone ? '全部做完！' : '时间到！', mascot: 'happy' };
  if (!isDone) return { title: '差一点点！', mascot: 'oops', note: '爱心用完了，看看错在哪里吧' };
  if (!qwrong) return { title: '全对啦！', mascot: 'cheer' };
  if (qright >= qwrong) return { title: '过关啦！', mascot: 'cheer' };
  return { title: '全部做完！', mascot: 'happy' };
}

/** The card that sums a round up. Beside the list of mistakes it is narrow and keeps only the new round's button. */
export class SummarySheet extends ResultCard {
  readonly replayBtn: Tile;
  /** The golden bead: to the mistakes, or back if there are none. */
  readonly mainBtn: Tile;

  constructor(round: FinishedRound) {
    const own = round.summary?.(round);
    const replay = new Tile({ name: 'replayBtn', words: own?.replay ?? '再来一次', icon: 'replay' });
    const [name, words] = round.record.qwrong > 0 ? ['qwrongBtn', own?.mistakes ?? '看错题'] : ['backBtn', '返回'];
    const main = new Tile({ name, words, look: 'gold', size: 56 });
    super({ ...(own ?? { ...verdict(round), facts: factsOf(round) }), buttons: [replay, main] });
    this.replayBtn = replay;
    this.mainBtn = main;
  }

  layout(width: number, height: number, isNarrow: boolean): void {
    this.mainBtn.visible = !isNarrow;
    this.set({ width, height });
    this.lay();
  }
}
