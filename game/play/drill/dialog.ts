import { Box, Image, stage, timers, type Label, type Node, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { ownPage } from '../../kit/page';
import { onClickPlaySound } from '../../kit/screen';
import { Ground, placeName, placePicture, shake, sideEdge, Tile, TitleCards, type Words } from '../../ui';
import { HIGH, NOTE, NumberStepper, ROW } from '../settings-screen/box';
import { cycle, seconds, type Stepper } from '../settings-screen';
import { MOST_BITS, refusal, take, types, type DrillParams, type NumberField } from './params';

const COLUMNS = 4;
/** Additional width of the last column, which has words and the golden button. */
const WORDS = 100;
/** Space inside the card with the settings, and the card's distance from the lower edge of the stage. */
const CARD = { side: 24, top: 18, low: 10, bottom: 40, edge: 12 };
/** Pixels between two steppers, and between the card and the picture above it. */
const AIR = 14;
const TIP = 2000;

interface Field {
  tip: Words;
  by?: number;
  text?: (value: number) => Words;
  ends: readonly [min: number, max: number];
  note?: () => Words | undefined;
}

/**
 * First screen of a drill: the name and a picture of the game, and below them the settings. The golden button starts the
 * drill.
 */
export class SettingDialog extends Box {
  readonly sureBtn = new Tile({ name: 'sureBtn', words: '开始', look: 'gold', size: 76 });
  private readonly settingDialog = new Box();
  private readonly picture = new Box();
  private readonly cards = new TitleCards(ownPage.title);
  private readonly card = new Image();
  private readonly boxes: Readonly<Record<string, NumberStepper>>;
  /** Digit counts that currently show a message that there can't be more. */
  private readonly full = new Set<NumberField>();

  constructor(
    private readonly params: DrillParams,
    ground: Picture,
    picture: Node,
    confirm: () => void,
  ) {
    super();
    this.set({ visible: false, mouseEnabled: true, left: 0, right: 0, top: 0, bottom: 0, zOrder: 20 });
    const { settingDialog, sureBtn, card, cards } = this;
    const box = (stepper: Stepper, width = HIGH.width) => new NumberStepper(stepper, width, () => this.update(), true);
    const type = { name: 'typeBox', tip: '题型', isWide: true, ...cycle(params, 'type', types, { wraps: false }) };
    const none = () => (this.params.stay ? undefined : '不限时间');
    this.boxes = {
      minBit: box(this.number('minBit', { tip: '最小位', ends: [1, Infinity] })),
      maxBit: box(this.number('maxBit', { tip: '最大位', ends: [1, Infinity] })),
      ncount: box(this.number('ncount', { tip: '笔数', ends: [2, 100] })),
      type: box(type, HIGH.width + WORDS),
      interval: box(this.number('interval', { tip: '停留时间', by: 0.1, text: seconds, ends: [0, 10] })),
      qcount: box(this.number('qcount', { tip: '题数', ends: [1, 30] })),
      stay: box(this.number('stay', { tip: '答题时间', by: 0.1, text: seconds, ends: [0, 10], note: none })),
    };
    sureBtn.on('click', this, () => (refusal(params) ? shake(this.boxes.maxBit!.node) : confirm()));
    card.skin = 'common/card';
    this.picture.add(picture).mouseEnabled = false;
    settingDialog.set({ name: 'settingDialog', left: 0, right: 0, top: 0, bottom: 0 });
    settingDialog.add(this.picture, card, ...Object.values(this.boxes).map(({ node }) => node), sureBtn, cards);
    this.add(new Ground(ground).set({ name: 'bg2' }), settingDialog);
    onClickPlaySound(this);
    this.on('resize', this, this.lay);
  }

  private number(field: NumberField, { tip, by = 1, text = (value) => value, ends, note }: Field): Stepper {
    const { params } = this;
    const isDigits = field === 'minBit' || field === 'maxBit';
    return {
      name: `${field}Box`,
      tip,
      value: () => text(params[field]),
      step: (steps) => {
        if (isDigits && steps > 0 && params[field] === MOST_BITS) this.tellFull(field);
        take(params, field, params[field] + steps * by);
      },
      type: (typed) => take(params, field, typed),
      ends: () => ({ min: params[field] <= ends[0], max: params[field] >= ends[1] }),
      note: () =>
        (this.full.has(field) ? '·暂时最大支持5位' : field === 'maxBit' ? refusal(params) : undefined) ?? note?.(),
    };
  }

  private tellFull(field: NumberField): void {
    if (this.full.has(field)) return;
    this.full.add(field);
    timers.once(TIP, this, () => {
      this.full.delete(field);
      this.update();
    });
  }

  open(): void {
    this.visible = true;
    this.sureBtn.disabled = false;
    this.update();
    if (this.onStage) this.lay();
  }

  close(): void {
    this.visible = false;
  }

  private update(): void {
    const { boxes, params } = this;
    for (const box of Object.values(boxes)) box.update();
    const { wrongText, inkSoft } = tokens.color;
    boxes.maxBit!.node.child<Label>('note')!.color = refusal(params) ? wrongText : inkSoft;
  }

  /** Places the settings in two rows. The golden button is at the end of the second one. */
  private lay(): void {
    const { boxes, card, cards, picture, sureBtn } = this;
    const edge = sideEdge();
    const width = stage.width - 2 * edge;
    const needed = COLUMNS * HIGH.width + WORDS;
    const free = width - 2 * CARD.side;
    const scale = Math.min(1, (free - COLUMNS * AIR) / needed);
    const between = (free - needed * scale) / COLUMNS;
    const row = (HIGH.caption + ROW) * scale;
    const height = CARD.top + 2 * (row + NOTE) + CARD.low;
    const top = stage.height - CARD.bottom - height;
    const at = (i: number) => ({
      x: edge + CARD.side + between / 2 + (i % COLUMNS) * (HIGH.width * scale + between),
      y: top + CARD.top + Math.floor(i / COLUMNS) * (row + NOTE),
    });
    card.set({ x: edge, y: top, width, height: height + CARD.edge });
    Object.values(boxes).forEach((box, i) => {
      const { x, y } = at(i);
      box.node.set({ x, y: y + HIGH.caption * scale, scale });
      // Only the note of the most digits is long. It extends below the next box, which has none.
      const wide = box === boxes.maxBit ? 2 * HIGH.width : HIGH.width;
      box.node.child<Label>('note')!.set({ width: wide, align: wide > HIGH.width ? 'left' : 'center' });
    });
    this.update();
    const last = at(2 * COLUMNS - 1);
    sureBtn.set({ ...last, width: (HIGH.width + WORDS) * scale, height: row + AIR });
    placePicture(picture, top - AIR);
    placeName(cards);
  }
}
