import type { Scene } from './scene';

const shown = ['marks', 'night', 'words', 'stars', 'pages', 'end', 'lost', 'single', 'leave', 'title'];

/** The building blocks of game screens in all their states. */
export const scenes: Scene[] = shown.map((show) => ({
  name: `blocks-${show}`,
  page: 'dev/blocks',
  async show(pupil) {
    await pupil.open(`blocks?show=${show}`);
    await pupil.game();
    await pupil.page.waitForTimeout(2500);
  },
}));
