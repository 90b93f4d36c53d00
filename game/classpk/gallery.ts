import { answer, begin, roomScene } from '../../tests/bench/room-scene';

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
    await begin(stand);
    await stand.game.until(() => stand.game.call('value', 'thrown5', 'visible'), 'what is thrown', 100);
    await stand.pass(500);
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
