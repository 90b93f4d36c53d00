// Finds a Chromium for tests and screenshots. On Debian it is installed if that is possible without questions.
import { execFile } from 'node:child_process';
import { existsSync } from 'node:fs';
import path from 'node:path';
import { promisify } from 'node:util';

const output = async (command: string, ...args: string[]) =>
  (await promisify(execFile)(command, args).catch(() => ({ stdout: '' }))).stdout.trim();
const onPath = (...names: string[]) => output('sh', '-c', `command -v ${names.join(' || command -v ')}`);

/** Usual places on Windows and macOS. */
const usual = [
  ...['PROGRAMFILES', 'PROGRAMFILES(X86)', 'LOCALAPPDATA']
    .flatMap((name) => process.env[name] ?? [])
    .flatMap((folder) =>
      ['Google/Chrome/Application/chrome', 'Chromium/Application/chrome', 'Microsoft/Edge/Application/msedge'].map(
        (name) => path.join(folder, `${name}.exe`),
      ),
    ),
  ...['Google Chrome', 'Chromium', 'Microsoft Edge'].map((name) => `/Applications/${name}.app/Contents/MacOS/${name}`),
];
const find = async () =>
  (await onPath('chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome')) ||
  usual.find((file) => existsSync(file));
const hasFonts = () => output('fc-list', ':lang=zh-cn', 'family');

async function install(): Promise<void> {
  console.log('Installing Chromium and fonts for Chinese, Korean, Japanese and Cyrillic ...');
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  for (const job of ['update -qq', 'install -y -qq chromium fonts-noto-cjk fonts-noto-core'])
    await promisify(execFile)('apt-get', job.split(' '), { env, maxBuffer: 1e8 });
}

/** Returns the path of a Chromium browser. */
export async function chromium(): Promise<string> {
  const set = process.env.CHROME_PATH;
  if (set) {
    if (!existsSync(set)) throw new Error(`The file in CHROME_PATH doesn't exist: ${set}`);
    return set;
  }
  const found = await find();
  if (found && (await hasFonts())) return found;
  if (process.getuid?.() === 0 && (await onPath('apt-get')))
    await install().catch((error: Error) => console.warn(`Chromium could not be installed: ${error.message}`));
  // Without Chinese fonts on the machine, only pictures of the shell's plainest texts look different.
  const installed = found || (await find());
  if (installed) return installed;
  throw new Error('The browser tests need Chromium, Chrome or Edge. Install one, or set CHROME_PATH to its file.');
}
