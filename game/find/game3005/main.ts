import type { View } from '../../../engine';
import { ownPage } from '../../kit/page';
import { bestResult, keepBestHere, keepTime, levelKey, starsIn } from '../../kit/results';
import { mostFor } from '../../../protocol/stars';
import { withTimeToWatch } from '../../play/bonus/race';
import { takeRequest } from '../../play/bonus/request';
import { GameWelcomeView } from '../../play/bonus/welcome';
import {
  GameParams,
  startRound,
  type FinishedRound,
  type PageProfile,
  type ResultParams,
} from '../../play/calculation-round';
import { isPassed } from '../../play/report/facts';
import { startGame, tableau } from '../../ui';
import { hidingTime } from '../../play/boxes/field';
import { BoxDevice } from './device';
import { showStallEnd } from './end';
import { levelOf, LEVELS, type Table } from './levels';

const TABLES: readonly Table[] = ['diff1', 'diff2', 'diff3'];
/** Number of levels that can be started from the title screen. */
const STARTS = 3;
/** Races only: seconds to find the lollipop, by the chosen speed. */
const gameRaceTime = [10, 5, 3] as const;

const choice = { table: 'diff1' as Table, gameLevel: 1, level: 1 };

const start = (home: View): void => {
  let device: BoxDevice | undefined;
  const level = levelOf(choice.table, choice.level);
  startRound({
    params: withTimeToWatch(GameParams, hidingTime(level) / 1000),
    home,
    profile: {
      // Results have always been stored under this name.
      name: 'vizuv',
      ground: 'bg/game3005',
      noCountdown: true,
      device: (answer, round) =>
        (device = new BoxDevice(
          answer,
          round,
          level,
          round.params.isSports ? gameRaceTime[choice.gameLevel - 1] : undefined,
        )),
      isWon,
      keep: ({ fun: _, resultJson: __, ...record }) => ({ ...record, stars: starsWon(record, device!) }),
      showResult: (finished) => showResult(finished, device!, () => start(home)),
    },
  });
};

/**
 * A round without a right answer is lost, even if it was so short that a heart is left. If mistakes cost no hearts, most
 * answers must be right.
 */
const isWon: PageProfile['isWon'] = (result, { study }) => (study === 'pass' ? result.qright > 0 : isPassed(result));

const starsWon = ({ isSuccess, qtotal }: Pick<ResultParams, 'isSuccess' | 'qtotal'>, { missed }: BoxDevice) =>
  isSuccess === 'T' ? Math.min(Math.max(1, 3 - missed), mostFor(qtotal)) : 0;

function showResult(finished: FinishedRound, device: BoxDevice, play: () => void): void {
  const { questions, record } = finished;
  const { table, level } = choice;
  const { found } = device;
  const isWon = record.isSuccess === 'T';
  const stars = starsWon(record, device);
  const keyOf = (levelId: number) => levelKey({ mode: table, levelId });
  const bestOf = (id: number) => bestResult(keyOf(id));
  const starsAt = (id: number) => starsIn(bestOf(id) ?? { isSuccess: 'F', usetime: 0 });
  const state = (id: number) => {
    if (starsAt(id)) return 'won';
    return id <= STARTS || bestOf(id) || starsAt(id - 1) ? 'open' : 'closed';
  };
  keepBestHere({ ...record, stars }, keyOf(level));
  const end = {
    isWon,
    stars,
    time: record.usetime,
    best: keepTime({ ...record, mode: table, levelId: level }, questions.length)(),
    isShort: true,
    note: isWon ? undefined : { text: '找到了【-x1-】个，共【-x2-】个', values: [found, questions.length] },
    levels: { level, count: LEVELS, stars: starsAt, state },
    out: '返回',
  };
  showStallEnd(finished, Math.floor((8 * found) / questions.length), end, (next) => {
    choice.level = next;
    play();
  });
}

const hero = () =>
  tableau(
    1.1,
    ['game3005/monkey', -290, 60],
    ['boxes/gift', -70, 80],
    ['boxes/lollipop', 115, -10],
    ['boxes/gift', 115, 80],
    ['boxes/gift', 300, 80],
  );

void startGame({
  preload: ['bg/game3005', 'bg/fair'],
  first() {
    takeRequest();
    return new GameWelcomeView({
      title: ownPage.title,
      ground: 'bg/fair',
      hero: hero(),
      start,
      rows: [
        {
          name: 'btnType',
          pictures: ['game3005/table-1', 'game3005/table-2', 'game3005/table-3'],
          value: () => TABLES.indexOf(choice.table) + 1,
          choose: (table) => (choice.table = TABLES[table - 1]!),
        },
        {
          name: 'btnLevel',
          pictures: ['bonus/slow', 'bonus/normal', 'bonus/fast'],
          value: () => choice.gameLevel,
          choose: (speed) => (choice.gameLevel = choice.level = speed),
        },
      ],
    });
  },
});
