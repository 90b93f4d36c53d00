/*
 * Describes the game of finding signs in order and starts it. Numbers and letters have separate
 * screens, GameNumber and GameLetter, which share this one description and lead to the same
 * SchulteRound.
 */
import { Image, type Node } from '../../../engine';
import type { ThinkingGame } from '../../play/thinking/game';
import { startThinking } from '../../play/thinking/program';
import { Tile, TitleScene } from '../../ui';
import { cell } from './cell';
import { drillOf, levels, modeOf } from './rules';
import { SchulteRound } from './round';
import { GameLetter, GameNumber } from './screens';

/** The title picture: the goat has already found three cells. */
function titleScene(): Node {
  const box = new TitleScene();
  ['3', '1', '4', '2'].forEach((sign, i) => {
    // Only the 4 stays enabled. The others look found, which makes 4 the next cell to tap.
    const one = cell(sign, 168, 96).set({ x: 300 + i * 178, y: 130 + (i % 2) * 14, disabled: sign !== '4' });
    box.add(one);
  });
  return box.add(new Image().set({ skin: 'schulte/goat', scaleX: -1.7, scaleY: 1.7, x: 260, y: 76 }));
}

function letterTile(choose: () => void): Tile {
  const tile = new Tile({ name: 'letters', words: '字母', icon: 'schulte/letters', size: 48, width: 300, height: 108 });
  return tile.on('click', tile, choose);
}

/**
 * Gives four ids per type: practice ascending and descending, then test ascending and descending,
 * such as number_test_asc.
 */
const modesOf = (type: 'number' | 'letter') =>
  (['practice', 'test'] as const).flatMap((mode) =>
    (['asc', 'desc'] as const).map((order) => modeOf({ type, mode, order })),
  );

const game: ThinkingGame = {
  how: '数字宝宝站乱了！按顺序一个一个点出来，越快越好。每点对一个，小山羊就往上跳一步。',
  aim: '训练注意力、观察力和反应速度。每天玩几分钟，读书做题更专心。',
  land: 'snow',
  ground: 'bg/play-snow',
  friends: ['schulte/goat', 'schulte/granny', 'schulte/goat'],
  scene: titleScene,
  // The functions here may refer to game itself, because they run only after it has been assigned.
  corner: (flow) => letterTile(() => flow.show(new GameLetter(game, flow))),
  levels,
  modes: modesOf('number').map((id) => ({ id, label: '', isOpen: drillOf(id).mode === 'practice' })),
  otherModes: modesOf('letter'),
  begin: (flow) => flow.show(new GameNumber(game, flow)),
  countdown: true,
  round: (start) => new SchulteRound(start),
};

void startThinking(game);
