import { pages } from '../../game/pages';
import type { Scene } from './scene';

/** Every game page as it starts. Those that need a paper have scenes with one. */
export const scenes: Scene[] = pages
  .filter(({ family }) => family !== 'mini')
  .map((page) => ({
    name: page.path.replaceAll('/', '-'),
    page: page.path,
    async show(pupil) {
      await pupil.play(page.path);
      await pupil.page.waitForTimeout(700);
    },
  }));
