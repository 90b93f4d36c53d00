import { Box, Image, NumberLabel, finishTweens, stage, tween, type Picture } from '../../engine';
import { tokens } from '../../art/tokens';
import { formateTime } from '../kit/format';
import { isCalm } from './motion';
import { Text } from './text';
import type { Words } from './words';

const { color, night } = tokens;
const HEIGHT = 100;
const FACE = 92;
const SIDE = 34;
const ICON = 58;

/** A short text on a pill of paper, such as "5 / 10" or a star and its number. The pill is as wide as its content. */
export class Pill extends Box {
  protected readonly ground = new Image();
  protected readonly icon = new Image();
  private readonly caption = new Text();

  constructor(
    words: Words = '',
    icon: Picture | '' = '',
    /** Whether the pill is dark. A change is visible from the next words on. */
    public isNight = false,
  ) {
    super();
    this.icon.set({ skin: icon, x: SIDE - 6, y: (FACE - ICON) / 2, width: ICON, height: ICON, visible: icon !== '' });
    this.caption.set({ font: 'title', size: 46, height: FACE, valign: 'middle' });
    this.add(this.ground, this.icon, this.caption);
    this.mouseEnabled = false;
    this.words = words;
  }

  get words(): Words {
    return this.caption.words;
  }
  set words(words: Words) {
    const { caption, icon, ground, isNight } = this;
    const x = icon.visible ? SIDE + ICON + 8 : SIDE;
    caption.set({ words, x, color: isNight ? night.text : color.ink });
    ground.set({
      skin: isNight ? 'common/pill-night' : 'common/pill-paper',
      width: x + caption.textWidth + SIDE,
      height: HEIGHT,
    });
    this.set({ width: ground.width, height: FACE });
  }
}

const FOOT = { height: 80, side: 40, bottom: 16 };

/** A sentence on paper at the lower edge of the screen. Directly on a picture it would be hard to read. */
export class Footnote extends Box {
  /** Height that it takes at the lower edge of the screen. */
  static readonly room = FOOT.height + FOOT.bottom;
  private readonly ground = new Image();
  private readonly caption = new Text();

  constructor(name: string, bold = true) {
    super();
    this.ground.set({ skin: 'common/pill-paper', height: FOOT.height });
    this.caption.set({ name, size: 40, bold, align: 'center', valign: 'middle', y: 6, height: 60 });
    this.mouseEnabled = false;
    this.add(this.ground, this.caption);
    this.on('added', this, this.lay);
  }

  set words(words: Words) {
    this.caption.words = words;
    this.lay();
  }

  lay(): void {
    const { ground, caption } = this;
    this.set({ x: stage.width / 2, y: stage.height - Footnote.room });
    const room = stage.width - 4 * FOOT.side;
    caption.set({ x: -room / 2, width: room });
    const width = caption.textWidth + 2 * FOOT.side;
    ground.set({ x: -width / 2, width });
  }
}

/** Shows a time such as "1:26" beside an alarm clock. In the last seconds it is red and beats. */
export class ClockPill extends Box {
  private readonly ground = new Image();
  private readonly icon = new Image();
  private readonly caption = new NumberLabel();
  private shown = '';

  constructor(private readonly isNight = false) {
    super();
    this.icon.set({ anchorX: 0.5, anchorY: 0.5, x: SIDE + ICON / 2 - 4, y: FACE / 2 });
    this.caption.set({
      name: 'time',
      fontSize: tokens.type.size.clock,
      x: SIDE + ICON + 12,
      height: FACE,
      valign: 'middle',
    });
    this.add(this.ground, this.icon, this.caption);
    this.mouseEnabled = false;
    this.show(0);
  }

  show(seconds: number, isHurrying = false): void {
    const text = formateTime(seconds * 1000, true);
    if (text + String(isHurrying) === this.shown) return;
    this.shown = text + String(isHurrying);
    const { ground, icon, caption, isNight } = this;
    const calm = isNight ? night.text : color.ink;
    caption.set({ text, color: isHurrying ? (isNight ? color.wrongBright : color.wrong) : calm });
    icon.skin = isHurrying ? 'common/clock-hurry' : 'common/clock';
    const skin = `common/pill-${isNight ? 'night' : 'paper'}${isHurrying ? '-hurry' : ''}` as const;
    ground.set({ skin, width: caption.x + caption.textWidth + SIDE, height: HEIGHT });
    this.set({ width: ground.width, height: FACE });
    if (isHurrying && !isCalm()) this.beat();
  }

  private beat(): void {
    const { icon } = this;
    finishTweens(icon);
    tween(icon, { scale: 1.25 }, 110, 'cubicOut', () => tween(icon, { scale: 1 }, 240, 'sineOut'));
  }
}
