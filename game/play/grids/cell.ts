import { Box, Drawing, Image, Label, type Picture } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { dashes } from '../../ui';

const { color, night, stroke } = tokens;

export type Theme = 'night' | 'paper';

/**
 * `head`: a heading. `bead`: a number at the start of a row or column. `term`: a given number. `answer`: filled in by
 * the pupil. `solution`: the right answer.
 */
export type CellRole = 'head' | 'bead' | 'term' | 'answer' | 'solution';

/**
 * State of an answer cell: empty or filled (`open`), being filled (`now`), or marked. The beads at the start of its row
 * and column are `now`, too.
 */
export type CellState = 'open' | 'now' | 'right' | 'wrong';

const RADIUS = 22;
/** Greatest height of a bead, as a share of its width. */
const BEAD = 0.62;

const grounds: Record<Theme, Record<'open' | 'now', Picture>> = {
  night: { open: 'common/cell-open', now: 'common/cell-now' },
  paper: { open: 'common/cell-open-paper', now: 'common/cell-now-paper' },
};

/** One cell of a grid. Right and wrong answers differ in border and seal, not only in colour. */
export class Cell extends Box {
  private readonly ground = new Image();
  private readonly border = new Drawing();
  private readonly label = new Label();
  private readonly seal = new Image();
  private shown: CellState = 'open';

  constructor(
    readonly role: CellRole,
    private readonly theme: Theme,
    isHeading = role === 'head',
  ) {
    super();
    const isNight = theme === 'night';
    const soft = isNight ? night.textSoft : color.inkSoft;
    this.label.set({
      font: isHeading ? 'title' : 'tvhand',
      align: 'center',
      valign: 'middle',
      color:
        role === 'solution' ? color.rightText : isHeading ? soft : isNight && role !== 'bead' ? night.text : color.ink,
    });
    this.add(this.ground, this.border, this.label, this.seal);
    for (const part of this.children) part.mouseEnabled = false;
    this.mouseEnabled = role === 'answer';
    this.on('resize', this, this.draw);
  }

  get text(): string {
    return String(this.label.text);
  }
  set text(text: string) {
    this.label.text = text;
  }

  get fontSize(): number {
    return this.label.fontSize;
  }
  set fontSize(size: number) {
    this.label.fontSize = size;
  }

  /** Colour of a number or heading. Answers get the colour of their state instead. */
  set ink(colour: string) {
    this.label.color = colour;
  }

  get state(): CellState {
    return this.shown;
  }
  set state(state: CellState) {
    if (state === this.shown) return;
    this.shown = state;
    this.draw();
  }

  private draw(): void {
    // Waits until the cell has a size. Otherwise its parts would determine the size that they have to follow.
    if (!this.hasBox) return;
    const { width, height, ground, border, label, seal, theme, role, shown } = this;
    const gap = Math.min(8, height * 0.06);
    const inner = { x: gap, y: gap, width: width - 2 * gap, height: height - 2 * gap };
    label.set({ width, height });
    border.clear();
    ground.visible = seal.visible = false;
    if (role === 'bead') {
      const skin = shown === 'now' ? 'common/head-bead-now' : 'common/head-bead';
      const high = Math.min(inner.height, inner.width * BEAD);
      ground.set({ ...inner, y: (height - high) / 2, height: high, skin, visible: true });
    }
    if (role !== 'answer') return;
    const isMarked = shown === 'right' || shown === 'wrong';
    if (!isMarked) {
      ground.set({ ...inner, skin: grounds[theme][shown], visible: true });
      label.color = theme === 'night' ? night.text : color.ink;
      return;
    }
    const radius = Math.min(RADIUS, inner.height / 3);
    const fill = shown === 'right' ? color.rightTint : color.wrongTint;
    const line = { line: shown === 'right' ? color.right : color.wrong, lineWidth: stroke.line };
    border.rect(inner.x, inner.y, inner.width, inner.height, { fill, radius, ...(shown === 'right' && line) });
    if (shown === 'wrong') dashes(border, inner, radius, line);
    label.color = shown === 'right' ? color.rightText : color.wrongText;
    const size = Math.min(40, height * 0.5);
    seal.set({
      skin: shown === 'right' ? 'common/mark-right' : 'common/mark-wrong',
      width: size,
      height: size,
      x: width - size * 0.85,
      y: -size * 0.15,
      visible: true,
    });
  }
}
