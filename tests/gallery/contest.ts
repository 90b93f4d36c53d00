import type { Scene } from './scene';

/** The shell's side of the contests. */
export const scenes: Scene[] = [
  {
    name: 'contest-rooms',
    async show(pupil) {
      await pupil.login('/paperless/');
      await pupil.page.locator('.gate').first().waitFor();
    },
  },
  {
    name: 'contest-accounts',
    async show(pupil) {
      await pupil.login('/classpk/');
      await pupil.page.locator('.exchanges').waitFor();
    },
  },
  {
    name: 'contest-exchange',
    async show(pupil) {
      await pupil.login('/classpk/');
      await pupil.page.locator('.exchanges .tile').last().click();
      await pupil.page.locator('.exchange .gold').click();
      await pupil.page.waitForTimeout(600);
    },
  },
];
