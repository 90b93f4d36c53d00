import { pages } from '../../game/pages';
import type { Scene } from './scene';

/** Every game page as it starts. */
export const scenes: Scene[] = pages.map((page) => ({
  name: page.path.replaceAll('/', '-'),
  page: page.path,
  async show(pupil) {
    await pupil.play(page.path);
    await pupil.page.waitForTimeout(700);
  },
}));
