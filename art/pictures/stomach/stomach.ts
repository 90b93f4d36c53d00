/*
 * Draws a hippo and a duck at a table, together with the tablecloth, plates, snacks and drinks.
 * Both animals are put together from a fixed body and exchangeable parts: a look and a mouth for
 * each, and arms for the hippo. The parts share the coordinates of their animal, with the origin
 * near the neck, so any combination fits. The results are plain strings under the names by which
 * the pictures are exported.
 */
import { circle, cutOut, line, path, rect, sticker, svg } from '../../draw';
import { hippoHead, purple, type HippoLook, type HippoSnout } from '../../figures/hippo';
import { tokens } from '../../tokens';

const { ink } = tokens.color;
const { skin: SKIN, shade: SHADE, light: LIGHT } = purple;

/**
 * The stripes are half transparent, so they become darker where the upright ones cross the level
 * one, which gives a checked pattern.
 */
const bib =
  path('M-70 36Q0 66 70 36L82 128Q0 164 -82 128Z', '#fff') +
  path('M-70 36L-24 48L-28 142Q-58 138 -82 128ZM24 48L70 36L82 128Q58 138 28 142Z', '#F4745F', 'opacity=".55"') +
  path('M-77 86Q0 112 77 86L80 112Q0 140 -80 112Z', '#F4745F', 'opacity=".55"');

/**
 * The arms are painted after the bib and before the head, so the hands in the second pose lie on
 * top of the bib.
 */
const arms = {
  down:
    path('M-128 60Q-190 90 -176 158H-112Q-116 110 -96 92Z', SHADE) +
    path('M128 60Q190 90 176 158H112Q116 110 96 92Z', SHADE),
  /** Arms on a full belly. */
  belly:
    path('M-128 56Q-176 100 -140 132Q-90 150 -44 124Q-36 104 -56 100Q-90 108 -96 84Z', SHADE) +
    path('M128 56Q176 100 140 132Q90 150 44 124Q36 104 56 100Q90 108 96 84Z', SHADE),
};

/** Returns the hippo behind the table, which hides everything below y = 150. */
const hippo = (look: HippoLook, snout: HippoSnout, arm: keyof typeof arms = 'down') =>
  cutOut(
    410,
    420,
    path('M-60 0Q-170 30 -160 180H160Q170 30 60 0Z', SKIN) +
      path('M-84 60Q0 20 84 60Q110 130 96 180H-96Q-110 130 -84 60Z', LIGHT) +
      bib +
      arms[arm] +
      hippoHead(look, snout),
    '-205 -235 410 420',
  );

const hat =
  '<ellipse cx="0" cy="-150" rx="112" ry="24" fill="#E8B85A"/>' +
  path('M-62 -152Q-58 -214 0 -214T62 -152Q0 -138 -62 -152Z', '#F3CE7A') +
  path('M-63 -166Q0 -148 63 -166V-152Q0 -136 -62 -152Z', '#5B7FD6');
/**
 * Both bills replace each other at the same place on the face. The open one reaches down to y 20,
 * below the head that ends at y -4, and therefore has to be painted after head and body.
 */
const bills = {
  shut:
    path('M-56 -66Q0 -92 56 -66Q66 -34 0 -30T-56 -66Z', '#FF922E') +
    line('M-50 -58Q0 -42 50 -58', '#D96C0B', 6) +
    circle(-12, -72, 4, '#D96C0B') +
    circle(12, -72, 4, '#D96C0B'),
  open:
    path('M-60 -74Q0 -108 60 -74Q58 -44 0 -46T-60 -74Z', '#FF922E') +
    path('M-50 -56Q0 -40 50 -56Q52 6 0 10T-50 -56Z', '#8C2F45') +
    path('M-52 -50Q-50 18 0 20T52 -50Q40 4 0 6T-52 -50Z', '#FFB347') +
    path('M-26 -8Q0 -28 26 -8Q18 4 0 4T-26 -8Z', '#F4737A'),
};
/**
 * The highlights are moved to the right in both eyes instead of being mirrored, so that the light
 * seems to come from one side.
 */
const looks = {
  open: [-34, 34].map((x) => circle(x, -106, 12, ink) + circle(x + 4, -110, 4.4, '#fff')).join(''),
  glad: line('M-48 -102Q-34 -122 -20 -102M20 -102Q34 -122 48 -102', ink, 7),
};
/**
 * Painting goes from the body over the wings, collar and tie to the head, and then to eyes, bill
 * and hat. The hat comes last because its brim covers the top of the head.
 */
