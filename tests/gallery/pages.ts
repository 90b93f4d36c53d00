import { pages } from '../../game/pages';
import type { Scene } from './scene';

/** Every game page at its start. Pages that need a paper have their own scenes. */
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
