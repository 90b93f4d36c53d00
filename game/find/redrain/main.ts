import { DrillView } from '../../play/drill/view';
import { startGame, tableau } from '../../ui';
import { DisturbRain, Fox } from './rain';

class RedRainIndex extends DrillView {
  constructor() {
    super({
      ground: 'bg/redrain',
      above: 'redrain/branch',
      welcome: {
        ground: 'bg/redrain-day',
        picture: tableau(
          1,
          ['redrain/fox', 0, 0],
          ['redrain/hedgehog', 310, 82],
          ['redrain/petal-1', -250, -130, { rotation: 20 }],
          ['redrain/petal-2', -390, -30, { rotation: 130 }],
          ['redrain/petal-3', -230, 60, { rotation: 70 }],
          ['redrain/petal-2', -350, 150, { rotation: -30 }],
          ['redrain/petal-3', 250, -120, { rotation: 10 }],
          ['redrain/petal-1', 420, -90, { rotation: 60 }],
        ),
      },
      friend: 'redrain/fox',
      music: 'tunes/night',
      air: new DisturbRain(),
      hero: new Fox(),
    });
  }
}

void startGame({ preload: ['bg/redrain-day'], first: () => new RedRainIndex() });
