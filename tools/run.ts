import './version.ts';
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs';
import path from 'node:path';

/** Returns a path with forward slashes, also on Windows. */
export const slashed = (file: string) => file.replaceAll(path.sep, '/');

export const root = slashed(path.resolve(import.meta.dirname, '..'));

/** Returns everything below a folder, as relative paths. */
export const listBelow = (folder: string) => readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(slashed);

/** Returns the script behind a package's command. The files in `.bin` only work on Unix. */
function script(name: string): string {
  const folder = path.join(root, 'node_modules', name);
  const { bin } = JSON.parse(readFileSync(path.join(folder, 'package.json'), 'utf8')) as {
    bin: string | Record<string, string>;
  };
  return path.join(folder, typeof bin === 'string' ? bin : bin[name]!);
}

interface RunOptions {
  /** Prints the output only if the command fails. */
  quiet?: boolean;
  /** Returns an explanation of a failure, which is then given instead of the output. */
  explain?: (out: string) => string | undefined;
  /** Receives the messages that the command sends with `process.send`. */
  onMessage?: (message: unknown) => void;
  env?: Record<string, string>;
}

/** Runs a package's command. Its output is printed when it ends, so that parallel runs don't mix. */
export function run(
  name: string,
  args: string[] = [],
  { quiet, explain, onMessage, env }: RunOptions = {},
): Promise<string> {
  return new Promise((resolve, reject) => {
    const child = spawn(process.execPath, [script(name), ...args], {
      cwd: root,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'pipe', 'pipe', ...(onMessage ? (['ipc'] as const) : [])],
    });
    if (onMessage) child.on('message', onMessage);
    let out = '';
    child.stdout!.on('data', (data) => (out += data));
    child.stderr!.on('data', (data) => (out += data));
    child.on('error', reject);
    child.on('close', (code) => {
      const why = code === 0 ? undefined : explain?.(out);
      if (why) return reject(new Error(why));
      if (code !== 0 || !quiet) process.stdout.write(out);
      if (code === 0) resolve(out);
      else reject(new Error(`${name} ${args.join(' ')} failed`));
    });
  });
}

/** Builds pictures, sounds and fonts. Pictures are drawn by the thread pool of Node.js, which is small by default. */
export const buildArt = (options: RunOptions = {}) =>
  run('tsx', ['tools/art.ts'], { ...options, env: { UV_THREADPOOL_SIZE: '8' } });

const sources = [
  'art',
  'engine',
  'game',
  'lang',
  'protocol',
  'shell',
  'tools',
  'index.html',
  'package-lock.json',
  'vite.config.ts',
];

/** A file in each build with the hash of the sources that it was made from. */
export const madeOf = 'sources.txt';

/** Returns a hash of all sources. It uses their contents, because the times of files are new in every copy. */
export function sourcesHash(): string {
  const sum = createHash('sha256');
  const add = (file: string) => {
    const whole = path.join(root, file);
    if (!statSync(whole).isDirectory()) return void sum.update(`${file}\0`).update(readFileSync(whole)).update('\0');
    for (const name of readdirSync(whole).sort()) if (name !== 'generated') add(`${file}/${name}`);
  };
  sources.forEach(add);
  return sum.digest('hex');
}

/** The previous build. Phones that still have it open can load its files. */
export const earlier = path.join(root, '.cache/earlier');

/** Ends the process with the message of an error. */
export function giveUp({ message }: Error): never {
  console.error(message);
  process.exit(1);
}

/** Builds the app, unless the last build was made from the same sources. */
export async function build(mode: 'production' | 'test' = 'production') {
  const out = path.join(root, mode === 'test' ? 'dist-test' : 'dist');
  const built = path.join(out, madeOf);
  if (existsSync(built) && readFileSync(built, 'utf8') === sourcesHash()) return out;
  console.log('Building the app. The first time takes one to two minutes.');
  const started = Date.now();
  const sign = setInterval(
    () => console.log(`  still building (${Math.round((Date.now() - started) / 1000)} s)`),
    10_000,
  );
  // Builds into another folder, so that the last build remains if this one fails.
  const next = path.join(root, `.cache/next-${mode}`);
  // Vite's own message recommends an option that `npm start` doesn't have.
  const explain = (out: string) => (out.includes('--bypass-lock') ? 'The app is already being built.' : undefined);
  await run('vite', ['build', '--mode', mode, '--logLevel', 'warn', '--outDir', next], {
    quiet: true,
    explain,
  }).finally(() => clearInterval(sign));
  if (existsSync(out) && mode === 'production') {
    rmSync(earlier, { recursive: true, force: true });
    renameSync(out, earlier);
  }
  rmSync(out, { recursive: true, force: true });
  renameSync(next, out);
  return out;
}
