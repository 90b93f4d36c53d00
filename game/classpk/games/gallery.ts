import { type } from '../../../tests/browser/exam';
import { classGames } from '../../../tests/headless/rooms';
import { begin, roomScene, type Stand } from '../../../tests/browser/room-scene';

const page = 'classpk';

/** Types an answer in a game that shows sums on a board. */
async function solve({ game, pass }: Stand, isRight = true, wait = 1200): Promise<void> {
  const { a } = (await game.call('value', 'game', 'question')) as { a: string };
  await type(game, isRight ? a : '7');
  await game.tap('keyboardBtnOkNode');
  await pass(wait);
}

/** Links the first pair that is left, or two cards that don't belong together. */
async function link({ game, pass }: Stand, isRight = true, wait = 1800): Promise<void> {
  const left: number[] = [];
  for (const number of (await game.call('value', 'game', 'activeQuestionNumList')) as number[])
    if (number > 0 && (await game.call('find', `card${number}`)) !== null) left.push(number);
  await game.tap(`card${left[0]}`);
  await game.tap(`card${-left[isRight ? 0 : 1]!}`);
  await pass(wait);
}

export const scenes = [
  roomScene('classpk-link', 'link', { page }, async (stand) => {
    await begin(stand);
    await stand.pass(600);
  }),
  roomScene('classpk-link-wrong', 'link', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 3; i++) await link(stand);
    await link(stand, false, 500);
  }),
  roomScene('classpk-link-blind', 'link', { page }, async (stand) => {
    await begin(stand);
    await link(stand, false);
    await link(stand, false, 2600);
  }),
  roomScene('classpk-link-flies', 'link', { page }, async (stand) => {
    await begin(stand);
    await stand.pass(60_000);
    for (let i = 0; i < 3; i++) await link(stand);
    await link(stand, true, 200);
  }),
  roomScene('classpk-link-necklace', 'link', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 6; i++) await link(stand);
  }),
  roomScene('classpk-link-late', 'link', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 12; i++) await link(stand);
    await stand.pass(106_000);
    for (let i = 0; i < 5; i++) await link(stand);
  }),
  roomScene('classpk-king', 'bigStomachKing', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 3; i++) await solve(stand);
    await solve(stand, false, 900);
  }),
  roomScene('classpk-king-eats', 'bigStomachKing', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 9; i++) await solve(stand);
    await solve(stand, true, 250);
  }),
  roomScene('classpk-king-leaves', 'bigStomachKing', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 14; i++) await solve(stand);
    await stand.pass(500);
  }),
  roomScene('classpk-ski', 'ski', { page }, async (stand) => {
    await begin(stand);
    await solve(stand, true, 1700);
    await solve(stand, true, 1000);
  }),
  roomScene('classpk-ski-ball', 'ski', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 10; i++) await solve(stand, i !== 3, 2600);
    await solve(stand, false, 2000);
  }),
  roomScene('classpk-ski-finish', 'ski', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 12; i++) await solve(stand, true, 1700);
    await stand.pass(500);
  }),
  roomScene('classpk-balloons', 'teamWatch', { page }, async (stand) => {
    await begin(stand);
    await stand.pass(1500);
  }),
  roomScene('classpk-balloons-fly', 'teamWatch', { page, others: 7 }, async (stand) => {
    await begin(stand);
    for (let slot = 0; slot < 11; slot++) {
      for (const phone of stand.room.phones) await phone.answer(slot, phone.person.id % 2 > 0 || slot % 2 > 0);
      await solve(stand);
    }
    await solve(stand, false, 900);
  }),
  roomScene('classpk-balloons-again', 'teamWatch', { page }, async (stand) => {
    await begin(stand, 17_500);
  }),
  roomScene('classpk-balloons-end', 'teamWatch', { page, others: 7 }, async (stand) => {
    await begin(stand);
    for (let slot = 0; slot < 12; slot++) await solve(stand);
    await stand.pass(106_600);
  }),
  roomScene('classpk-pk', 'pK', { page, others: 3 }, async (stand) => {
    await begin(stand);
  }),
  roomScene('classpk-pk-ahead', 'pK', { page, others: 3 }, async (stand) => {
    await begin(stand);
    await solve(stand, true, 10_000);
    await solve(stand, true, 900);
  }),
  roomScene('classpk-pk-behind', 'pK', { page, others: 3 }, async (stand) => {
    await begin(stand);
    for (let slot = 0; slot < 2; slot++) {
      for (const phone of stand.room.phones) await phone.answer(slot);
      await solve(stand, false, slot ? 1200 : 10_000);
    }
  }),
  roomScene('classpk-pk-draw', 'pK', { page, others: 3 }, async (stand) => {
    await begin(stand);
    for (const phone of stand.room.phones) await phone.answer(0);
    await solve(stand, true, 820);
  }),
  roomScene('classpk-pk-end', 'pK', { page, others: 3 }, async (stand) => {
    await begin(stand);
    for (let slot = 0; slot < 8; slot++) await solve(stand, true, 10_000);
  }),
  roomScene('classpk-pk-result', 'pK', { page, others: 5 }, async (stand) => {
    await begin(stand);
    for (let slot = 0; slot < 8; slot++) {
      for (const phone of stand.room.phones) await phone.answer(slot, slot % 6 !== phone.person.id % 6);
      await solve(stand, slot !== 3, 10_000);
    }
    await stand.pass(6000);
  }),
  roomScene('classpk-team', 'teamWatch', { page, others: 5 }, async (stand) => {
    await begin(stand);
    for (const phone of stand.room.phones) await phone.answer(0);
    await stand.pass(3000);
  }),
  roomScene('classpk-team-wrong', 'teamWatch', { page, others: 5 }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 3; i++) await solve(stand);
    for (const phone of stand.room.phones) await phone.answer(0);
    await solve(stand, false, 900);
  }),
  roomScene('classpk-friends-result', 'findFriendView', { page }, async (stand) => {
    await begin(stand);
    await stand.pass(1000);
    for (const phone of stand.room.phones) for (let slot = 0; slot < 8; slot++) await phone.answer(slot);
    await stand.pass(96_000);
  }),
  roomScene('classpk-friends', 'findFriendView', { page }, async (stand) => {
    await begin(stand);
    await stand.game.tap('fish0');
    await stand.pass(200);
  }),
  roomScene('classpk-friends-blind', 'findFriendView', { page }, async (stand) => {
    await begin(stand);
    for (let i = 0; i < 2; i++) {
      const seen = async (slot: number) => stand.game.call('sees', `fish${slot}`);
      const there: number[] = [];
      for (let pair = 0; pair < 4; pair++) for (const slot of [2 * pair]) if (await seen(slot)) there.push(slot);
      await stand.game.tap(`fish${there[0]}`);
      await stand.game.tap(`fish${there[1]}`);
      await stand.pass(2600);
    }
  }),
  roomScene('classpk-friends-found', 'findFriendView', { page }, async (stand) => {
    await begin(stand);
    for (let pair = 0; pair < 5; pair++) {
      for (const slot of [2 * pair, 2 * pair + 1]) {
        const isThere = async () => {
          await stand.pass(100);
          if (!(await stand.game.call('sees', `fish${slot}`))) return false;
          const x = Number(await stand.game.call('value', `fish${slot}`, 'x'));
          return x > 100 && x < 1340;
        };
        await stand.game.until(isThere, `fish ${slot}`);
        await stand.game.tap(`fish${slot}`);
      }
      await stand.pass(pair < 4 ? 1500 : 800);
    }
  }),
  roomScene('classpk-friends-wrong', 'findFriendView', { page }, async (stand) => {
    await begin(stand);
    await stand.game.tap('fish0', 'fish2');
    await stand.pass(300);
  }),
  ...(['light', ...classGames] as const).map((room) =>
    roomScene(`classpk-wall-${room}`, room, { page, others: 9, viewPoint: 'teacher' }, async (stand) => {
      await begin(stand);
      for (let slot = 0; slot < 5; slot++) {
        for (const phone of stand.room.phones) await phone.answer(slot, phone.person.id % 3 > 0);
        await stand.pass(slot < 4 ? 1600 : 900);
      }
    }),
  ),
  ...(['light', 'virus', 'ski'] as const).map((room) =>
    roomScene(`classpk-child-${room}`, room, { page, others: 9, viewPoint: 'teacher' }, async (stand) => {
      await begin(stand);
      for (const phone of stand.room.phones) await phone.answer(0, phone.person.id % 3 > 0);
      await stand.pass(500);
      if (room === 'virus') await stand.game.tap('btnRank');
      await stand.game.tap(`rank-${stand.room.phones[0]!.person.id}`);
      await stand.pass(5000);
    }),
  ),
];
