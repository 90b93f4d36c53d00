import type { View } from '../../../engine';
import { ownPage } from '../../kit/page';
import { withTimeToWatch } from '../../play/bonus/race';
import { takeRequest } from '../../play/bonus/request';
import { GameWelcomeView } from '../../play/bonus/welcome';
import { GameParams, HEARTS, startRound, type FinishedRound } from '../../play/calculation-round';
import { summaryOf } from '../../play/calculation-round/result';
import { starsWon, verdict } from '../../play/report/facts';
import type { Summary } from '../../play/report/sheet';
import { startGame } from '../../ui';
import { ColourDevice, kindPictures, type Kind } from './device';
import { Rainbow } from './rainbow';

/** Races only: seconds to choose the colour, by level. */
const gameRaceTime = [10, 5, 3] as const;

const choice = { gameType: 1 as Kind, gameLevel: 1 };

let device: ColourDevice;

/** Counts wrong colours as wrong answers. */
const withColours = <R extends { qwrong: number }>(record: R): R => ({
  ...record,
  qwrong: record.qwrong + device.wrong,
});

function summary(round: FinishedRound): Summary {
  const { record } = round;
  const counted = withColours(record);
  const { right, wrong } = device;
  const [rights, wrongs, ...times] = summaryOf(round, true).facts;
  return {
    ...summaryOf({ ...round, record: counted }),
    // Replaces the title if the hearts are used up. A race usually only ends when the time is up.
    ...(round.params.study === 'pass' && counted.qwrong >= HEARTS && verdict(counted, false)),
    // Only wrong results can be reviewed, not wrong colours.
    ...(!record.qwrong && { note: undefined }),
    facts: [
      ...[rights!, wrongs!],
      { name: 'colours', icon: kindPictures[0], caption: '颜色选对:', value: `${right} / ${right + wrong}` },
      ...times,
    ],
  };
}

const start = (home: View) =>
  startRound({
    params: withTimeToWatch(GameParams),
    home,
    profile: {
      name: ownPage.title,
      noCountdown: true,
      summary,
      keep: (record) => ({ ...record, stars: record.isSuccess === 'T' ? starsWon(withColours(record)) : 0 }),
      device: (answer, round) =>
        (device = new ColourDevice(
          answer,
          round,
          choice.gameType,
          round.params.isSports ? gameRaceTime[choice.gameLevel - 1] : undefined,
        )),
    },
  });

void startGame({
  preload: ['bg/meadow'],
  later: ['bg/night'],
  first() {
    takeRequest();
    GameParams.isSports = false;
    const rainbow = new Rainbow();
    rainbow.set({ anchorX: 0.5, anchorY: 0.45, scale: 1.1 }).bright = 7;
    return new GameWelcomeView({
      title: ownPage.title,
      ground: 'bg/meadow',
      hero: rainbow,
      start,
      rows: [
        {
          name: 'btnType',
          pictures: kindPictures,
          value: () => choice.gameType,
          choose: (kind) => (choice.gameType = kind as Kind),
        },
        {
          name: 'btnMode',
          pictures: ['game3004/practice', 'game3004/race'],
          value: () => (GameParams.isSports ? 2 : 1),
          choose: (mode) => (GameParams.isSports = mode === 2),
        },
        {
          name: 'btnLevel',
          pictures: ['bonus/slow', 'bonus/normal', 'bonus/fast'],
          value: () => choice.gameLevel,
          choose: (level) => (choice.gameLevel = level),
          isShown: () => GameParams.isSports,
        },
      ],
    });
  },
});
