import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { createHash, randomUUID } from 'node:crypto';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { readdir, readFile, rename, stat, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip, type BrotliOptions, type ZlibOptions } from 'node:zlib';

const brotli = promisify<Buffer, BrotliOptions, Buffer>(brotliCompress);
const gzipped = promisify<Buffer, ZlibOptions, Buffer>(gzip);

/**
 * Functions that compress files, by extension. Browsers accept Brotli only over HTTPS and from this machine, so phones
 * in the classroom get gzip.
 */
const compressions: Record<string, (file: Buffer) => Promise<Buffer>> = {
  '.br': (file) => brotli(file, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  '.gz': (file) => gzipped(file, { level: 9 }),
};
const compressible = /\.(html|js|mjs|css|json|svg|txt|wasm|atlas)$/;

/**
 * Returns whether a file's name changes with its content, as in "assets/main-B3fK9_aZ.js" or
 * "art/common.4fd4816be3.png".
 */
const isHashed = (file: string) => /[\\/]assets[\\/].*-[\w-]{8}\.\w+$|\.[\da-f]{10}\.\w+$/.test(file);

/** Puts compressed copies beside each file that lacks current ones. */
export async function compressFiles(folder: string): Promise<void> {
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    const file = path.join(entry.parentPath, entry.name);
    if (!entry.isFile() || !compressible.test(file)) continue;
    const { mtimeMs, size } = await stat(file);
    if (size < 1000) continue;
    for (const [extension, compress] of Object.entries(compressions)) {
      const copy = await stat(file + extension).catch(() => undefined);
      if (copy && copy.mtimeMs >= mtimeMs) continue;
      const temporary = `${file}.${randomUUID()}`;
      await writeFile(temporary, await compress(await readFile(file)));
      await rename(temporary, file + extension);
    }
  }
}

const policies = new Map<string, { time: number; policy: string }>();

/**
 * Returns a page's security policy. Scripts must come from this server or be part of the built page, and no other site
 * may show the page in a frame.
 */
function policyOf(file: string): string {
  const time = statSync(file).mtimeMs;
  const known = policies.get(file);
  if (known?.time === time) return known.policy;
  const scripts = readFileSync(file, 'utf8').matchAll(/<script>([^]*?)<\/script>/g);
  const hashes = Array.from(scripts, ([, code]) => ` 'sha256-${createHash('sha256').update(code!).digest('base64')}'`);
  const policy = [
    `script-src 'self'${hashes.join('')}`,
    `worker-src 'self' blob:`,
    `object-src 'none'`,
    `base-uri 'self'`,
    `frame-ancestors 'self'`,
  ].join('; ');
  policies.set(file, { time, policy });
  return policy;
}

/**
 * Serves the built app. Phones that still have an earlier version open can load its scripts and pictures for a while.
 */
export async function serveApp(app: FastifyInstance, folder: string, earlier?: string): Promise<void> {
  // Replaces the classroom's own site. Here its games are those of the fair.
  app.get('/ketang/game/custom/index.html', (_request, reply) => reply.redirect('/game/find/ketangGame/'));
  await app.register(fastifyStatic, {
    root: earlier && existsSync(earlier) ? [folder, earlier] : folder,
    preCompressed: true,
    cacheControl: false,
    setHeaders(reply, path) {
      const file = path.replace(/\.(br|gz)$/, '');
      reply.header('cache-control', isHashed(file) ? 'public, max-age=31536000, immutable' : 'no-cache');
      // Browsers never ask whether these files have changed, so the headers aren't needed. A page loads thirty such
      // files.
      if (isHashed(file) && /\.(js|css)$/.test(file)) reply.removeHeader('last-modified').removeHeader('etag');
      if (file.endsWith('.html')) reply.header('content-security-policy', policyOf(file));
    },
  });
}
