// Buttons and backgrounds for text: plates, keys, options, round buttons, main buttons and panels. All can be stretched
// between their corners, except the round and the dashed ones.
import { bead, circle, group, line, path, rect, roundedPolygon, svg, tile, type Tile } from '../../draw';
import { tokens } from '../../tokens';

const { color, night } = tokens;

/**
 * A look names only what differs from the defaults of `tile`, but each set needs all three states,
 * because `states` makes one picture for each entry.
 */
type States = { normal: Partial<Tile>; pressed: Partial<Tile>; disabled: Partial<Tile> };
/**
 * `gold` and `paperTool` use the same disabled look, so a change to it here also changes their
 * keys. Its `depth` and `room` add up to 10, so change them together.
 */
const paper: States = {
  normal: { face: color.white, border: color.paperLine, edge: color.paperEdge },
  pressed: { face: color.paperDeep, border: color.paperLine, edge: color.paperEdge, sink: 7 },
  disabled: { face: color.disabledFace, border: color.disabledEdge, edge: color.disabledEdge, depth: 4, room: 6 },
};
/**
 * Unlike the paper looks, these set no border. The disabled look is shared with `goldAtNight` and
 * `tool`.
 */
const dark: States = {
  normal: { face: night.key, edge: night.keyEdge },
  pressed: { face: night.keySoft, edge: night.keyEdge, sink: 7 },
  disabled: { face: night.disabledFace, edge: night.keyEdge, depth: 4, room: 6 },
};
/**
 * A disabled OK key looks exactly like any other disabled paper key, since size and look are the
 * same.
 */
const gold: States = {
  normal: { face: color.gold, edge: color.goldEdge },
  pressed: { face: color.goldShade, edge: color.goldEdge, sink: 7 },
  disabled: paper.disabled,
};
/**
 * The faces are those of `gold`. Only the edge and the disabled look are different at night.
 */
const goldAtNight: States = {
  normal: { face: color.gold, edge: '#A86A05' },
  pressed: { face: color.goldShade, edge: '#A86A05', sink: 7 },
  disabled: dark.disabled,
};
const tool: States = {
  normal: { face: night.keyTool, edge: night.keyEdge },
  pressed: { face: '#2F5D88', edge: night.keyEdge, sink: 7 },
  disabled: dark.disabled,
};
/**
 * The normal face here is the pressed face of `paper`, so the pressed state needs a colour of its
 * own to be told apart.
 */
const paperTool: States = {
  normal: { face: color.paperDeep, border: color.paperLine, edge: color.paperEdge },
  pressed: { face: '#EBDCC4', border: color.paperLine, edge: color.paperEdge, sink: 7 },
  disabled: paper.disabled,
};

/**
 * The order of the spreads matters: a look comes last and wins over the size and over the empty
 * face and edge, which are there because a look may leave them out by its type. All looks here set
 * both. For `key-paper`, the names become `key-paper-normal`, `key-paper-pressed` and
 * `key-paper-disabled`.
 */
const states = (name: string, size: Pick<Tile, 'width' | 'height' | 'radius'>, looks: States) =>
  Object.fromEntries(
    Object.entries(looks).map(([state, look]) => [`${name}-${state}`, tile({ face: '', edge: '', ...size, ...look })]),
  );

const plate = { width: 160, height: 116, radius: 36 };
const key = { width: 100, height: 110, radius: 34 };
/**
 * The radius is half the width, so the top has no straight part that could be stretched. The
 * height is 10 more than the width, which leaves space below for the edge.
 */
const round = { width: 108, height: 118, radius: 54 };
/**
 * Only the selected and right options use this size. The wrong ones have fixed sizes, because they
 * are dashed.
 */
const option = { width: 160, height: 150, radius: 40 };

