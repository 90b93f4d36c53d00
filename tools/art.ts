// Builds pictures, animations, sounds and fonts from their sources into .cache/public, and lists their addresses.
import { existsSync, readFileSync } from 'node:fs';
import { cp } from 'node:fs/promises';
import path from 'node:path';
import type { ArtIndex } from '../art/types';
import { readAnimations } from './art/animations';
import { buildFonts } from './art/fonts';
import { publicFolder, root, sweep, write } from './art/files';
import { addressesOf, buildPictures, readPictures } from './art/pictures';
import { buildSounds } from './art/sounds';

const started = Date.now();

const union = (name: string, addresses: string[]) =>
  `export type ${name} =${addresses.length ? addresses.map((one) => `\n  | '${one}'`).join('') : ' never'};\n`;

const pictures = await readPictures();
const drawn = addressesOf(pictures);
const [made, clips, fonts] = await Promise.all([buildPictures(pictures), buildSounds(publicFolder), buildFonts()]);
const index: ArtIndex = { ...made, sounds: clips, anis: await readAnimations(new Set(drawn)) };

const isShell = (address: string) => address.startsWith('shell/');
const addresses =
  '// Made by `npm run art`.\n' +
  union('Picture', drawn.filter((one) => !isShell(one)).sort()) +
  union('ShellPicture', drawn.filter(isShell).sort()) +
  union('Sound', Object.keys(index.sounds).sort()) +
  union('Ani', Object.keys(index.anis).sort());

/**
 * Writes a file only if its content has changed. Otherwise file watchers would react, and the app would be built again.
 */
const keep = (file: string, content: string) => {
  if (!existsSync(file) || readFileSync(file, 'utf8') !== content) write(file, content);
};
keep(path.join(root, 'art/generated/addresses.ts'), addresses);
keep(path.join(root, '.cache/art/index.json'), JSON.stringify(index));
const shellFiles = Object.entries({ ...index.singles, ...index.sounds })
  .filter(([address]) => isShell(address) || (address in index.sounds && address.startsWith('common/')))
  .map(([address, { file }]) => [address, file]);
keep(
  path.join(root, 'art/generated/shell.ts'),
  `// Made by \`npm run art\`.\nexport const files: Record<string, string> = ${JSON.stringify(Object.fromEntries(shellFiles))};\n`,
);
// On Windows, `cpSync` crashes if the path contains Chinese characters.
await cp(path.join(root, 'art/public'), publicFolder, { recursive: true });

const used = [
  ...Object.values(index.groups).flatMap((atlases) => atlases.map(({ image }) => image)),
  ...[...Object.values(index.singles), ...Object.values(index.sounds)].map(({ file }) => file),
];
sweep('/art', new Set(used));
console.log(
  `${drawn.length} pictures, ${Object.keys(index.sounds).length} sounds, ${fonts} font files (${Date.now() - started} ms)`,
);
