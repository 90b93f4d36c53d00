import { Box, type Node } from '../../engine';
import { Counter } from './counter';
import type { Option } from './option';

const GAP = { x: 20, y: 18, edge: 20 };
/** Greatest scale of controls that have room. */
const LARGEST = 1.2;
/** If the scale of one line would be less than the first value, the controls take two lines, and so on. */
const SMALLEST = [0.9, 0.85];
/** Sizes of an option. Two options with names are wider, because there is room for long text. */
const OPTION = { width: 146, named: 166, wide: 212, height: 180, gap: 16 };

const sum = (sizes: readonly number[]) => sizes.reduce((all, one) => all + one, 0);
const widthOf = (line: readonly Node[]) => sum(line.map(({ width }) => width)) + (line.length - 1) * GAP.x;

const longest = (lines: readonly Node[][]) => Math.max(...lines.map(widthOf));

/** Splits the groups into lines that are as short as possible. Their order stays the same. */
function split(groups: readonly Node[], lines: number): Node[][] {
  if (lines === 1) return [[...groups]];
  const all = groups.slice(1).map((_, i) => [groups.slice(0, i + 1), ...split(groups.slice(i + 1), lines - 1)]);
  return all.reduce((best, one) => (longest(one) < longest(best) ? one : best), all[0] ?? [[...groups]]);
}

/**
 * Places groups of controls side by side on the counter, which becomes as high as they need. Hidden groups keep their
 * places, so that nothing moves under the finger when one of them appears.
 */
export function placeGroups(counter: Counter, groups: readonly Node[]): void {
  const { width } = counter.lay(Counter.least);
  let lines: Node[][] = [[...groups]];
  for (const scale of SMALLEST) if (longest(lines) * scale > width) lines = split(groups, lines.length + 1);
  const tall = lines.map((line) => Math.max(...line.map(({ height }) => height)));
  const needed = sum(tall) + (lines.length - 1) * GAP.y;
  const height = Math.max(Counter.least, needed + 2 * GAP.edge);
  const room = counter.lay(height);
  const scale = Math.min(LARGEST, room.width / Math.max(...lines.map(widthOf)), (height - 2 * GAP.edge) / needed);
  let y = (height - needed * scale) / 2;
  lines.forEach((line, i) => {
    const gap = (room.width - scale * sum(line.map(({ width }) => width))) / (line.length + 1);
    let x = room.x + gap;
    for (const group of line) {
      group.set({ scale, x, y: y + ((tall[i]! - group.height) / 2) * scale });
      x += group.width * scale + gap;
    }
    y += (tall[i]! + GAP.y) * scale;
  });
}

/** Returns a group for the counter, with pictures of which one is chosen. */
export function optionGroup(options: readonly Option[]): Box {
  const named = options.length > 2 ? OPTION.named : OPTION.wide;
  const width = options.some(({ words }) => words !== '') ? named : OPTION.width;
  const { gap, height } = OPTION;
  options.forEach((option, i) => option.set({ x: i * (width + gap), y: 0, width, height }));
  const box = new Box().set({ width: options.length * (width + gap) - gap, height });
  return box.add(...options);
}
