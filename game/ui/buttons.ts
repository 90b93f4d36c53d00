import {
  animate,
  Button,
  call,
  Image,
  isCalm,
  measureText,
  register,
  stopTweens,
  to,
  type Picture,
  type Props,
} from '../../engine';
import { withProps } from '../../engine/props';
import type { IconName } from '../../art/icons';
import { tokens } from '../../art/tokens';
import { quicklyAdaptfontSize } from '../kit/fit';
import { clicks } from '../kit/screen';
import { narrowScale } from './edges';
import { say, type Words } from './words';

const { color, night, type } = tokens;
const GAP = 14;

const looks = {
  /** White paper, for everything except the next thing to do. */
  paper: { skin: 'common/plate-paper-normal', colors: [color.ink, color.disabledText], side: 24 },
  night: { skin: 'common/plate-night-normal', colors: [night.text, night.disabledText], side: 24 },
  /** Golden, for the next thing to do. Each screen has one such button. */
  gold: { skin: 'common/main-normal', colors: [color.ink, color.disabledText], side: 56 },
  goldNight: { skin: 'common/main-night-normal', colors: [color.ink, night.disabledText], side: 56 },
  /** The selected one of several tiles. */
  chosen: { skin: 'common/tab-selected', colors: [color.white, color.white], side: 24 },
} as const;

/**
 * Returns the picture of an icon. Line icons have a white version for dark backgrounds. Other pictures stay the same.
 */
const pictureOf = (icon: IconName | Picture, isWhite: boolean): Picture => {
  const skin = icon.includes('/') ? icon : `common/icon-${icon}`;
  return (isWhite && skin.includes('/icon-') ? `${skin}-white` : skin) as Picture;
};

class TileProps {
  words: Words = '';
  /** Name of a line icon, or any picture. */
  icon: IconName | Picture | '' = '';
  /** Width of the icon. 0: about as high as the text. */
  iconWidth = 0;
  look: keyof typeof looks = 'paper';
  size: number = tokens.type.size.button;
  /** Largest font size that the tiles beside it can have, too. */
  most = Infinity;
  /** Whether the icon is left out to make room for long text. */
  isBare = false;
}

/** A button with text in the pupil's language, and an icon before it. Both are made to fit the width. */
export class Tile extends withProps(Button, TileProps) {
  readonly #icon = new Image();
  #laid = '';

  constructor(props: Props<Tile> = {}) {
    super();
    this.#icon.mouseEnabled = false;
    this.add(this.#icon);
    clicks(this);
    this.set({ height: 116, ...props });
  }

  override get leadsOn(): boolean {
    return true;
  }

  protected override drawContent(): void {
    this.#lay();
    super.drawContent();
  }

  private get shownIcon(): IconName | Picture | '' {
    // Check boxes always stay, because they show what is selected.
    return this.isBare && !this.icon.includes('check') ? '' : this.icon;
  }

  get #iconWidth(): number {
    return this.iconWidth || Math.min(58, this.size * 1.05);
  }

  /** Font size that this tile's own text needs. */
  get needed(): number {
    return this.#fit().labelSize;
  }

  /** Returns the text as it fits beside the icon, perhaps on two lines. */
  #fit() {
    const { words, shownIcon: icon, look, size, width, height, labelFont } = this;
    const { side } = looks[look];
    const fit = (free: number) => {
      const fitted = { label: say(words), labelSize: size, labelFont, width, height };
      const room = width - 2 * free - (icon ? this.#iconWidth + GAP : 0);
      quicklyAdaptfontSize(fitted, { isAcceptCN: true, max_width: room });
      return fitted;
    };
    const fitted = fit(side);
    // Readable text is more important than the space beside it.
    return fitted.labelSize * narrowScale() < type.minimum ? fit(side * 0.6) : fitted;
  }

  #lay(): void {
    const { words, shownIcon: icon, look, size, most, width, height, disabled } = this;
    const key = [JSON.stringify(words), icon, this.#iconWidth, look, size, most, width, height, disabled].join();
    // The changes below call this method again.
    if (key === this.#laid) return;
    this.#laid = key;
    const { skin, colors, side } = looks[look];
    const [ink, faded] = colors;
    const { label, labelSize } = this.#fit();
    this.set({ skin, label, labelSize: Math.min(labelSize, most), labelColors: [ink, ink, ink, faded].join() });
    this.labelPadding = 0;
    const picture = this.#icon;
    picture.visible = icon !== '';
    if (!icon) return;
    const wide = this.#iconWidth;
    const text = this.label
      ? measureText(String(this.label), { font: this.labelFont, fontSize: this.labelSize }).width
      : 0;
    const start = Math.max(side * 0.7, (width - wide - GAP - text) / 2);
    picture.set({
      skin: pictureOf(icon, ink === night.text),
      width: wide,
      height: wide,
      x: text ? start : (width - wide) / 2,
      centerY: -5,
      alpha: disabled ? 0.5 : 1,
    });
    this.labelPadding = text ? `0,0,0,${wide + GAP}` : 0;
  }
}
register('ui.Tile', Tile);

/**
 * Gives buttons that belong together the same font size, the smallest that any of them needs. If that is less than
 * `readable`, all of them lose their icons.
 */
export function evenTiles(tiles: readonly Tile[], readable: number = type.minimum): void {
  const smallest = () => Math.min(...tiles.map(({ needed }) => needed));
  for (const tile of tiles) tile.isBare = false;
  if (smallest() < readable) for (const tile of tiles) tile.isBare = true;
  const most = smallest();
  for (const tile of tiles) tile.most = most;
}

class RoundButtonProps {
  icon: IconName = 'pause';
  isNight = false;
  /** Whether the icon rocks from side to side, unless the pupil wants less motion. */
  rocks = false;
}

/** A round button with an icon. `selected` makes it golden. */
export class RoundButton extends withProps(Button, RoundButtonProps) {
  readonly #icon = new Image();
  #isRocking = false;

  constructor(props: Props<RoundButton> = {}) {
    super();
    this.#icon.set({ anchorX: 0.5, anchorY: 0.5, centerX: 0, centerY: -5, mouseEnabled: false });
    this.add(this.#icon);
    clicks(this);
    this.set({ selectedSkin: 'common/round-selected', hitScale: 1.12, ...props });
  }

  protected override drawContent(): void {
    const { icon, isNight, disabled, selected } = this;
    this.skin = isNight ? 'common/round-night-normal' : 'common/round-paper-normal';
    this.#icon.skin = `common/icon-${icon}${isNight && !selected ? '-white' : ''}` as Picture;
    this.#icon.alpha = disabled ? 0.45 : 1;
    if (this.rocks !== this.#isRocking) this.#rock();
    super.drawContent();
  }

  #rock(): void {
    const icon = this.#icon;
    this.#isRocking = this.rocks;
    stopTweens(icon);
    const turn = (rotation: number) => to(icon, { rotation }, 260, 'sineInOut');
    if (!this.rocks) animate(icon, turn(0));
    else if (!isCalm())
      animate(
        icon,
        turn(-16),
        turn(16),
        call(() => this.#rock()),
      );
  }
}
register('ui.RoundButton', RoundButton);
