/** Returns the outline of a main button: a long bead, shaped as a flat hexagon with round corners. */
export function beadOutline(width: number, height: number): string {
  const tip = height * 0.33;
  const end = height * 0.22;
  const side = height * 0.29;
  const points = [
    [0, height * 0.5, end],
    [tip, 0, side],
    [width - tip, 0, side],
    [width, height * 0.5, end],
    [width - tip, height, side],
    [tip, height, side],
  ] as const;
  return `${points
    .map(([x, y, radius], i) => {
      const towards = ([toX, toY]: readonly number[]) => {
        const length = Math.hypot(toX! - x, toY! - y) || 1;
        const part = Math.min(radius, length / 2) / length;
        return `${(x + (toX! - x) * part).toFixed(1)} ${(y + (toY! - y) * part).toFixed(1)}`;
      };
      const corner = `Q${x.toFixed(1)} ${y.toFixed(1)} ${towards(points[(i + 1) % 6]!)}`;
      return `${i ? 'L' : 'M'}${towards(points[(i + 5) % 6]!)}${corner}`;
    })
    .join('')}Z`;
}
