import { Animation, Box, build, Image, Label, type Picture } from '../../../../engine';
import { tokens } from '../../../../art/tokens';
import { quicklyAdaptfontSize, t } from '../../../kit/fit';
import { formateTime } from '../../../kit/format';
import { fitTiles, tile, type TileButton } from '../../../ui/tile';
import { groupOf } from '../request';
import type { FinishedRound } from '../types';
import { percent, secondsEach } from './summary';

const { color, type } = tokens;

/** The mascot stands on the card's edge. */
const MASCOT = 196;
const ICON = 58;
const PAD = 46;

interface Fact {
  name: string;
  icon: Picture;
  caption: string;
  value: string;
}

const many = (count: number) => t('【-x1-】题', { customize: [String(count)], TEP: 2, returnSelfIfCN: 'always' });

/** What a round comes to. A race counts against its questions, also those that weren't reached. */
function factsOf({ record, questions, params }: FinishedRound): Fact[] {
  const { qright, qwrong, usetime } = record;
  const total = questions.length / groupOf(params.mode);
  const each = secondsEach(usetime, qright + qwrong);
  return [
    { name: 'qright', icon: 'common/mark-right', caption: '答对', value: many(qright) },
    ...(params.isSports
      ? ([
          { name: 'qwrong', icon: 'common/icon-list', caption: '总题数', value: many(total) },
          { name: 'accuracy', icon: 'calc/target', caption: '正确率', value: percent(qright, total) },
        ] as const)
      : ([{ name: 'qwrong', icon: 'common/mark-wrong', caption: '答错', value: many(qwrong) }] as const)),
    { name: 'usetime', icon: 'calc/stopwatch', caption: '用时', value: formateTime(usetime) },
    {
      name: 'avgUsetime',
      icon: 'calc/flash',
      caption: '平均',
      value: t('【-x1-】秒', { customize: [String(each)], returnSelfIfCN: 'always' }),
    },
  ];
}

interface Verdict {
  title: string;
  mascot: Picture;
  /** Why it ended before its end. */
  note?: string;
}

/** How the round went, in words for a child. A race is never lost: it only ends. */
function verdict({ record, params }: FinishedRound): Verdict {
  const { qright, qwrong, isSuccess } = record;
  const isDone = isSuccess === 'T';
  if (params.isSports) return { title: isDone ? '全部做完！' : '时间到！', mascot: 'common/mascot-happy' };
  if (!isDone) return { title: '差一点点！', mascot: 'common/mascot-oops', note: '爱心用完了，看看错在哪里吧' };
  if (!qwrong) return { title: '全对啦！', mascot: 'common/mascot-cheer' };
  if (qright >= qwrong) return { title: '过关啦！', mascot: 'common/mascot-cheer' };
  return { title: '全部做完！', mascot: 'common/mascot-happy' };
}

/** The card that sums a round up. Beside the list of mistakes it is narrow and keeps only the new round's button. */
export class SummarySheet extends Box {
  readonly replayBtn = build(tile({ name: 'replayBtn', icon: 'common/icon-replay' })) as TileButton;
  /** The golden bead: to the mistakes, or back if there are none. */
  readonly mainBtn: TileButton;
  private readonly card = new Image();
  private readonly remark = new Image();
  private readonly title = new Label() as Label & { text: string };
  private readonly note = new Label() as Label & { text: string };
  private readonly facts: { icon: Image; caption: Label & { text: string }; value: Label & { text: string } }[];
  private readonly words: { title: string; note: string; main: string };

  constructor(round: FinishedRound) {
    super();
    const hasWrong = round.record.qwrong > 0;
    const { title, mascot, note = '' } = verdict(round);
    this.words = { title: t(title), note: t(note), main: hasWrong ? '看错题' : '返回' };
    this.mainBtn = build(
      tile({ name: hasWrong ? 'qwrongBtn' : 'backBtn', size: 56, props: { skin: 'common/main-normal' } }),
    ) as TileButton;
    this.card.skin = 'common/card-on-night';
    this.remark.set({ name: 'remark', skin: mascot, centerX: 0, y: -MASCOT - 10, mouseEnabled: false });
    this.title.set({ name: 'title', font: 'title', align: 'center', valign: 'middle', y: 84, height: 100 });
    this.note.set({ align: 'center', valign: 'middle', color: color.inkSoft, y: 172, height: 60 });
    this.add(this.card, this.remark, this.title, this.note);
    this.facts = factsOf(round).map(({ name, icon, caption, value }) => {
      const fact = { icon: new Image(), caption: new Label(), value: new Label() } as (typeof this.facts)[number];
      fact.icon.set({ skin: icon, width: ICON, height: ICON });
      fact.caption.set({ text: t(caption), font: 'title', color: color.inkSoft, valign: 'middle' });
      fact.value.set({ name, text: value, font: 'title', align: 'right', valign: 'middle' });
      this.add(fact.icon, fact.caption, fact.value);
      return fact;
    });
    this.add(this.replayBtn, this.mainBtn);
  }

  /** Paper snippets for a round that went well. */
  celebrate(): void {
    if (this.remark.skin !== 'common/mascot-cheer') return;
    const snippets = new Animation();
    snippets.set({ source: 'common/snippets', anchorX: 0.5, centerX: 0, y: -MASCOT - 150, mouseEnabled: false });
    snippets.once('complete', snippets, snippets.destroy);
    this.insert(snippets, 0);
    snippets.play();
  }

  layout(width: number, height: number, isNarrow: boolean): void {
    const { card, title, note, replayBtn, mainBtn, words } = this;
    this.set({ width, height });
    card.set({ width, height });
    title.set({ text: words.title, fontSize: 76, x: PAD, width: width - 2 * PAD });
    quicklyAdaptfontSize(title, { isAcceptCN: true, autoWarp: false });

    note.set({ text: words.note, fontSize: type.size.body, x: PAD, width: width - 2 * PAD, visible: !isNarrow });
    quicklyAdaptfontSize(note, { isAcceptCN: true });

    const bottom = height - 44 - 126;
    this.layFacts(width, words.note && !isNarrow ? 232 : 200, bottom - 24);

    const inner = width - 2 * PAD;
    const first = isNarrow ? inner : inner * 0.44;
    replayBtn.set({ x: PAD, y: bottom + 8, width: first, height: 126 });
    mainBtn.set({ x: PAD + first + 28, y: bottom, width: inner - first - 28, height: 140, visible: !isNarrow });
    fitTiles([{ button: replayBtn, label: '再来一次' }]);
    if (!isNarrow) fitTiles([{ button: mainBtn, label: words.main }]);
  }

  private layFacts(width: number, top: number, bottom: number): void {
    const step = Math.min(112, (bottom - top) / this.facts.length);
    const start = top + (bottom - top - step * this.facts.length) / 2;
    const left = PAD + ICON + 22;
    const room = width - left - PAD;
    this.facts.forEach(({ icon, caption, value }, i) => {
      const y = start + i * step;
      icon.set({ x: PAD, y: y + (step - ICON) / 2 });
      value.set({ fontSize: 54, y, height: step, width: undefined });
      const wide = value.textWidth;
      value.set({ x: width - PAD - wide, width: wide });
      caption.set({ fontSize: type.size.body + 6, x: left, y, width: room - wide - 16, height: step });
      quicklyAdaptfontSize(caption, { max_width: room - wide - 16, min_size: type.minimum });
    });
    const size = Math.min(...this.facts.map(({ caption }) => caption.fontSize));
    for (const { caption } of this.facts) caption.fontSize = size;
  }
}
