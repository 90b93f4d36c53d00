import { circle, line, path, rect, svg } from '../../../draw';
import { tokens } from '../../../tokens';

const { color } = tokens;

export default {
  /** An HP bar lies in three layers: ground, what is left, and the rim over its ends. */
  'hp-back': svg(100, 18, rect(2, 2, 96, 14, 7, '#C8D2DE')),
  'hp-fill': svg(8, 8, rect(0, 0, 8, 8, 0, '#fff')),
  'hp-frame': svg(
    100,
    18,
    path(
      'M9 0H91A9 9 0 0 1 91 18H9A9 9 0 0 1 9 0ZM9 4A5 5 0 0 0 9 14H91A5 5 0 0 0 91 4Z',
      '#fff',
      'fill-rule="evenodd"',
    ),
  ),
  bubble: svg(
    170,
    170,
    `<g opacity=".35">${circle(85, 85, 80, '#DDF4FF')}</g>` +
      `<g fill="none" stroke="#fff" stroke-width="6"><circle cx="85" cy="85" r="80"/></g>` +
      line('M28 70Q36 34 70 24', '#fff', 10) +
      circle(126, 126, 8, '#fff') +
      `<g opacity=".5">${line('M60 150Q120 150 146 96', color.grapeBright, 6)}</g>`,
  ),
  stone: svg(
    56,
    52,
    path('M6 26Q4 10 20 6Q40 0 50 16Q56 34 42 44Q20 52 10 42Q4 36 6 26Z', '#fff', 'stroke="#fff" stroke-width="8"') +
      path('M6 26Q4 10 20 6Q40 0 50 16Q56 34 42 44Q20 52 10 42Q4 36 6 26Z', '#8A94A3') +
      path('M6 26Q4 10 20 6Q40 0 50 16Q30 14 24 28Q20 36 10 38Q4 34 6 26Z', '#A9B6C6'),
  ),
};
