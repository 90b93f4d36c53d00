// Finds a Chromium for tests and screenshots, and installs Debian's where that is possible without asking.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];
const onPath = (name: string) => {
  const found = spawnSync('sh', ['-c', `command -v ${name}`], { encoding: 'utf8' });
  return found.status === 0 ? found.stdout.trim() : undefined;
};
const find = () => names.map(onPath).find(Boolean);
const hasFonts = () =>
  (spawnSync('fc-list', [':lang=zh-cn', 'family'], { encoding: 'utf8' }).stdout ?? '').trim().length > 0;

export function chromium(): string {
  const set = process.env.CHROME_PATH;
  if (set) {
    if (!existsSync(set)) throw new Error(`CHROME_PATH names no file: ${set}`);
    return set;
  }
  const found = find();
  if (found && (hasFonts() || process.getuid?.() !== 0)) return found;
  if (process.getuid?.() === 0 && onPath('apt-get')) {
    console.log('Installing Chromium and fonts for Chinese, Korean, Japanese and Cyrillic ...');
    const apt = (...args: string[]) =>
      execFileSync('apt-get', args, {
        stdio: ['ignore', 'ignore', 'inherit'],
        env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
      });
    apt('update', '-qq');
    apt('install', '-y', '-qq', 'chromium', 'fonts-noto-cjk', 'fonts-noto-core');
    const installed = find();
    if (installed) return installed;
  }
  throw new Error('The browser tests need Chromium: install it, or set CHROME_PATH to its file.');
}
