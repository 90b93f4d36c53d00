import { circle, line, path, rect, sticker, svg } from '../../draw';

export default {
  cloud: sticker('cloud-with-rain', { size: 210 }),
  stem: svg(30, 300, rect(4, 0, 22, 300, 10, '#4FA53D') + rect(4, 0, 8, 300, 4, '#7DC95B')),
  leaf: svg(110, 60, path('M4 40Q40 -6 106 12Q90 60 4 44Z', '#58B046') + line('M14 38Q54 20 92 18', '#3F8F32', 5)),
  bitten: svg(
    110,
    60,
    path('M4 40Q40 -6 66 8A20 20 0 0 0 98 22Q86 60 4 44Z', '#58B046') + line('M14 38Q44 24 62 22', '#3F8F32', 5),
  ),
  bud: svg(
    90,
    100,
    path('M45 6Q86 40 70 80Q45 104 20 80Q4 40 45 6Z', '#58B046') +
      path('M45 10Q62 30 54 52H36Q28 30 45 10Z', '#FFC533'),
  ),
  sunflower: sticker('sunflower', { size: 300, rim: 1.4 }),
  bee: sticker('honeybee', { size: 90 }),
  bug: sticker('bug', { size: 100 }),
  drop: svg(18, 26, path('M9 2Q16 14 16 18A7 7 0 0 1 2 18Q2 14 9 2Z', '#4FA6D8')),
  zzz: svg(90, 70, circle(20, 50, 8, '#fff') + circle(44, 34, 12, '#fff') + circle(74, 16, 15, '#fff')),
};
