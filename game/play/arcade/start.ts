import type { Node, Picture } from '../../../engine';
import { ownPage } from '../../kit/page';
import { SetupScreen, showScreen, startGame, UprightSetupScreen } from '../../ui';
import { toLauncher } from '../launcher/leave';
import { choiceNodes } from './choices';
import type { ArcadeGame } from './game';
import type { ArcadePlay } from './play';
import { ArcadeRound } from './round';

interface Program {
  ground: Picture;
  hero: () => Node;
  choices: () => readonly Node[];
  round: (leave: () => void) => ArcadePlay<unknown>;
  /** Leaves the first screen. Returning false lets the shell close the page. */
  leave: () => boolean | void;
}

/** Starts a page whose first screen has choices. Rounds start from that screen and return to it. */
export const startRounds = ({ ground, hero, choices, round, leave }: Program): Promise<void> =>
  startGame({
    preload: [ground],
    first() {
      const start = () => {
        const play = round(() => {
          play.destroy();
          showScreen(home);
        });
        showScreen(play).play();
      };
      const Screen = ownPage.portrait ? UprightSetupScreen : SetupScreen;
      const home = new Screen({ title: ownPage.title, ground, hero: hero(), choices: choices(), start, leave });
      return home;
    },
  });

/** Starts an arcade game with the calculations that were handed over, or with easy ones. */
export function startArcade(game: ArcadeGame): Promise<void> {
  const choice = { ...game.choice };
  return startRounds({
    ground: game.ground,
    hero: game.hero,
    choices: () => choiceNodes(game, choice),
    round: (leave) => new ArcadeRound(game, choice, leave),
    leave: () => toLauncher(),
  });
}
