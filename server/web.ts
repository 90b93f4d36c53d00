import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { randomUUID } from 'node:crypto';
import { readdir, readFile, rename, stat, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';

const compress = promisify(brotliCompress);
const compressible = /\.(html|js|mjs|css|json|svg|txt|wasm|atlas)$/;

/** Files whose name changes with their content ("assets/main-B3fK9_aZ.js", "art/common.4fd4816be3.png"). */
const isHashed = (file: string) => /[\\/]assets[\\/].*-[\w-]{8}\.\w+$|\.[\da-f]{10}\.\w+$/.test(file);

/** Puts a compressed copy beside each file that lacks a current one. */
export async function compressFiles(folder: string): Promise<void> {
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    const file = path.join(entry.parentPath, entry.name);
    if (!entry.isFile() || !compressible.test(file)) continue;
    const { mtimeMs, size } = await stat(file);
    const copy = await stat(`${file}.br`).catch(() => undefined);
    if (size < 1000 || (copy && copy.mtimeMs >= mtimeMs)) continue;
    const small = await compress(await readFile(file), {
      params: { [constants.BROTLI_PARAM_QUALITY]: 9, [constants.BROTLI_PARAM_SIZE_HINT]: size },
    });
    const temporary = `${file}.${randomUUID()}`;
    await writeFile(temporary, small);
    await rename(temporary, `${file}.br`);
  }
}

/** Serves the built app. */
export async function serveApp(app: FastifyInstance, folder: string): Promise<void> {
  await app.register(fastifyStatic, {
    root: folder,
    preCompressed: true,
    cacheControl: false,
    setHeaders(reply, file) {
      const cached = isHashed(file.replace(/\.br$/, ''));
      reply.header('cache-control', cached ? 'public, max-age=31536000, immutable' : 'no-cache');
    },
  });
}