/** The golden main button. Its borders are 60 pixels on the right and 150 on the left. */
function main(face: string, shade: string, shine: string, edge: string, depth = 12, sink = 0): string {
  // `high` is the height of the face. The picture adds 12 pixels for the edge below it, so a
  // `depth` above 12 would be cut off.
  const [width, high] = [400, 120];
  const [tip, middle] = [39.6, high / 2];
  // Clockwise from the left tip. The radii in the next statement follow the same order: 26.4 for
  // the two tips, first and fourth, and 34.3 for the other four corners.
  const points = [
    [0, middle],
    [tip, 0],
    [width - tip, 0],
    [width, middle],
    [width - tip, high],
    [tip, high],
  ] as const;
  const outline = roundedPolygon(points, [26.4, 34.3, 34.3, 26.4, 34.3, 34.3]);
  // The shaded lower part of the face. It starts just below the middle, at 67.2 of 120, and stays
  // a few pixels inside the outline. Left and right mirror each other: 7.9 and 392.1 add up to
  // 400, as do 41.6 and 358.4.
  const lower = [
    [7.9, 67.2],
    [392.1, 67.2],
    [358.4, 115.8],
    [41.6, 115.8],
  ] as const;
  // The edge is drawn first and stays outside the group, so only the face with its shade and shine
  // moves when pressed. With a depth of 12 and a sink of 8, the edge ends at 132 and the face at
  // 128, so 4 pixels of edge remain.
  return svg(
    width,
    high + 12,
    path(outline, edge, `transform="translate(0 ${depth})"`) +
      group(
        path(outline, face) +
          path(roundedPolygon(lower, [6, 6, 32, 32]), shade) +
          line('M55.4 15.2H119.4', shine, 8.6) +
          circle(136.6, 15.2, 4.2, shine),
        0,
        sink,
      ),
  );
}

/**
 * A flat sheet with a dashed edge, for wrong answers. Dashes can't be stretched, so there is one picture for each size.
 */
const dashed = (width: number, height: number, radius = 38, thick = 8) => {
  // A stroke lies half on each side of its outline, so the outline moves in by half the thickness.
  // At 380 by 150 with a thickness of 8, the rectangle runs from y 11 to 143 and its stroke from 7
  // to 147, while the sides reach the picture's borders exactly.
  const [inner, top] = [thick / 2, 7 + thick / 2];
  // Dashes and gaps grow with the thickness: 8 gives dashes of 20 and gaps of 14.
  const dash = `stroke="${color.wrong}" stroke-width="${thick}" stroke-dasharray="${thick * 2.5} ${thick * 1.75}"`;
  return svg(width, height, rect(inner, top, width - thick, height - 10 - thick, radius, color.wrongTint, dash));
};

/**
 * `depth` and `room` always add up to 8, so the flat night pills and the raised paper pills
 * reserve the same space. A depth above 8 would make the room negative.
 */
const pill = (face: string, border: string, edge: string, depth: number) =>
  tile({ width: 120, height: 100, radius: 46, face, border, edge, depth, room: 8 - depth });

/**
 * The coloured strip is 20 pixels wide and drawn last, over the white sheet. Its left corners
 * repeat the sheet's radius of 32, so change both together. The faint shadow lies 10 pixels lower,
 * hence the height of 110.
 */
const toast = (fill: string) =>
  svg(
    160,
    110,
    rect(0, 10, 160, 100, 32, night.ground, 'opacity=".25"') +
      rect(0, 0, 160, 100, 32, color.white) +
      path('M32 0H20V100H32A32 32 0 0 1 0 68V32A32 32 0 0 1 32 0Z', fill),
  );

/**
 * Built once, because the paper and night names share it. Only the disabled main buttons differ
 * between the two.
 */
const mainNormal = main(color.gold, color.goldShade, '#FFE9A8', color.goldEdge);
const mainPressed = main('#F7B21C', '#EFA50C', '#FBD676', color.goldEdge, 12, 8);

/**
 * Outlined fields and cells are inset by half their stroke, so their outer shape stays the same
 * when the state changes. `field-night` has an inset of 2 and a radius of 38, `field-active` an
 * inset of 4 and a radius of 36, and both come out 120 wide with outer corners of 40. Keep this
 * sum when a stroke gets thicker, or the field seems to jump.
 */
