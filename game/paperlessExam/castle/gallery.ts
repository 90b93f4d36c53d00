// not translated: names of pupils
import { roomScene, type RoomScene, type Stand } from '../../../tests/bench/room-scene';
import type { Scene } from '../../../tests/gallery/scene';

const scene = (name: string, settings: Omit<RoomScene, 'page'>, play: (stand: Stand) => Promise<unknown>): Scene =>
  roomScene(`castle-${name}`, 6, { page: 'paperlessExam', ...settings }, play);

/** All are ready, and some have chosen already. */
async function choose({ game, room, pass }: Stand) {
  await pass(300);
  await game.tap('readyBtn');
  for (const phone of room.phones) await phone.say('READY', { ready: true });
  await pass(1500);
  const places = [
    [1, 1],
    [3, 3],
    [6, 5],
    [10, 7],
    [8, 8],
    [2, 4],
    [14, 6],
    [12, 5],
    [16, 7],
  ] as const;
  for (const [i, phone] of room.phones.entries()) {
    const [pointId, roleId] = places[i]!;
    if (i) await phone.say('ROLE', { pointId, roleId });
  }
  await pass(700);
}

/** Everybody has chosen; the battle is on for so many ms. */
async function fight(stand: Stand, ms: number) {
  const { game, room, pass } = stand;
  await choose(stand);
  await game.tap('spot4');
  await pass(400);
  await game.tap('roleChoose2');
  await pass(400);
  await game.tap('roleChooseConfirmBtn');
  await room.phones[0]!.say('ROLE', { pointId: 1, roleId: 1 });
  await pass(7000 + ms);
}

export const scenes: Scene[] = [
  scene('choose', {}, choose),
  scene('choose-role', {}, async (stand) => {
    await choose(stand);
    await stand.game.tap('spot9');
    await stand.pass(600);
    await stand.game.tap('roleChoose2');
    await stand.pass(600);
  }),
  scene('fight', { others: 9 }, async (stand) => {
    await fight(stand, 20_000);
    for (let slot = 0; slot < 3; slot++) {
      for (const phone of stand.room.phones) await phone.answer(slot);
      await stand.pass(1100);
    }
  }),
];