const duck = (look: keyof typeof looks, bill: keyof typeof bills) =>
  cutOut(
    320,
    390,
    path('M-46 -30Q-130 20 -118 160H118Q130 20 46 -30Z', '#FFF6E0') +
      path('M-110 70Q-150 100 -132 160H-92Q-84 110 -110 70ZM110 70Q150 100 132 160H92Q84 110 110 70Z', '#E8D6AE') +
      path('M-60 6Q0 40 60 6L64 30Q0 66 -64 30Z', '#5B7FD6') +
      path('M0 46L-26 84H26Z', '#3E5FB4') +
      path('M-78 -90Q-78 -168 0 -168T78 -90Q78 -6 0 -4T-78 -90Z', '#FFF6E0') +
      path('M-76 -74Q0 -20 76 -74Q66 -6 0 -4T-76 -74Z', '#F1E2BE') +
      circle(-58, -72, 13, '#FFC1A8') +
      circle(58, -72, 13, '#FFC1A8') +
      looks[look] +
      bills[bill] +
      hat,
    '-160 -225 320 390',
  );

/**
 * 40 stripes, 30 wide and 60 apart, span the 2400 pixels of the table. The wavy edge of the cloth
 * uses the same count: each repeat goes 60 to the left and ends at its starting height, so 40 of
 * them lead from x 2400 back to 0. Table width, stripes and waves therefore have to change
 * together.
 */
const check = Array.from({ length: 40 }, (_, i) => rect(i * 60, 0, 30, 150, 0, '#F4745F', 'opacity=".45"')).join('');
/** A tablecloth with a wavy edge, as long as the table. */
const table = svg(
  2400,
  170,
  path(
    `M0 20H2400V128${Array.from({ length: 40 }, () => 'q-15 36 -30 18t-30 -18').join('')}Z`,
    '#D9C6B0',
    'transform="translate(0 8)"',
  ) +
    path(`M0 0H2400V128${Array.from({ length: 40 }, () => 'q-15 36 -30 18t-30 -18').join('')}Z`, '#FFFDF8') +
    check +
    rect(0, 44, 2400, 30, 0, '#F4745F', 'opacity=".45"') +
    rect(0, 104, 2400, 24, 0, '#F4745F', 'opacity=".45"') +
    rect(0, 0, 2400, 10, 0, '#F4745F'),
);

/**
 * Flat ellipses from bottom to top: a faint shadow, the bluish rim, the white surface and the
 * hollow. The rim shows because the surface lies 5 pixels higher.
 */
const plate = svg(
  190,
  60,
  '<ellipse cx="95" cy="34" rx="88" ry="22" fill="#1B3350" opacity=".16"/><ellipse cx="95" cy="28" rx="88" ry="22" fill="#CFE0EA"/>' +
    '<ellipse cx="95" cy="23" rx="88" ry="21" fill="#fff"/><ellipse cx="95" cy="24" rx="60" ry="12" fill="#E4EEF5"/>',
);
/** Snacks are served for right answers, and drinks for wrong ones. */
const snacks =
  'shortcake doughnut popcorn cookie ice-cream soft-ice-cream lollipop cupcake pancakes waffle pretzel'.split(' ');
/**
 * Both lists have eleven names, and the place in the list decides the number of the picture.
 */
const drinks =
  'glass-of-milk beverage-box bubble-tea cup-with-straw hot-beverage teacup-without-handle teapot mate tropical-drink coconut honey-pot'.split(
    ' ',
  );
/**
 * Numbers start at 1, so the shortcake becomes snack-1 and the honey pot drink-11. A name inserted
 * in the middle shifts the numbers of all that follow.
 */
const served = (names: readonly string[], kind: string) =>
  Object.fromEntries(names.map((name, i) => [`${kind}-${i + 1}`, sticker(name, { size: 110, rim: 1.7 })]));

/**
 * For the animals, the first argument is the look of the eyes and the second the mouth, so 'open'
 * can mean either.
 */
export default {
  'hippo-shut': hippo('open', 'shut'),
  'hippo-open': hippo('open', 'open'),
  'hippo-full': hippo('glad', 'full', 'belly'),
  'hippo-laugh': hippo('glad', 'open'),
  'duck-shut': duck('open', 'shut'),
  'duck-open': duck('open', 'open'),
  'duck-glad': duck('glad', 'shut'),
  table,
  plate,
  empty: svg(
    150,
    44,
    '<ellipse cx="75" cy="26" rx="72" ry="17" fill="#9DB6C8"/><ellipse cx="75" cy="20" rx="72" ry="17" fill="#fff"/><ellipse cx="75" cy="20" rx="48" ry="9" fill="#E4EEF5"/>',
  ),
  crumb: svg(26, 22, path('M3 8L12 2L24 8L20 19L7 20Z', '#E0A458')),
  heart: sticker('red-heart', { size: 54 }),
  ...served(snacks, 'snack'),
  ...served(drinks, 'drink'),
};
