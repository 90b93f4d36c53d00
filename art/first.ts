/**
 * Pictures that first screens show, for large groups. The remaining pictures have their own atlas, '<group>/later',
 * which loads after the first screen. `npm run bench` measures how much a page loads at its start.
 */
export const firstPictures: Record<string, RegExp> = {
  common: new RegExp(
    `^(${[
      'main-(normal|pressed|disabled)',
      '(round|plate)-paper-.*',
      '(stepper|bubble|well|tape)-.*',
      'mascot-happy',
      'icon-(pause|play|set|step|up|back|replay|redo|next|prev|close|eye|ear|clock|flash|flag|game|table|sound|scroll|list|plus|minus)',
      'icon-(eye|ear|flash|plus|set)-white',
      'bead-(gold|white|black)|star-on|mark-right|mark-wrong|pill-night|trophy|clock',
      'trail-(now|open|flag)|star-slot|star-off-paper',
      'bubble|card|option-paper-selected|pill-paper|tab-selected',
      'bead-board-(blue|green|red)|option-right',
    ].join('|')})$`,
  ),
  calc: /^(icon-.*|counted|table-plusminus)$/,
  // Players in the waiting room.
  contest: /^(robot|away|child|(seat|stand|free|disc|name|flag|title)(-.*)?)$/,
  classpk: /^$/,
  // Pictures of the title. The menu shows small pictures instead.
  puzzle: /^$/,
  dfinder: /^(title-.*|lens)$/,
  animal: /^(butterfly|penguin|parrot|owl-head|owl-body|lion|panda|frog|koala|zebra)$/,
  security: /^(dog|sign-2|sign-22|sign-9)$/,
  txbm: /^(drum.*|eye-open|seat.*|(rabbit|tiger|monkey|pig)-face|panda|paddle|(hull|bow|tail)-ruby|arm|wake)$/,
  // Pictures of titles and settings. The others load before a round.
  fair: /^(game100[1-9]|game300[1-9]|plus)$/,
  hyjj: /^(hero-(kite|pig)|target-(kite-5|pig-[23]))$/,
  garbage: /^(1_1|2_2|3_2|4_1|bin-.*|lid-.*|plate|sprite-throw)$/,
  tangram: /^$/,
  findfriend2: /^hero$/,
  saveanimal: /^(cage-.*|ewe|hero|key-red|lock-red|penguin|pig|rabbit)$/,
  snake: /^(bitten|cookie|cookie-minus|flag|hop-2)$/,
  virus: /^(germ-.|headphone|pangolin-large)$/,
  leak: /^$/,
  dabaizi: /^$/,
  fruit: /^(basket|jar|monkey|fruit-[12567])$/,
  redrain: /^(fox|hedgehog|petal-.)$/,
  game1001: /^(chick-hat|hatching|hen)$/,
  game1002: /^(ninja|owl|place-4)$/,
  game1005: /^(banana|monkey|parrot)$/,
  game1009: /^(beam|lit|owl|telescope)$/,
  game1011: /^(broom|heap|mouse)$/,
  game1012: /^(boat|dolphin)$/,
  game1013: /^(player|thing)-[123]$/,
  game1014: /^(ball|carrot|hat|penguin)$/,
  game1016: /^(letter|parrot|postbox)$/,
  game1017: /^(door-.|head-.|hub|legs|shining|window)$/,
  game1020: /^(balloon-[123]|basket|hedgehog)$/,
  game1021: /^engine$/,
  game3001: /^(hero|level-[123])$/,
  game3006: /^(hero|level-[123])$/,
};

/** Calm characters only. First screens of stories don't need the happy and startled faces. */
export const calm = /^(?!.*-(glad|oops)$)/;
