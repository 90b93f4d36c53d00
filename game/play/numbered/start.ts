import { Box, Image, type Node, type Picture, type Props } from '../../../engine';
import { GApi } from '../../kit/GApi';
import { ownPage } from '../../kit/page';
import { $_qparams, $_qtype } from '../../kit/records';
import { startPage } from '../../kit/start';
import { showScreen } from '../../ui/screens';
import { BeadRound } from './beads';
import type { Story } from './story';
import type { Request } from '../record';
import { SumRound } from './sums';
import { WelcomeView } from './welcome';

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

export interface NumberedGame {
  /** The scene between question and answers, made for each round. */
  story: () => Story;
  ground: Picture;
  front?: Picture;
  /** Who stands below the title, drawn about its middle. */
  hero: () => Node;
  preload?: readonly string[];
  music?: string;
}

/** Several pictures as one, each with the place of its middle: who welcomes the pupil. */
export function tableau(scale: number, ...pictures: [skin: Picture, x: number, y: number, more?: Props<Image>][]): Box {
  const box = new Box();
  box.scale = scale;
  for (const [skin, x, y, more] of pictures)
    box.add(new Image().set({ skin, x, y, anchorX: 0.5, anchorY: 0.5, mouseEnabled: false, ...more }));
  return box;
}

/** Starts a numbered game: calculations that were handed over, or else numbers and beads. */
export const startNumbered = (game: NumberedGame): Promise<void> =>
  startPage({
    preload: [game.ground, ...(game.front ? [game.front] : []), ...(game.preload ?? [])],
    first() {
      const settings = { story: game.story, ground: game.ground, front: game.front };
      if ($_qtype) {
        // The same sums may go on to another game.
        const onLeave = () =>
          void GApi.post('changeGame', { from: ownPage.id, to: 'ketangGame', param: $_qparams } as never);
        const round = new SumRound({ ...settings, onLeave }, { ...plain, ...$_qparams }, $_qtype === 'ver');
        round.play();
        return round;
      }
      const welcome: WelcomeView = new WelcomeView(
        ownPage.title,
        game.ground,
        game.hero(),
        (choice) => {
          const round = new BeadRound(
            {
              ...settings,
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
        () => void GApi.post('changeGame', 'tkGame' as never),
      );
      return welcome;
    },
  });
