import { Button, Drawing, Image, register, stopTweens, tween, type Picture, type Props } from '../../engine';
import { withProps } from '../../engine/props';
import { tokens } from '../../art/tokens';
import { designOf, quicklyAdaptfontSize } from '../kit/fit';
import { rounds } from '../kit/rest';
import { clicks } from '../kit/screen';
import { dashes } from './dashes';
import { isCalm, jump, shake } from './motion';
import { say, type Words } from './words';

const { color, night, motion } = tokens;
const SEAL = 84;
const LINE = 8;
const RADIUS = 38;

export type OptionState = 'open' | 'chosen' | 'right' | 'wrong' | 'faded';

class OptionProps {
  words: Words = '';
  picture: Picture | '' = '';
  size = 92;
  isNight = false;
  state: OptionState = 'open';
  /** Whether it is the same in every question, so that nobody has to read it when it appears. */
  isKnown = false;
}

/**
 * An answer to choose: a number, text, a picture, or a picture with its name. The option itself shows whether it was
 * right. When it opens again after that, it belongs to the next question, so it ignores taps for a moment.
 */
export class Option extends withProps(Button, OptionProps) {
  readonly #sheet = new Drawing();
  readonly #picture = new Image();
  readonly #seal = new Image();
  #laid = '';
  #stamped: OptionState = 'open';

  constructor(props: Props<Option> = {}) {
    super();
    this.#seal.set({ anchorX: 0.5, anchorY: 0.5, visible: false });
    this.#picture.set({ centerX: 0, centerY: -5 });
    for (const part of [this.#picture, this.#seal]) part.mouseEnabled = false;
    this.add(this.#picture, this.#seal);
    // Drawn below the text.
    this.addPart(this.#sheet.pixi, 0);
    clicks(this);
    this.set({ width: 340, height: 150, ...props });
  }

  /** False on first screens, where options choose a level or a setting. */
  override get isAnswer(): boolean {
    return rounds.isRunning;
  }

  /** A new option ignores taps until the pupil has had time to read it. */
  override get leadsOn(): boolean {
    return !this.isKnown;
  }

  /** Whether the option shows that it was right or wrong. */
  get isMarked(): boolean {
    return this.state === 'right' || this.state === 'wrong';
  }

  protected override drawContent(): void {
    this.#lay();
    super.drawContent();
  }

  protected override freeContent(): void {
    super.freeContent();
    this.#sheet.destroy();
  }

  #lay(): void {
    const { words, picture, size, isNight, state, width, height } = this;
    const key = [JSON.stringify(words), picture, size, isNight, state, width, height].join();
    // The changes below call this method again.
    if (key === this.#laid) return;
    this.#laid = key;
    const ink = { open: '', chosen: '', right: color.rightText, wrong: color.wrongText, faded: '' }[state];
    const calm = isNight ? night.text : color.ink;
    const faded = isNight ? night.disabledText : color.disabledText;
    const shown = state === 'faded' ? faded : ink || calm;
    const plate = isNight ? 'plate-night' : 'plate-paper';
    const skins = {
      open: `common/${plate}-normal`,
      chosen: isNight ? 'common/option-night-selected' : 'common/option-paper-selected',
      right: 'common/option-right',
      wrong: '',
      faded: `common/${plate}-disabled`,
    } as const;
    const isNumber = /^[\d\s.,:=+×÷/()²³-]+$/.test(say(words));
    this.set({
      skin: skins[state],
      labelColors: [shown, shown, shown, shown].join(),
      labelFont: isNumber ? 'tvhand' : 'title',
    });
    designOf(this).originFontSize = size;
    this.label = say(words);
    const named = picture && words !== '' ? size * 1.35 : 0;
    // Below a picture there is room for two small lines.
    const two = named ? Math.floor(size * 0.75) : height / 2;
    quicklyAdaptfontSize(this, { isAcceptCN: true, max_width: width - (named ? 24 : 56), max_size_when_wrap: two });

    this.#sheet.clear();
    if (state === 'wrong') {
      const frame = { x: LINE / 2, y: LINE, width: width - LINE, height: height - 2 * LINE };
      this.#sheet.rect(frame.x, frame.y, frame.width, frame.height, { fill: color.wrongTint, radius: RADIUS });
      dashes(this.#sheet, frame, RADIUS, { line: color.wrong, lineWidth: LINE });
    }
    const image = this.#picture;
    image.skin = picture;
    image.alpha = state === 'faded' ? 0.5 : 1;
    this.labelPadding = named ? `${height - named - 32},0,0,0` : 0;
    image.centerY = -5 - named / 2;
    if (picture) image.scale = Math.min(1, (height - 44 - named) / image.height, (width - 44) / image.width);
    this.#stamp();
  }

  #stamp(): void {
    const { state, width } = this;
    const seal = this.#seal;
    seal.visible = this.isMarked;
    if (state === this.#stamped) return seal.set({ x: width - 24 }) && undefined;
    if (state === 'open' && this.#stamped !== 'chosen') this.renew();
    this.#stamped = state;
    if (!this.isMarked) return;
    const size = SEAL / 100;
    stopTweens(seal);
    seal.set({
      skin: state === 'right' ? 'common/mark-right' : 'common/mark-wrong',
      x: width - 24,
      y: 14,
      scale: size,
    });
    if (state === 'wrong') return shake(this, 8);
    if (isCalm()) return;
    jump(this);
    seal.scale = size * 1.6;
    tween(seal, { scale: size }, motion.mark, 'backOut');
  }
}
register('ui.Option', Option);
