/*
 * Sets up the drill view with its fruit scenery, disturbing fruits and monkey hero, then starts
 * the game with it.
 */
import { DrillView } from '../../play/drill/view';
import { startGame } from '../../ui';
import { DisturbFire, kitchen, Monkey } from './fruit';

class FireIndex extends DrillView {
  constructor() {
    super({
      ground: 'bg/fruit',
      welcome: { ground: 'bg/fruit-day', picture: kitchen() },
      friend: 'fruit/monkey',
      music: 'tunes/market',
      air: new DisturbFire(),
      hero: new Monkey(),
    });
  }
}

// Preloads the ground of the welcome screen.
void startGame({ preload: ['bg/fruit-day'], first: () => new FireIndex() });
