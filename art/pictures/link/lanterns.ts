// Paper lanterns in wooden frames, and the cat that watches them from a roof.
import { bead, circle, group, line, path, picture, rect, stickerBody, svg, text } from '../../draw';
import { tokens } from '../../tokens';

const { gold, goldEdge, right, white, wood, woodEdge, woodLight, wrong } = tokens.color;
const [WIDE, HIGH] = [250, 205];

/** Returns a bar with curved ends, like a small roof. */
const eave = (fill: string, y: number) =>
  path(
    `M4 ${y}Q22 ${y + 8} 40 ${y + 8}H210Q228 ${y + 8} 246 ${y}Q242 ${y + 26} 222 ${y + 26}H28Q8 ${y + 26} 4 ${y}Z`,
    fill,
  );

interface Light {
  paper: string;
  /** Colour of the lower third. */
  glow: string;
  frame?: string;
  edge?: string;
  light?: string;
}

const lantern = ({ paper, glow, frame = wood, edge = woodEdge, light = woodLight }: Light, more = '') =>
  svg(
    WIDE,
    HIGH,
    rect(12, 20, 226, 184, 26, edge) +
      rect(12, 12, 226, 182, 26, frame) +
      rect(24, 22, 202, 160, 14, paper) +
      path('M24 138Q74 126 125 138T226 138V168Q226 182 212 182H38Q24 182 24 168Z', glow) +
      path('M24 22H52L24 50ZM226 22H198L226 50ZM24 182H52L24 154ZM226 182H198L226 154Z', light) +
      eave(edge, 4) +
      eave(frame, 0) +
      line('M44 14H206', light, 5) +
      more,
  );

const calm = { paper: '#FFF6DC', glow: '#FFEBB5' };
const dashes = `fill="none" stroke="${wrong}" stroke-width="9" stroke-linecap="round" stroke-dasharray="20 18"`;

/** A closed shutter, which covers a lantern while the game is paused. */
const shutter = svg(
  202,
  160,
  rect(0, 0, 202, 160, 14, '#8A5A30') +
    [0, 1, 2, 3, 4].map((i) => rect(6, 5 + i * 31, 190, 26, 8, i % 2 ? '#B97C42' : '#C4864A')).join('') +
    circle(101, 80, 34, '#8A5A30') +
    path('M112 52A29 29 0 1 0 128 92A24 24 0 0 1 112 52Z', '#FFE28F'),
);

/** A lantern seen from a distance, after it has risen. */
const light = svg(
  52,
  60,
  circle(26, 32, 25, 'rgba(255,214,122,.28)') +
    rect(12, 16, 28, 30, 8, '#FFD873') +
    rect(12, 32, 28, 14, 6, '#FFC247') +
    rect(9, 12, 34, 7, 3, '#B5713A') +
    rect(11, 43, 30, 6, 3, '#B5713A'),
);

const paw = (x: number) =>
  `<ellipse cx="${x}" cy="163" rx="27" ry="19" fill="${white}"/><ellipse cx="${x}" cy="163" rx="19" ry="12" fill="#FFC96B"/>` +
  line(`M${x - 6} 160V168M${x + 6} 160V168`, '#D98F2B', 4);

/** The cat, with its chin and paws on the roof ridge. */
const cat = svg(
  220,
  184,
  `<defs><clipPath id="ridge"><rect width="220" height="166"/></clipPath></defs><g clip-path="url(#ridge)">${group(
    stickerBody('cat-face', { rim: 1.7, shadow: false }),
    22,
    10,
    5.5,
  )}</g>${paw(36)}${paw(184)}`,
);

/** The number 6 as digits and as beads, to show the idea of the game above its levels. */
const six =
  line('M125 26V160', '#DFC194', 8) +
  [28, 78].map((y) => group(bead(74, 34, 'gold'), 88, y)).join('') +
  rect(66, 64, 118, 11, 4, woodEdge);

export default {
  'says-digits': lantern(calm, text('6', 125, 92, 132)),
  'says-beads': lantern(calm, six),
  lantern: lantern(calm),
  'lantern-chosen': lantern({ paper: '#FFFBEE', glow: '#FFE38F', frame: gold, edge: goldEdge, light: '#FFE28F' }),
  'lantern-right': lantern({ paper: '#FFFBEE', glow: '#FFE38F', frame: right, edge: '#0B5C41', light: '#5CBF99' }),
  'lantern-wrong': lantern(
    { ...calm, frame: '#FBE3D3', edge: '#D9A98F', light: '#EBC3AC' },
    `<rect x="18" y="17" width="214" height="171" rx="20" ${dashes}/>`,
  ),
  shutter,
  light,
  cat,
  moon: svg(230, 230, circle(115, 115, 112, 'rgba(255,243,191,.22)') + group(picture('full-moon-face'), 19, 19, 6)),
};
