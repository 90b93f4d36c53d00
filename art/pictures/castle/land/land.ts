// Buildings and other things on the castle game's maps.
import { circle, group, line, path, plain, rect, svg } from '../../../draw';

/**
 * The wall, its extension, the cracks and the castle on the result screen share these colours, so
 * a change here recolours all of them and they keep matching.
 */
const stone = { face: '#C9C4D9', joint: '#B4AECB', light: '#DEDAEA', edge: '#8D86A8', dark: '#6D6690' };

/** The city wall, 299 pixels wide, with the gate at which every route ends. */
function wall(): string {
  const bricks: string[] = [];
  // Twelve rows of 92 make 1104, a little more than the height of 1080, so the last row runs past
  // the lower edge and leaves no bare strip there.
  for (let row = 0; row < 12; row++) {
    const y = row * 92;
    bricks.push(`M0 ${y}H226`);
    // Odd rows have joints at 60 and 196, even rows only at 128, because the next one would be at
    // 264 and the face ends at 226. The change of start is what makes the bricks overlap from row
    // to row.
    for (let x = row % 2 ? 60 : 128; x < 226; x += 136) bricks.push(`M${x} ${y}V${y + 92}`);
  }
  // The teeth repeat every 103 pixels, from -20 to 1010. The first is cut by the upper edge:
  // `wallMore` is 309 high and has its last tooth at 289, which is the same place, 289 - 309 =
  // -20, when it stands on top of the wall. Change the step or the start in both.
  const teeth = Array.from({ length: 11 }, (_, i) => {
    const y = i * 103 - 20;
    return rect(240, y + 10, 58, 72, 14, stone.edge) + rect(240, y, 58, 70, 14, stone.light);
  });
  // The lamps hang above and below the gate, which takes up 520 to 706. Both rows hold two
  // numbers, so the defaults of 0 in the callback are never used.
  const lamps = [
    [232, 470],
    [232, 760],
  ].map(
    ([x = 0, y = 0]) =>
      `<g opacity=".35">${circle(x, y, 44, '#FFD98A')}</g>` +
      rect(x - 13, y - 20, 26, 40, 9, '#7A4A00') +
      rect(x - 8, y - 14, 16, 28, 6, '#FFD35C'),
  );
  // The gate begins at 204, left of the face's edge at 226, and so covers both the face and the
  // dark strip. Its first shape lies 10 pixels lower than the second and shows as a rim below it.
  const gate =
    rect(204, 530, 95, 176, 24, stone.edge) +
    rect(204, 520, 95, 176, 24, stone.face) +
    path('M222 696V596A30 34 0 0 1 282 596V696Z', '#7A4A2A') +
    path('M228 690V598A24 28 0 0 1 276 598V690Z', '#B9783F') +
    line('M252 572V690M228 620H276M228 660H276', '#8E5A2C', 4) +
    circle(244, 642, 4.5, '#FFC533') +
    circle(260, 642, 4.5, '#FFC533');
  // Later shapes cover earlier ones, so the order matters. The teeth come first because the strip
  // up to 250 has to hide their left 10 pixels. The face then leaves 226 to 250 visible as the
  // side of the wall, and the lamps and gate lie on top.
  return svg(
    299,
    1080,
    teeth.join('') +
      rect(0, 0, 250, 1080, 0, stone.edge) +
      rect(0, 0, 226, 1080, 0, stone.face) +
      line(bricks.join(''), stone.joint, 5) +
      rect(226, 0, 6, 1080, 0, stone.dark) +
      lamps.join('') +
      gate,
  );
}

/** An extension of the wall, for screens that are higher than the map. The pieces fit together and to the wall. */
const wallMore = () =>
  svg(
    299,
    309,
    [-20, 83, 186, 289]
      .map((y) => rect(240, y + 10, 58, 72, 14, stone.edge) + rect(240, y, 58, 70, 14, stone.light))
      .join('') +
      rect(0, 0, 250, 309, 0, stone.edge) +
      rect(0, 0, 226, 309, 0, stone.face) +
      line('M0 0H226M0 103H226M0 206H226M60 0V103M196 0V103M128 103V206M60 206V309M196 206V309', stone.joint, 5) +
      rect(226, 0, 6, 309, 0, stone.dark),
  );

/** Cracks in the wall. There are more of them when the wall has fewer hit points. */
const cracks = (d: string) => svg(299, 1080, line(d, stone.dark, 7) + line(d, '#57507A', 3));

/** The cave that the monsters come from. */
const cave = () =>
  svg(
    400,
    330,
    path('M6 300Q-2 150 84 96Q120 14 210 12Q304 14 330 104Q402 160 394 300Z', '#5F5A78') +
      path('M6 288Q-2 138 84 84Q120 2 210 0Q304 2 330 92Q402 148 394 288Z', '#8A84A6') +
      path('M84 84Q120 2 210 0Q250 2 276 24Q200 18 160 78Q110 90 74 190Q40 150 84 84Z', '#A29CBC') +
      path('M70 300Q62 130 190 122Q318 130 314 300Z', '#4A4466') +
      path('M88 300Q80 148 190 140Q300 148 296 300Z', '#2C2747') +
      line('M330 150Q350 170 352 200M120 60Q140 40 168 36', '#BDB8D2', 7) +
      group(path('M0 0Q10 -30 20 0ZM16 2Q28 -40 38 2Z', '#6FAE63'), 20, 292) +
      group(path('M0 0Q10 -30 20 0ZM16 2Q28 -40 38 2Z', '#6FAE63'), 344, 290),
  );

/**
 * `gap` is the distance between the middles of the eyes. Up to 42 the right eye stays inside the
 * picture, as 16 + 42 + 12 = 70.
 */
