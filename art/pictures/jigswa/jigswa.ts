import { circle, line, path, rect, svg } from '../../draw';
import { whole } from '../../figures/jigsaws';
import { sprite } from '../../figures/sprite';

/** A deep wooden frame lined with felt. */
const frame = svg(
  624,
  496,
  rect(0, 12, 624, 484, 30, '#7C4A22') +
    rect(0, 0, 624, 482, 30, '#B87B45') +
    rect(8, 8, 608, 466, 24, '#C98A4B') +
    rect(30, 28, 564, 428, 10, '#7C4A22') +
    rect(40, 38, 544, 408, 4, '#F3E6CF') +
    [
      [22, 22],
      [602, 22],
      [22, 460],
      [602, 460],
    ]
      .map(([x, y]) => circle(x!, y!, 8, '#FFD873'))
      .join(''),
);

export default {
  frame,
  // Each picture has its own file, because a round needs only one or two.
  'picture-1': whole(15),
  'picture-2': whole(25),
  'picture-3': whole(2),
  'picture-4': whole(21),
  stand: sprite('stand', 170),
  carry: sprite('carry', 170),
  puzzled: sprite('puzzled', 170),
  cheer: sprite('cheer', 170),
  glint: svg(
    90,
    90,
    path('M45 4L53 37L86 45L53 53L45 86L37 53L4 45L37 37Z', '#FFF3BF') +
      line('M16 16l8 8M74 16l-8 8M16 74l8 -8M74 74l-8 -8', '#FFD873', 6),
  ),
} satisfies Record<string, string>;
