import { begin, roomScene, type Stand } from '../../tests/bench/room-scene';
import { type } from '../../tests/bench/exam';

const page = 'classpk';
const replies = {
  getUserPropNum: {
    itemList: [{ itemBalance1: 3, itemBalance2: 5, itemBalance3: 2, itemBalance4: 4, itemBalance6: 2 }],
  },
};
const recordList = [1, 2, 3, 4, 5].map((propId) => ({
  id: propId,
  relatePkRoomJson: JSON.stringify({ propId, playerId: 1 }),
}));

async function answer({ game, pass }: Stand, isRight = true): Promise<void> {
  const { a } = (await game.call('value', 'slots', 'question')) as { a: string };
  await type(game, isRight ? a : '7');
  await game.tap('keyboardBtnOkNode');
  await pass(isRight ? 700 : 1700);
}

export const scenes = [
  roomScene('classpk-flash', 7, { page, replies }, async (stand) => {
    await begin(stand);
    for (const phone of stand.room.phones) await phone.answer(0);
    await stand.pass(700);
  }),
  roomScene('classpk-answer', 7, { page, replies }, async (stand) => {
    await begin(stand);
    await answer(stand, false);
    await stand.pass(3600);
    await stand.pass(1200);
    await stand.game.tap('btnRank');
    await stand.pass(600);
  }),
  roomScene('classpk-thrown', 7, { page, replies: { ...replies, getRoomPropData: { recordList } } }, async (stand) => {
    await begin(stand, 6700);
    await stand.pass(1500);
  }),
  roomScene('classpk-read', 7, { page, replies }, async (stand) => {
    await begin(stand);
    await stand.pass(95_200);
    await answer(stand);
  }),
  roomScene('classpk-table', 7, { page, replies }, async (stand) => {
    await begin(stand);
    await stand.pass(160_500);
  }),
];