const eyes = (fill: string, gap: number) =>
  svg(
    70,
    30,
    circle(16, 15, 12, fill) +
      circle(16 + gap, 15, 12, fill) +
      circle(13, 16, 5, '#2C2747') +
      circle(13 + gap, 16, 5, '#2C2747'),
  );

/** A free position in the field or on the wall. */
const spot = (fill: string, opacity: number, border: string) =>
  svg(
    150,
    76,
    `<ellipse cx="75" cy="38" rx="66" ry="29" fill="${fill}" opacity="${opacity}"/>` +
      `<ellipse cx="75" cy="38" rx="66" ry="29" fill="none" stroke="${border}" stroke-width="7" stroke-dasharray="19 13" stroke-linecap="round"/>`,
  );

/** An arrow that moves up and down above the chosen position. */
const arrow = () => {
  const d = 'M34 8H62Q68 8 68 14V52H84Q92 52 87 59L54 94Q48 100 42 94L9 59Q4 52 12 52H28V14Q28 8 34 8Z';
  // The same outline is drawn twice. Half of the 14 pixel stroke falls outside it, which gives the
  // red arrow a white border 7 pixels wide.
  return svg(
    96,
    112,
    path(d, '#fff', 'stroke="#fff" stroke-width="14" stroke-linejoin="round" transform="translate(0 2)"') +
      path(d, '#F4523F', 'transform="translate(0 2)"'),
  );
};

/**
 * `x` is the tip. The whole triangle gets the shade first, and the lighter part then covers it up
 * to `x - 6` at the tip, so the right side stays dark.
 */
const roof = (x: number, fill: string, shade: string) =>
  path(`M${x - 74} 150L${x} 24L${x + 74} 150Z`, shade) +
  path(`M${x - 74} 150L${x} 24L${x - 6} 150Z`, fill) +
  line(`M${x} 30V-4`, '#9A6230', 6) +
  path(`M${x + 3} -6H${x + 46}L${x + 34} 8L${x + 46} 22H${x + 3}Z`, '#FFC533');

/** The castle on the result screen. The best defenders look over its middle wall. */
function keep(isWon: boolean): string {
  // The teeth reach down to 260 but the wall begins at 244 and is drawn later, so it hides their
  // rounded lower corners.
  const teeth = Array.from({ length: 6 }, (_, i) => rect(140 + i * 60, 214, 42, 46, 8, stone.light)).join('');
  // The face is 12 pixels narrower than the tower, which leaves a dark side on the right. The
  // roofs are centred on the face and not on the tower: for `tower(80)` the face runs from 20 to
  // 128, with its middle at 74.
  const tower = (x: number) =>
    rect(x - 60, 150, 120, 320, 10, stone.edge) +
    rect(x - 60, 150, 108, 320, 10, stone.face) +
    rect(x - 20, 196, 34, 56, 17, isWon ? '#FFD35C' : '#57507A') +
    line(`M${x - 54} 300H${x - 20}M${x + 4} 340H${x + 40}M${x - 40} 400H${x - 6}`, stone.joint, 6);
  // The lost castle gets two dark holes and, in a light colour, rubble at its foot. The towers are
  // added after them and would cover anything that reaches too far to the side.
  const holes = isWon
    ? ''
    : path('M196 330L224 300L262 318L270 356L232 376L200 362Z', '#57507A') +
      path('M392 392L420 372L446 396L430 424L398 420Z', '#57507A') +
      path('M150 470L176 438L214 452L226 470ZM430 470L452 446L486 470Z', stone.light);
  // The flags on the roofs rise to -6, so the view begins at -12. Its height of 482 keeps the
  // lower edge at 470.
  return svg(
    620,
    470,
    teeth +
      rect(120, 244, 380, 226, 0, stone.edge) +
      rect(120, 244, 380, 214, 0, stone.face) +
      line('M140 300H230M390 300H480M150 360H210M420 350H470M140 420H220M410 420H480', stone.joint, 6) +
      path('M250 470V372A60 62 0 0 1 370 372V470Z', '#7A4A2A') +
      path('M262 470V374A48 50 0 0 1 358 374V470Z', isWon ? '#B9783F' : '#2C2747') +
      (isWon
        ? line('M310 328V470M262 400H358', '#8E5A2C', 6) +
          circle(298, 420, 6, '#FFC533') +
          circle(322, 420, 6, '#FFC533')
        : '') +
      holes +
      tower(80) +
      tower(552) +
      roof(74, '#F4523F', '#DF3429') +
      roof(546, '#F4523F', '#DF3429'),
    '0 -12 620 482',
  );
}

/**
 * `cracks-1` and `cracks-2` have the size of the wall, so they fit when laid over it at the same
 * place. The second doesn't repeat the lines of the first, so the damage adds up only while both
 * are shown.
 */
export default {
  /** Sign beside the wall's hit points. */
  'keep-small': plain('castle', 96),
  keep: keep(true),
  'keep-lost': keep(false),
  wall: wall(),
  'wall-more': wallMore(),
  'cracks-1': cracks('M40 120L78 168L62 206L104 250M190 860L152 900L176 940'),
  'cracks-2': cracks('M150 330L112 372L140 410L98 462L120 500M30 720L74 752L56 800L96 842M206 60L170 104L190 140'),
  cave: cave(),
  'eyes-1': eyes('#FFE28F', 34),
  'eyes-2': eyes('#B5EFCF', 30),
  spot: spot('#fff', 0.4, '#fff'),
  'spot-own': spot('#FFE28F', 0.75, '#FFC533'),
  arrow: arrow(),
};
