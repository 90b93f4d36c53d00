// Reads a calculation as a child does: by what is drawn, where, and how large. The data isn't asked.
import type { Area, Shape, Written } from '../../engine/written';
import { tokens } from '../../art/tokens';

/** Numbers on a line that are nearer than that, in sizes of their text, read as one: a digit is 0.6 wide. */
const APART = 0.8;
/** Ten points on a phone. */
const SMALLEST = 28;

interface Piece {
  text: string;
  /** 0 for beads, which no digit continues. */
  size: number;
  area: Area;
}

const right = ({ x, width }: Area) => x + width;
const middle = ({ y, height }: Area) => y + height / 2;
/** Both stand on one line. */
const isLevel = (a: Area, b: Area) => Math.abs(middle(a) - middle(b)) < Math.min(a.height, b.height) / 2;
const holds = (outer: Area, { x, width, y, height }: Area) =>
  outer.x <= x + 4 && outer.y <= y + 4 && right(outer) >= x + width - 4 && outer.y + outer.height >= y + height - 4;

/** The number that beads show on their rods, with its sign. */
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
  words: readonly Written[];
  shapes: readonly Shape[];
  /** Of the screen. */
  width: number;
}

/** What stands there as a calculation on a line, with a "+" where there is no sign; "?" and why where it can't be read. */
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
    if (isOut || isCut || below || size < SMALLEST) return `? ${text} ${isOut || isCut ? 'cut' : (below ?? size)}`;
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

/** The result of a calculation with whole numbers. */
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
