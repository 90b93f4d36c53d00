// Reads a calculation like a child: from the position and size of what is drawn, without using the data.
import type { Area, Shape, VisibleText } from '../../engine/visible-text';
import { tokens } from '../../art/tokens';

/**
 * Texts on a line whose distance is smaller than this share of their font size form one number. A digit's width is 0.6.
 */
const APART = 0.8;

interface Piece {
  text: string;
  /** Font size, or 0 for beads, which can't be part of a longer number. */
  size: number;
  area: Area;
}

const right = ({ x, width }: Area) => x + width;
const middle = ({ y, height }: Area) => y + height / 2;
/** Whether two areas are on the same line. */
const isLevel = (a: Area, b: Area) => Math.abs(middle(a) - middle(b)) < Math.min(a.height, b.height) / 2;
const holds = (outer: Area, { x, width, y, height }: Area) =>
  outer.x <= x + 4 && outer.y <= y + 4 && right(outer) >= x + width - 4 && outer.y + outer.height >= y + height - 4;

/** Returns the number that the beads on the rods show, with its sign. */
function readBeads(frame: Area, beads: readonly Area[], shapes: readonly Shape[]): Piece {
  const { bead, columnGap, left, right: beyond, beamGap } = tokens.abacus;
  const scale = beads[0]!.width / bead[0];
  const pitch = (bead[0] + columnGap) * scale;
  const rods = Math.round((frame.width - (left + beyond) * scale) / pitch);
  const beam = Math.min(...beads.map(({ y }) => y), frame.y + 16 * scale) + (bead[1] + beamGap) * scale;
  const digits = Array.from({ length: rods }, () => 0);
  for (const one of beads)
    digits[Math.floor((one.x + one.width / 2 - frame.x - left * scale) / pitch)]! += middle(one) < beam ? 5 : 1;
  const sign = shapes.find(({ skin, area }) => !skin && isLevel(area, frame) && right(area) <= frame.x + 4);
  const minus = sign && sign.area.height < sign.area.width / 2 ? '-' : '';
  return { text: minus + digits.join(''), size: 0, area: frame };
}

export interface Drawn {
  words: readonly VisibleText[];
  shapes: readonly Shape[];
  /** Width of the screen. */
  width: number;
}

/**
 * Returns the visible calculation as one line, with a "+" where there is no sign. Returns "?" and the reason if it
 * can't be read.
 */
export function read({ words, shapes, width }: Drawn): string {
  const frames = shapes.filter(({ skin }) => !skin);
  const beads = shapes.filter(({ skin }) => /^common\/bead-(?!empty)/.test(skin ?? '')).map(({ area }) => area);
  const pieces: Piece[] = [];
  for (const { area } of frames) {
    const own = beads.filter((bead) => holds(area, bead));
    if (own.length) pieces.push(readBeads(area, own, shapes));
  }
  for (const { text, lines, size, area, isCut, below } of words) {
    if (!/^[\d.,+×÷²³√=≈\s-]*[\d×÷][\d.,+×÷²³√=≈\s-]*$/.test(text)) continue;
    const isOut = area.x < -1 || right(area) > width + 1;
    if (isOut || isCut || below || size < tokens.type.minimum)
      return `? ${text} ${isOut || isCut ? 'cut' : (below ?? size)}`;
    const height = area.height / lines.length;
    lines.forEach((line, i) => pieces.push({ text: line, size, area: { ...area, y: area.y + i * height, height } }));
  }
  pieces.sort((a, b) => (isLevel(a.area, b.area) ? a.area.x - b.area.x : middle(a.area) - middle(b.area)));
  let line = '';
  pieces.forEach(({ text, size, area }, i) => {
    const last = pieces[i - 1];
    const isNext = last?.size && isLevel(last.area, area) && area.x - right(last.area) < APART * size;
    const bracket =
      last && isLevel(last.area, area) && frames.find((one) => holds(one.area, area) && !holds(one.area, last.area));
    if (bracket) line = `${text}÷${line}`;
    else line += isNext || /^[-+×÷]/.test(text) || /[,×]$/.test(line) || !line ? text : `+${text}`;
  });
  return line.replace(/[,\s]|[=≈]$/g, '');
}

/** Returns the result of a calculation with whole numbers. */
export const workOut = (line: string): string =>
  String(
    (line.match(/[-+]?[^-+]+/g) ?? []).reduce((sum, term) => {
      const [first = '', ...more] = term.split(/(?=[×÷])/);
      return (
        more.reduce(
          (value, factor) => (factor[0] === '×' ? value * Number(factor.slice(1)) : value / Number(factor.slice(1))),
          Number(first),
        ) + sum
      );
    }, 0),
  );
