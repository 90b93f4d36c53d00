import { line, path, sticker, svg } from '../../draw';

export default {
  carrot: svg(
    330,
    520,
    line('M165 120Q120 50 70 20M165 120Q160 50 165 6M165 120Q210 50 262 24', '#4FA53D', 34) +
      line('M165 120Q126 58 84 30M165 120Q204 58 250 34', '#7DC95B', 10) +
      path('M40 170Q40 104 165 104T290 170Q280 380 165 514Q50 380 40 170Z', '#F7862D') +
      path('M165 104Q290 104 290 170Q280 380 165 514Q230 330 165 104Z', '#E06E17') +
      line('M52 220H120M62 290H140M226 190H276M214 330H250M90 370H130', '#FFB067', 12),
  ),
  earth: svg(
    1500,
    130,
    path('M0 40Q370 0 620 24Q750 -10 880 24Q1130 0 1500 40V130H0Z', '#8A5A2B') +
      line('M120 80h60M420 96h50M1010 84h70M1300 100h50', '#A9713C', 12),
  ),
  rabbit: sticker('rabbit', { size: 130 }),
  pig: sticker('pig', { size: 124 }),
  ewe: sticker('ewe', { size: 124 }),
  dog: sticker('dog', { size: 120 }),
  cat: sticker('cat', { size: 110 }),
  mouse: sticker('mouse', { size: 90 }),
  hamster: sticker('hamster', { size: 110 }),
};
