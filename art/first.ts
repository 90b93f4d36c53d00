/**
 * Of large groups, the pictures that first screens show. The others have an atlas of their own, '<group>/later', which
 * comes as soon as the first screen is there; `npm run bench` tells what a start costs.
 */
export const firstPictures: Record<string, RegExp> = {
  common: new RegExp(
    `^(${[
      'main-(normal|pressed|disabled)',
      '(round|plate)-paper-.*',
      '(stepper|bubble|well|tape)-.*',
      'mascot-(happy|cheer)',
      'icon-(pause|play|set|step|up|back|replay|redo|next|prev|close|eye|ear|clock|flash|flag|game|table|sound|scroll|list|plus|minus)',
      'icon-(eye|ear|flash|plus|set)-white',
      'bead-(gold|white|black)|star-on|mark-right|mark-wrong|pill-night|card-on-night|mascot-oops|trophy|clock',
      'step-(now|open)-night|star-slot|star-off-paper',
      'bubble|card|hand|option-paper-selected|pill-paper|tab-selected',
    ].join('|')})$`,
  ),
  calc: /^(icon-.*|counted)$/,
  // The waiting room: who sits there.
  contest: /^(robot|away|child|(seat|free|disc|name|flag|title)(-.*)?)$/,
  classpk: /^$/,
  // On its title; a menu shows the small ones.
  puzzle: /^$/,
  dfinder: /^(title-.*|lens)$/,
  animal: /^(butterfly|penguin|parrot|owl-head|owl-body|lion|panda|frog|koala|zebra)$/,
  security: /^(dog|sign-2|sign-22|sign-9)$/,
  txbm: /^(drum.*|eye-open|seat.*|(rabbit|tiger|monkey|pig)-face|panda|paddle|(hull|bow|tail)-ruby|arm|wake)$/,
};
