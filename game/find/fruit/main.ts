import { startPage } from '../../kit/start';
import { DrillView } from '../../play/drill/view';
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

void startPage({ preload: ['bg/fruit'], first: () => new FireIndex() });
