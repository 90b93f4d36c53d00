import { DrillView } from '../../play/drill/view';
import { startGame } from '../../ui';
import { DisturbFire, Monkey } from './fruit';

class FireIndex extends DrillView {
  constructor() {
    super({
      ground: 'bg/fruit',
      friend: 'fruit/monkey',
      music: 'tunes/market',
      air: new DisturbFire(),
      hero: new Monkey(),
    });
  }
}

void startGame({ preload: ['bg/fruit'], first: () => new FireIndex() });
