import { timers, type Node, type Picture } from '../../../engine';
import { ownPage } from '../../kit/page';
import { $_qparams, $_qtype } from '../../kit/records';
import { SoundManager } from '../../kit/SoundManager';
import { showScreen, startGame, TitleScreen } from '../../ui';
import { toLauncher } from '../launcher/leave';
import { BeadRound } from './beads';
import { TUNE_AFTER, type Music, type NumberedSettings } from './round';
import type { Story } from './story';
import type { Request } from '../sums-record';
import { CalcGameView } from './sums';
import { WelcomeWindow } from './welcome';

/** For a page that its address opens with a layout, but nobody with a request. */
const plain: Request = {
  from: 'custom',
  type: 'plus,minus',
  qcount: 12,
  minBit: 1,
  maxBit: 2,
  ncount: 3,
  mode: 'watch',
};

export { tableau } from '../../ui';

export interface NumberedGame {
  /** The scene between question and answers, made for each round. */
  story: () => Story;
  ground: Picture;
  /** Without it there is none: the story makes its own. */
  music?: Music;
  front?: Picture;
  answers?: NumberedSettings['answers'];
  /** Calculations that were handed over aren't played. */
  isBeadsOnly?: boolean;
  /** On the first screen until the story's pictures have come. */
  hero: () => Node;
  /** The first screen keeps the hero, because the story begins with little to see. */
  greetsWithHero?: boolean;
  preload?: readonly string[];
  /** Results are typed; else they are picked. */
  hasKeypad?: boolean;
  delays?: NumberedSettings['delays'];
  /** The story shows the terms of a calculation itself. */
  showsTerms?: boolean;
  /** Who leaves calculations comes to a screen that says this, and may begin anew. */
  how?: string;
}

/** Starts a numbered game: calculations that were handed over, or else numbers and beads. */
export const startNumbered = (game: NumberedGame): Promise<void> =>
  startGame({
    preload: [game.ground, ...(game.front ? [game.front] : []), ...(game.preload ?? [])],
    first() {
      const { how } = game;
      if ($_qtype && !game.isBeadsOnly) {
        // The same sums may go on to another game.
        const leave = () => toLauncher('ketangGame');
        const start = (): CalcGameView => {
          const onLeave = () => {
            if (how === undefined) return leave();
            round.destroy();
            const { ground } = game;
            showScreen(new TitleScreen({ title: ownPage.title, how, ground, scene: game.hero(), start, back: leave }));
          };
          const round = new CalcGameView({ ...game, onLeave }, { ...plain, ...$_qparams }, $_qtype === 'ver');
          showScreen(round).play();
          return round;
        };
        return start();
      }
      const welcome: WelcomeWindow = new WelcomeWindow(
        ownPage.title,
        game,
        (choice) => {
          const round = new BeadRound(
            {
              ...game,
              onLeave() {
                round.destroy();
                showScreen(welcome);
              },
            },
            choice,
          );
          showScreen(round);
          round.play();
        },
        () => toLauncher('tkGame'),
      );
      const { music } = game;
      if (game.isBeadsOnly && music) timers.once(TUNE_AFTER, welcome, () => SoundManager.playMusic(music.tune));
      return welcome;
    },
  });
