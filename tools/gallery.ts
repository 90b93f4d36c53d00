// Opens every page and scene and saves a picture of each. Fails on a console error or a missing file.
//
// npm run gallery [-- part-of-a-name ...] [--lang=RUS] [--ratio=4x3] [--renderer=webgl] [--turned]
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { langCodes } from '../protocol/languages';
import type { Ratio } from '../tests/browser/school';
import { unreadable } from '../tests/browser/readable';
import type { Scene } from '../tests/gallery/scene';
import { build, listBelow, root, run } from './run';

const option = (name: string) => process.argv.find((word) => word.startsWith(`--${name}=`))?.split('=')[1];
const wanted = process.argv.slice(2).filter((word) => !word.startsWith('--'));
const refuse = (why: string): never => {
  console.error(why);
  process.exit(1);
};
const lang =
  langCodes.find((code) => code === (option('lang') ?? 'CN')) ??
  refuse(`--lang must be one of ${langCodes.join(', ')}.`);

const renderer = option('renderer') === 'webgl' ? 'webgl' : 'canvas';
/** Plays each scene at another screen ratio, and changes to the requested one just before the picture. */
const isTurned = process.argv.includes('--turned');

/** Scenes are in `tests/gallery/`, and in files named `gallery.ts` beside the pages. */
const filesIn = (folder: string) => listBelow(path.join(root, folder)).map((name) => `${folder}/${name}`);
const files = [...filesIn('tests/gallery'), ...filesIn('game').filter((name) => name.endsWith('/gallery.ts'))];
const scenes: Scene[] = [];
for (const file of files.sort()) {
  if (!file.endsWith('/scene.ts'))
    scenes.push(...((await import(pathToFileURL(path.join(root, file)).href)) as { scenes: Scene[] }).scenes);
}
const chosen = scenes.filter(({ name }) => !wanted.length || wanted.some((part) => name.includes(part)));
if (!chosen.length)
  refuse(`No page or scene has ${wanted.join(' or ')} in its name. See tests/README.md on how to add a scene.`);
const shots = path.join(root, 'shots', lang === 'CN' ? '' : lang);
mkdirSync(shots, { recursive: true });

/** Builds only the pages that are needed, which takes seconds. */
async function buildShown() {
  const pages = [...new Set(chosen.map(({ page }) => page))];
  if (!wanted.length || pages.includes(undefined)) return void (await build('test'));
  process.env.ONLY_PAGES = pages.join();
  process.env.WEB_DIR = path.join(root, '.cache/gallery');
  await run('vite', ['build', '--mode', 'test', '--logLevel', 'error'], { quiet: true });
}
if (!process.env.WEB_DIR) await buildShown();
const { openSchool, ratios } = await import('../tests/browser/school');

let bad = 0;
const notes = new Set<string>();
/**
 * Takes the pictures for one screen ratio. Each ratio has its own server, because logins on the same one would log each
 * other out.
 */
async function photograph(ratio: Ratio) {
  const school = await openSchool();
  const [width, height] = ratios[ratio];
  const before = ratio === '20x9' ? '4x3' : '20x9';
  for (const { name, show, handClock } of chosen) {
    const pupil = await school.pupil({ ratio: isTurned ? before : ratio, handClock, lang, renderer });
    await show(pupil).catch((error: Error) => pupil.errors.push(error.message));
    if (isTurned) {
      await pupil.page.setViewportSize({ width, height });
      await pupil.page.waitForTimeout(100);
    }
    for (const frame of pupil.page.frames()) {
      // Moving things only reach their new position in the next frame.
      if (isTurned) await frame.evaluate(() => globalThis.__page?.run(50, true)).catch(() => {});
      await frame.evaluate(() => globalThis.__page?.complete()).catch(() => {});
    }
    for (const fault of await unreadable(pupil.page)) notes.add(`${name} ${ratio}, ${fault}`);
    await pupil.page.screenshot({ path: path.join(shots, `${name}-${ratio}${isTurned ? '-turned' : ''}.png`) });
    if (pupil.errors.length) {
      bad++;
      console.log(`✗ ${name} ${ratio}\n  ${pupil.errors.join('\n  ')}`);
    }
    await school.leave();
    // Resets the data, so that a scene looks the same alone and after others.
    await school.renew();
  }
  await school.close();
}
const shapes = (option('ratio')?.split(',') ?? Object.keys(ratios)) as Ratio[];
if (!shapes.every((ratio) => ratio in ratios)) refuse(`--ratio must be one of ${Object.keys(ratios).join(', ')}.`);
await Promise.all(shapes.map(photograph));
for (const note of notes) console.log(`- ${note}`);
console.log(`${chosen.length} scenes; ${bad} pictures with errors. Look at them in ${path.relative(root, shots)}/.`);
process.exit(bad ? 1 : 0);