export default {
  'main-normal': mainNormal,
  'main-pressed': mainPressed,
  'main-disabled': main(color.disabledFace, color.disabledFace, color.disabledFace, color.disabledEdge, 6),
  'main-night-normal': mainNormal,
  'main-night-pressed': mainPressed,
  'main-night-disabled': main(night.disabledFace, night.disabledFace, night.disabledFace, night.keyEdge, 6),
  ...states('plate-paper', plate, paper),
  ...states('plate-night', plate, dark),
  'tab-selected': tile({ ...plate, radius: 30, face: color.ink, edge: '#0A1A2C' }),
  ...states('round-paper', round, paper),
  ...states('round-night', round, dark),
  'round-selected': tile({ ...round, face: color.gold, edge: color.goldEdge }),
  ...states('key-paper', key, paper),
  ...states('key-night', key, dark),
  ...states('key-paper-tool', key, paperTool),
  ...states('key-night-tool', key, tool),
  ...states('key-paper-ok', key, gold),
  ...states('key-night-ok', key, goldAtNight),
  'option-paper-selected': tile({ ...option, face: '#FFF6DC', border: color.gold, edge: color.paperEdge, thick: 8 }),
  'option-night-selected': tile({ ...option, face: night.key, border: color.gold, edge: night.keyEdge, thick: 8 }),
  'option-right': tile({ ...option, face: color.rightTint, border: color.right, edge: color.right, thick: 8 }),
  'option-wrong': dashed(380, 150),
  'option-wrong-320': dashed(320, 150),
  'option-wrong-264': dashed(264, 130),
  // Answers in lists. The picture for right ones can be stretched, with borders of 30 pixels.
  'answer-right': tile({
    width: 120,
    height: 100,
    radius: 28,
    face: color.rightTint,
    border: color.right,
    edge: color.right,
    depth: 0,
    thick: 5,
  }),
  'answer-wrong': svg(
    210,
    100,
    rect(2.5, 2.5, 205, 95, 26, color.wrongTint, `stroke="${color.wrong}" stroke-width="5" stroke-dasharray="12 8"`),
  ),

  // Panels, with borders of 70 pixels.
  card: tile({
    width: 152,
    height: 160,
    radius: 56,
    face: color.white,
    border: color.paperLine,
    edge: color.paperEdge,
    depth: 12,
  }),
  'card-cream': tile({
    width: 152,
    height: 160,
    radius: 56,
    face: color.paper,
    border: color.paperLine,
    edge: color.paperEdge,
    depth: 12,
  }),
  'card-on-night': tile({ width: 152, height: 160, radius: 56, face: color.white, edge: '#050F1A', depth: 12 }),
  'panel-night': svg(140, 140, rect(0, 0, 140, 140, 56, night.panel)),
  'panel-paper': svg(140, 140, rect(0, 0, 140, 140, 56, color.paperDeep)),
  'well-paper': svg(100, 100, rect(0, 0, 100, 100, 40, color.paperDeep)),
  // Answer fields, with borders of 44 pixels.
  'field-night': svg(120, 120, rect(2, 2, 116, 116, 38, night.reply, `stroke="${night.line}" stroke-width="4"`)),
  'field-paper': svg(120, 120, rect(2, 2, 116, 116, 38, color.paper, `stroke="${color.paperEdge}" stroke-width="4"`)),
  'field-active': svg(120, 120, rect(4, 4, 112, 112, 36, color.white, `stroke="${color.gold}" stroke-width="8"`)),
  // Cells in a table of questions and the frame around it, with borders of 30 pixels.
  'cell-open': svg(90, 90, rect(2, 2, 86, 86, 22, night.reply, `stroke="${night.line}" stroke-width="4"`)),
  'cell-now': svg(90, 90, rect(4, 4, 82, 82, 20, night.reply, `stroke="${color.gold}" stroke-width="8"`)),
  'cell-open-paper': svg(90, 90, rect(2, 2, 86, 86, 22, color.white, `stroke="${color.paperEdge}" stroke-width="4"`)),
  'cell-now-paper': svg(90, 90, rect(4, 4, 82, 82, 20, '#FFF6DC', `stroke="${color.gold}" stroke-width="8"`)),
  'table-night': svg(90, 90, rect(0, 0, 90, 90, 32, night.panel)),
  'table-paper': svg(90, 90, rect(2, 2, 86, 86, 26, 'none', `stroke="${color.paperEdge}" stroke-width="4"`)),
  // Numbers at the edges of an operation table.
  'head-bead': svg(160, 84, bead(160, 84, 'blue', { light: false })),
  'head-bead-now': svg(160, 84, bead(160, 84, 'white', { light: false })),
  caret: svg(8, 92, rect(0, 0, 8, 92, 4, color.gold)),

  // Pills for clocks and counters, with borders of 46 pixels on the left and right.
  'pill-paper': pill(color.white, color.paperLine, color.paperEdge, 8),
  'pill-paper-hurry': pill(color.wrongTint, color.wrong, color.paperEdge, 8),
  'pill-night': pill(night.panel, night.panel, night.panel, 0),
  'pill-night-hurry': pill('#4A1E22', '#4A1E22', '#4A1E22', 0),

  // Messages that slide in from above, with borders of 36 pixels, and 60 on the left.
  'toast-right': toast(color.right),
  'toast-wrong': toast(color.wrong),
  'toast-info': toast(color.sky),
  sign: tile({
    width: 120,
    height: 92,
    radius: 26,
    face: '#FFF4DF',
    border: color.wood,
    edge: color.woodEdge,
    depth: 8,
    thick: 6,
  }),
};
