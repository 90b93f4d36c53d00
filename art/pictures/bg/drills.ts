// Two calm night scenes behind flashing numbers. There is nothing bright where the digits appear.
import { circle, group, land, line, path, rect } from '../../draw';
import { scattered, scene } from '../../draw/landscape';

type Point = readonly [x: number, y: number];

const stars = (fill: string) =>
  scattered(26, 760)
    .map(([x, y], i) => circle(x, y, 3 + (i % 3), fill))
    .join('');

const hill = (top: number, swing: number): readonly Point[] =>
  [-240, 180, 640, 1120, 1560, 2160].map((x, i) => [x, top + (i % 2 ? swing : -swing)]);

const petals = Array.from({ length: 44 }, (_, i) => {
  const [x, y] = [((i * 0.754878) % 1) * 2400 - 240, 1000 + ((i * 0.56984) % 1) * 70];
  return group(path('M0 0Q16 -12 30 0Q16 12 0 0Z', i % 3 ? '#8F5C86' : '#B9749B'), x, y, 1, (i * 47) % 180);
}).join('');

/** A stone lantern with a small light. */
const lantern = (x: number, y: number, size: number) =>
  group(
    rect(-46, -16, 92, 18, 6, '#4B4678') +
      rect(-16, -92, 32, 80, 6, '#3F3B6A') +
      rect(-44, -112, 88, 22, 8, '#4B4678') +
      rect(-32, -166, 64, 56, 6, '#3F3B6A') +
      rect(-18, -156, 36, 38, 6, '#F2B36B') +
      path('M-70 -164Q-30 -178 -14 -206H14Q30 -178 70 -164Z', '#4B4678') +
      circle(0, -212, 10, '#4B4678'),
    x,
    y,
    size,
  );

const stripes = Array.from({ length: 21 }, (_, i) => {
  const x = -240 + i * 120;
  const [fill, edge] = i % 2 ? ['#2E5A62', '#244A52'] : ['#7A4638', '#64382D'];
  return (
    path(`M${x} 0H${x + 120}V56A60 44 0 0 1 ${x} 56Z`, edge, 'transform="translate(0 8)"') +
    path(`M${x} 0H${x + 120}V56A60 44 0 0 1 ${x} 56Z`, fill)
  );
}).join('');

export default {
  redrain: scene(
    rect(-240, 0, 2400, 1080, 0, '#191A3A') +
      stars('#4A4880') +
      land(hill(880, 26), '#211F47', '#2B2956', { rim: 5 }) +
      lantern(1760, 950, 0.9) +
      lantern(-130, 960, 1) +
      land(hill(975, 14), '#2A2654', '#37326A', { rim: 5 }) +
      petals,
  ),
  fruit: scene(
    rect(-240, 0, 2400, 1080, 0, '#0C2A33') +
      stars('#2F5C66') +
      land(hill(870, 24), '#103540', '#17424E', { rim: 5 }) +
      // The counter of the stall, made of boards.
      rect(-240, 960, 2400, 120, 0, '#5B3C26') +
      rect(-240, 960, 2400, 14, 0, '#7A5335') +
      line('M-240 1020H2160', '#4A2F1D', 5) +
      line('M60 974V1018M620 1022V1078M1180 974V1018M1700 1022V1078M2010 974V1018', '#4A2F1D', 5) +
      stripes,
  ),
};
