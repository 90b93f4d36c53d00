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

/** Default request, for an address that names a layout when no calculations were handed over. */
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
  /** Creates the scene between question and answers. Each round has a new one. */
  story: () => Story;
  ground: Picture;
  /** Default: no music, because the story makes its own. */
  music?: Music;
  front?: Picture;
  answers?: NumberedSettings['answers'];
  /** Whether calculations that were handed over are ignored. */
  isBeadsOnly?: boolean;
  /** Picture on the first screen until the story's pictures have loaded. */
  hero: () => Node;
  /** Whether the first screen keeps the hero, because the story begins with little to see. */
  greetsWithHero?: boolean;
  preload?: readonly string[];
  /** Whether results are typed instead of picked. */
  hasKeypad?: boolean;
  delays?: NumberedSettings['delays'];
  /** Whether the story itself shows the terms of a calculation. */
  showsTerms?: boolean;
  /**
   * Instructions on a title screen, which is shown to a pupil who leaves a round of calculations. A new round can start
   * from there.
   */
  how?: string;
}

/** Starts a round with the calculations that were handed over. */
export function startSums(game: NumberedGame): CalcGameView {
  const { how } = game;
  // Another game can then play the same sums.
  const leave = () => toLauncher('ketangGame');
  const onLeave = () => {
    if (how === undefined) return leave();
    round.destroy();
    const { ground } = game;
    const start = () => startSums(game);
    showScreen(new TitleScreen({ title: ownPage.title, how, ground, scene: game.hero(), start, back: leave }));
  };
  const round = new CalcGameView({ ...game, onLeave }, { ...plain, ...$_qparams }, $_qtype === 'ver');
  showScreen(round).play();
  return round;
}

/** Starts a numbered game with the calculations that were handed over, or with numbers and beads. */
export const startNumbered = (game: NumberedGame): Promise<void> =>
  startGame({
    preload: [game.ground, ...(game.front ? [game.front] : []), ...(game.preload ?? [])],
    first() {
      if ($_qtype && !game.isBeadsOnly) return startSums(game);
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
