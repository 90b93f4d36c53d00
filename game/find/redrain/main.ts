import { DrillView } from '../../play/drill/view';
import { startGame } from '../../ui';
import { DisturbRain, Fox } from './rain';

class RedRainIndex extends DrillView {
  constructor() {
    super({
      ground: 'bg/redrain',
      above: 'redrain/branch',
      friend: 'redrain/fox',
      music: 'tunes/night',
      air: new DisturbRain(),
      hero: new Fox(),
    });
  }
}

void startGame({ preload: ['bg/redrain'], first: () => new RedRainIndex() });
