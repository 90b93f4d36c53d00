import { Box, Drawing, finishTweens, Image, timers, type Label, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { ownPage } from '../../kit/page';
import { onClickPlaySound } from '../../kit/screen';
import { dropIn, fitMiddle, shake, Text, Tile, type Words } from '../../ui';
import { NumberStepper } from '../settings-screen/box';
import { cycle, seconds, type Stepper } from '../settings-screen';
import { MOST_BITS, refusal, take, types, type DrillParams, type NumberField } from './params';

const WIDTH = 1350;
const HEIGHT = 836;
/** Height above the card for the figure that sits on its edge. */
const FRIEND = 170;
const CELL = 584;
const ROW = 130;
const TIP = 2000;

interface Field {
  tip: Words;
  by?: number;
  text?: (value: number) => Words;
  ends: readonly [min: number, max: number];
  note?: () => Words | undefined;
}

/** Settings of a drill, shown in front of the scene. The golden button starts the drill. */
export class SettingDialog extends Box {
  readonly sureBtn = new Tile({ name: 'sureBtn', words: '确定', look: 'gold', size: 60, width: 460, height: 140 });
  private readonly bg2 = new Drawing();
  private readonly settingDialog = new Box();
  private readonly boxes: Readonly<Record<string, NumberStepper>>;
  /** Digit counts that currently show a message that there can't be more. */
  private readonly full = new Set<NumberField>();

  constructor(
    private readonly params: DrillParams,
    friend: Picture,
    confirm: () => void,
  ) {
    super();
    this.set({ visible: false, mouseEnabled: true, left: 0, right: 0, top: 0, bottom: 0, zOrder: 20 });
    const { settingDialog, sureBtn } = this;
    const card = new Image();
    const rider = new Image();
    const title = new Text();
    card.set({ skin: 'common/card', y: FRIEND, width: WIDTH, height: HEIGHT });
    rider.set({ skin: friend, anchorX: 0.5, anchorY: 1, x: WIDTH - 250, y: FRIEND + 14, mouseEnabled: false });
    rider.scale = (FRIEND + 20) / rider.height;
    title.set({ name: 'title', words: ownPage.title, font: 'title', size: tokens.type.size.title, align: 'center' });
    title.set({ x: 60, y: FRIEND + 26, width: WIDTH - 120, height: 90, valign: 'middle' });

    const box = (stepper: Stepper, width = CELL) => new NumberStepper(stepper, width, () => this.update());
    const none = () => (this.params.stay ? undefined : '不限时间');
    this.boxes = {
      type: box({ name: 'typeBox', tip: '题型', isWide: true, ...cycle(params, 'type', types, { wraps: false }) }),
      minBit: box(this.number('minBit', { tip: '最小位', ends: [1, Infinity] })),
      maxBit: box(this.number('maxBit', { tip: '最大位', ends: [1, Infinity] })),
      ncount: box(this.number('ncount', { tip: '笔数', ends: [2, 100] })),
      interval: box(this.number('interval', { tip: '停留时间', by: 0.1, text: seconds, ends: [0, 10] })),
      qcount: box(this.number('qcount', { tip: '题数', ends: [1, 30] })),
      stay: box(this.number('stay', { tip: '答题时间', by: 0.1, text: seconds, ends: [0, 10], note: none })),
    };
    Object.values(this.boxes).forEach(({ node }, i) => {
      const [column, row] = i ? [(i - 1) % 2, Math.ceil(i / 2)] : [0.5, 0];
      node.set({ x: 60 + column * (WIDTH - 120 - CELL), y: FRIEND + 130 + row * ROW });
    });
    sureBtn.set({ x: (WIDTH - sureBtn.width) / 2, y: FRIEND + HEIGHT - 170 });
    sureBtn.on('click', this, () => (refusal(params) ? shake(this.boxes.maxBit!.node) : confirm()));
    settingDialog.set({ name: 'settingDialog', width: WIDTH, height: FRIEND + HEIGHT });
    settingDialog.add(rider, card, title, ...Object.values(this.boxes).map(({ node }) => node), sureBtn);
    this.bg2.set({ name: 'bg2', alpha: 0.6 });
    this.add(this.bg2, settingDialog);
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
    if (!this.onStage) return;
    this.lay();
    dropIn(this.settingDialog);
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

  private lay(): void {
    const { width, height, bg2, settingDialog } = this;
    finishTweens(settingDialog);
    bg2.clear().ground(width, height, tokens.night.ground);
    fitMiddle(settingDialog, this, { top: 20, bottom: 34, side: 40 });
  }
}
