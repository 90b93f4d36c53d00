import { Box, Drawing, Image, NumberLabel } from '../../../engine';
import { tokens } from '../../../art/tokens';
import type { Work } from '../../abacus/work';
import { thousandSeparator } from '../../kit/format';

const { color } = tokens;
const HIGH = 104;
const GAP = 10;

interface ChainPlace {
  /** Index of the term that is being worked on. */
  now: number;
  /** Whether its total is known. */
  isDone?: boolean;
  /** Whether the pupil has to find the totals. */
  isAsked?: boolean;
}

/**
 * Shows a sum as a chain on a rod. The totals are beads, and the terms hang between them. Long sums only show the part
 * around the current term.
 */
export class ChainStrip extends Box {
  private work?: Work;
  private place: ChainPlace = { now: 0 };

  constructor() {
    super();
    this.set({ name: 'chain', height: HIGH, mouseEnabled: false });
    this.on('resize', this, this.draw);
  }

  show(work: Work | undefined, place: ChainPlace = { now: 0 }): void {
    this.work = work;
    this.place = place;
    this.draw();
  }

  private draw(): void {
    this.destroyChildren();
    const { work, width } = this;
    const { now, isDone } = this.place;
    if (!work || !this.hasBox) return;
    const terms = work.terms.map(thousandSeparator);
    const totals = work.totals.map(thousandSeparator);
    const longest = (texts: readonly string[]) => Math.max(...texts.map((text) => text.length));
    const bead = Math.max(132, longest(totals) * 31 + 62);
    const tag = Math.max(88, longest(terms.slice(1)) * 27 + 30);
    const pitch = bead + tag + 2 * GAP;
    const room = Math.max(1, Math.floor((width - bead) / pitch));
    const shown = Math.min(terms.length - 1, room);
    const first = Math.max(0, Math.min(now - 1, terms.length - 1 - shown));
    const left = (width - bead - shown * pitch) / 2;

    const rod = new Drawing();
    // The rod continues to the edge if there are more terms.
    const from = first ? 0 : left + bead / 2;
    const to = first + shown < terms.length - 1 ? width : left + shown * pitch + bead / 2;
    rod.line(from, HIGH / 2, to, HIGH / 2, color.wood, 14);
    rod.line(from, HIGH / 2 - 3, to, HIGH / 2 - 3, color.woodLight, 5);
    this.add(rod);
    for (let i = first; i <= first + shown; i++) {
      const x = left + (i - first) * pitch;
      if (i > first) this.addTag(terms[i]!, x - GAP - tag, tag, i === now && !isDone, i > now);
      this.addBead(i, totals[i]!, x, bead);
    }
  }

  private addBead(i: number, total: string, x: number, width: number): void {
    const { now, isDone, isAsked } = this.place;
    const isNow = i === now && !isDone;
    const isKnown = i < now || (i === now && isDone);
    const ground = new Image();
    ground.set({ skin: isKnown || isNow ? 'common/bead-white' : 'common/bead-empty-paper', x, width, height: HIGH });
    this.add(ground);
    if (isNow) {
      const ring = new Image();
      ring.set({ skin: 'vabacus/held', x: x - 12, y: -12, width: width + 24, height: HIGH + 24 });
      this.add(ring);
    }
    // The first number is given, but later totals are a surprise.
    const text = (isKnown && !isAsked) || i === 0 ? total : isKnown || isNow ? '?' : '';
    this.addNumber(text, x, width, color.ink, 52);
  }

  private addTag(text: string, x: number, width: number, isNow: boolean, isAhead: boolean): void {
    const tag = new Drawing();
    const face = isNow ? color.ink : color.white;
    tag.rect(x, 22, width, 70, { fill: isNow ? tokens.night.keyEdge : color.paperEdge, radius: 22 });
    tag.rect(x, 14, width, 70, { fill: face, line: isNow ? color.ink : color.paperLine, lineWidth: 4, radius: 22 });
    this.add(tag);
    this.addNumber(text, x, width, isNow ? color.white : isAhead ? color.ink : color.inkSoft, 44);
  }

  private addNumber(text: string, x: number, width: number, ink: string, fontSize: number): void {
    const label = new NumberLabel();
    label.set({ text, x, y: -2, width, height: HIGH, align: 'center', fontSize, color: ink });
    this.add(label);
  }
}
