// The pangolin of the virus story. Only used by the art build.
import { circle, group, line, path, svg } from '../draw';
import { tokens } from '../tokens';

const { ink } = tokens.color;
const SCALE = '#B9793F';
const EDGE = '#8A5428';
const SKIN = '#F6D2A2';
const SKIN_SHADE = '#E5B27A';

/**
 * `crawling` uses this outline for the silhouette, the clip of the scales and the dark shape under
 * them, so a change moves all three.
 */
const back =
  'M10 150C50 154 66 128 92 92C124 48 198 40 236 82C250 98 254 118 244 132C204 150 134 152 102 148C70 164 34 166 10 150Z';
const head = 'M226 84C250 66 280 82 296 108C306 120 318 124 316 132C312 142 284 142 262 138C240 134 224 116 226 84Z';
const brow = 'M222 82C244 62 272 76 284 96C266 92 246 98 232 112C224 104 220 92 222 82Z';

/** Rows of overlapping scales. */
const scales = Array.from({ length: 7 }, (_, row) =>
  Array.from({ length: 11 }, (_, i) => {
    // Odd rows start half a scale further right, so each tip hangs over a joint in the next row:
    // row 0 starts at -4, row 1 at 9.
    const x = i * 26 + (row % 2) * 13 - 4;
    // Rows are 17 apart but scales are 25 tall, so each row covers 8 of the one below. This needs
    // the rows in reverse order, because SVG paints later shapes on top.
    const y = 46 + row * 17;
    return path(
      `M${x} ${y}h26q2 20 -13 25q-15 -5 -13 -25Z`,
      row % 2 ? '#C98A4C' : SCALE,
      `stroke="${EDGE}" stroke-width="3"`,
    );
  }).join(''),
)
  .reverse()
  .join('');

const leg = (x: number, foot: number, lift: number) => {
  const y = 172 - lift;
  // The bend follows the foot by half its shift: `leg(118, -14, 0)` bends at 107 and puts the foot
  // from 104 to 120.
  return `M${x} 128Q${x - 4 + foot / 2} 154 ${x + foot} ${y}H${x + foot + 16}`;
};

/** For each step, how far each pair of feet is ahead, and how high it is. */
const steps = [
  [-14, 0, 14, 0],
  [0, 0, 0, 12],
  [14, 0, -14, 0],
  [0, 12, 0, 0],
] as const;

function crawling(frame: number): string {
  // Legs move in diagonal pairs: `a` moves the far leg at 224 and the near one at 118, `b` the
  // other two. A frame outside 0 to 3 has no step and throws here.
  const [a, liftA, b, liftB] = steps[frame]!;
  const sway = frame % 2 ? 3 : 0;
  const far = leg(140, b, liftB) + leg(224, a, liftA);
  const near = leg(118, a, liftA) + leg(204, b, liftB);
  // Draws the silhouette for shadow and rim. Its legs are 40 wide under lines of 22, which leaves
  // 9 on each side.
  const shapes = (color: string) =>
    `<g fill="${color}" stroke="${color}" stroke-width="20" stroke-linejoin="round" stroke-linecap="round">` +
    `<path d="${far}${near}" fill="none" stroke-width="40"/><path d="${back}${head}"/></g>`;
  const id = `scales${frame}`;
  // The order sets the depth: far legs lie behind the body, near legs in front of it.
  return group(
    `<g transform="translate(0 7)" opacity=".2">${shapes(ink)}</g>${shapes('#fff')}` +
      line(far, SKIN_SHADE, 22) +
      path(head, SKIN) +
      `<clipPath id="${id}"><path d="${back}"/></clipPath>` +
      path(back, EDGE) +
      `<g clip-path="url(#${id})">${scales}</g>` +
      line('M104 146C140 150 204 148 242 131', SKIN, 12) +
      path(brow, SCALE) +
      line('M240 80Q248 88 262 86', EDGE, 4) +
      circle(270, 110, 9, ink) +
      circle(273, 107, 3.4, '#fff') +
      circle(314, 130, 6, ink) +
      line('M288 132Q296 134 302 130', ink, 4) +
      `<ellipse cx="262" cy="126" rx="9" ry="6" fill="#FF9E70" opacity=".7"/>` +
      line(near, SKIN, 22),
    0,
    -sway,
  );
}

export const PANGOLIN = { width: 350, height: 190 };

/** Four frames of crawling, one below the other. */
export const pangolinStrip = () => {
  const { width, height } = PANGOLIN;
  const frames = [0, 1, 2, 3].map((frame) => group(crawling(frame), 12, frame * height - 8));
  return svg(width, height * 4, frames.join(''));
};

/**
 * The offsets grow with `scale` like the picture size, so the margins keep their proportion.
 */
export const pangolinStill = (scale = 1) =>
  svg(PANGOLIN.width * scale, PANGOLIN.height * scale, group(crawling(0), 12 * scale, -8 * scale, scale));

/** The pangolin rolled up, protected by its scales. One eye is visible. */
export function pangolinBall(): string {
  const ball = circle(90, 90, 74, EDGE);
  const rim = (color: string) => circle(90, 90, 86, color);
  // The clip is on the outer group and the shift on the inner one, so the scales move while the
  // circle stays on the ball. Its radius of 70 leaves a dark edge of 4.
  return svg(
    184,
    190,
    `<g transform="translate(0 7)" opacity=".2">${rim(ink)}</g>${rim('#fff')}${ball}` +
      `<clipPath id="ball"><circle cx="90" cy="90" r="70"/></clipPath><g clip-path="url(#ball)">` +
      `${group(scales, -46, -36)}</g>` +
      path('M92 96C112 78 146 84 160 108C150 128 124 138 104 130C92 124 86 108 92 96Z', SKIN) +
      circle(122, 106, 9, ink) +
      circle(125, 103, 3.4, '#fff') +
      circle(153, 112, 5, ink),
  );
}
