// Opens every page and scene, fails on a console error or a missing file, and saves a picture of each to look at.
// npm run gallery [-- part-of-a-name ...] [--lang=RUS] [--ratio=4x3]
import { mkdirSync, readdirSync } from 'node:fs';
import path from 'node:path';
import { openSchool, ratios, type Ratio } from '../tests/bench/school';
import type { LangCode } from '../protocol/records';
import type { Scene } from '../tests/gallery/scene';
import type {} from '../engine/testing';
import { build, root } from './run';

const option = (name: string) => process.argv.find((word) => word.startsWith(`--${name}=`))?.split('=')[1];
const wanted = process.argv.slice(2).filter((word) => !word.startsWith('--'));
const lang = (option('lang') ?? 'CN') as LangCode;
const folder = path.join(root, 'tests/gallery');

const scenes: Scene[] = [];
for (const file of readdirSync(folder).sort()) {
  if (file !== 'scene.ts') scenes.push(...((await import(path.join(folder, file))) as { scenes: Scene[] }).scenes);
}
const chosen = scenes.filter(({ name }) => !wanted.length || wanted.some((part) => name.includes(part)));
const shots = path.join(root, 'shots', lang === 'CN' ? '' : lang);
mkdirSync(shots, { recursive: true });

if (!process.env.WEB_DIR) await build('test');
let bad = 0;
/** Each screen ratio has a school of its own: they don't log each other's pupils out. */
async function photograph(ratio: Ratio) {
  const school = await openSchool();
  for (const { name, show, handClock } of chosen) {
    const pupil = await school.pupil({ ratio, handClock, lang });
    await show(pupil).catch((error: Error) => pupil.errors.push(error.message));
    for (const frame of pupil.page.frames()) {
      const words = await frame.evaluate(() => globalThis.__page?.overflows() ?? []).catch(() => []);
      if (words.length) pupil.errors.push(`out of their boxes: ${words.join(' | ')}`);
    }
    await pupil.page.screenshot({ path: path.join(shots, `${name}-${ratio}.png`) });
    if (pupil.errors.length) {
      bad++;
      console.log(`✗ ${name} ${ratio}\n  ${pupil.errors.join('\n  ')}`);
    }
    await school.leave();
  }
  await school.close();
}
await Promise.all(((option('ratio')?.split(',') ?? Object.keys(ratios)) as Ratio[]).map(photograph));
console.log(`${chosen.length} scenes; ${bad} pictures with errors. Look at them in ${path.relative(root, shots)}/.`);
process.exit(bad ? 1 : 0);
