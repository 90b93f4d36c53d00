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
/** The browser without a window. It needs half the processor time of the others. */
const HEADLESS = 'chromium-headless-shell';
const find = async () =>
  (await onPath(HEADLESS, 'chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome')) ||
  usual.find((file) => existsSync(file));
const hasFonts = () => output('fc-list', ':lang=zh-cn', 'family');

const canInstall = async () => process.getuid?.() === 0 && Boolean(await onPath('apt-get'));
const apt = (...args: string[]) =>
  promisify(execFile)('apt-get', args, { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }, maxBuffer: 1e8 });
/** Whether this version of Debian has the package, as far as its lists are known. */
const isOffered = () => output('apt-cache', 'madison', HEADLESS);

async function install(): Promise<void> {
  console.log('Installing Chromium and fonts for Chinese, Korean, Japanese and Cyrillic ...');
  await apt('update', '-qq');
  const browser = (await isOffered()) ? HEADLESS : 'chromium';
  await apt('install', '-y', '-qq', browser, 'fonts-noto-cjk', 'fonts-noto-core');
}

/** Installs the browser without a window on Debian, even if there is another one. Without it, tests only take longer. */
export async function installHeadless(): Promise<void> {
  if (process.env.CHROME_PATH || (await onPath(HEADLESS)) || !(await canInstall()) || !(await isOffered())) return;
  console.log('Installing a Chromium without a window, which needs less processor time ...');
  await apt('install', '-y', '-qq', HEADLESS).catch(() => {});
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
  if (await canInstall())
    await install().catch((error: Error) => console.warn(`Chromium could not be installed: ${error.message}`));
  // Without Chinese fonts on the machine, only pictures of the shell's plainest texts look different.
  const installed = found || (await find());
  if (installed) return installed;
  throw new Error('The browser tests need Chromium, Chrome or Edge. Install one, or set CHROME_PATH to its file.');
}
