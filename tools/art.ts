// Builds pictures, animations, sounds and fonts from their sources into .cache/public, and lists their addresses.
import { existsSync, readFileSync } from 'node:fs';
import { cp } from 'node:fs/promises';
import path from 'node:path';
import type { ArtIndex } from '../art/types';
import { readAnimations } from './art/animations';
import { buildFonts, readFonts } from './art/fonts';
import { named, publicFolder, root, sweep, write } from './art/files';
import { addressesOf, buildPictures, isShell, readPictures, shellFiles } from './art/pictures';
import { buildSounds, readSounds } from './art/sounds';

// Our own errors name the broken picture or sound. Only other errors need a stack trace.
process.on('uncaughtException', (error) => {
  console.error(error.constructor === Error ? error.message : error);
  process.exit(1);
});

const started = Date.now();

/**
 * Writes a file only if its content has changed. Otherwise file watchers would react, and the app would be built again.
 */
const keep = (file: string, content: string) => {
  const whole = path.join(root, file);
  if (!existsSync(whole) || readFileSync(whole, 'utf8') !== content) write(whole, content);
};
const union = (name: string, addresses: string[]) =>
  `export type ${name} =${addresses.length ? addresses.map((one) => `\n  | '${one}'`).join('') : ' never'};\n`;

const [pictures, sounds, faces] = await Promise.all([readPictures(), readSounds(), readFonts()]);
const drawn = addressesOf(pictures);
const anis = await readAnimations(new Set(drawn));
keep(
  'art/generated/addresses.ts',
  '// Made by `npm run art`.\n' +
    union('Picture', drawn.filter((one) => !isShell(one)).sort()) +
    union('ShellPicture', drawn.filter(isShell).sort()) +
    union('Sound', Object.keys(sounds).sort()) +
    union('Ani', Object.keys(anis).sort()),
);
const common = Object.entries(sounds).filter(([address]) => address.startsWith('common/'));
const files = {
  ...shellFiles(pictures),
  ...Object.fromEntries(common.map(([address, { file }]) => [address, named(...file)])),
};
keep(
  'art/generated/shell.ts',
  `// Made by \`npm run art\`.\nexport const files: Record<string, string> = ${JSON.stringify(files)};\n`,
);
keep(
  '.cache/art/names.json',
  JSON.stringify([...Object.keys(pictures), ...drawn, ...Object.keys({ ...sounds, ...anis })]),
);
// On Windows, `cpSync` crashes if the path contains Chinese characters.
await cp(path.join(root, 'art/public'), publicFolder, { recursive: true });
// The pages only need the names, so they can be built while the files are being made.
process.send?.('named');

const [made, clips, fonts] = await Promise.all([buildPictures(pictures), buildSounds(sounds), buildFonts(faces)]);
const index: ArtIndex = { ...made, sounds: clips, anis };
keep('.cache/art/index.json', JSON.stringify(index));

const used = [
  ...Object.values(index.groups).flatMap((atlases) => atlases.map(({ image }) => image)),
  ...[...Object.values(index.singles), ...Object.values(index.sounds)].map(({ file }) => file),
];
sweep('/art', new Set(used));
console.log(
  `${drawn.length} pictures, ${Object.keys(index.sounds).length} sounds, ${fonts} font files (${Date.now() - started} ms)`,
);
