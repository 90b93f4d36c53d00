import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Readable } from 'node:stream';
import { inLine, Later, Shares } from './shares';

/** The longest paper that can be asked for, with its answers, needs half of it. */
const LONGEST = 3e6;
/** So much is read of a request that shows no login, and for so long it may take. */
const unknown = { length: 64_000, time: 10_000 };
/** All that are being read together: beyond it whoever sends most loses the oldest one. */
const ROOM = 100e6;
const MOST_FIELDS = 200;
/** What flows past unread takes time too: so many bytes at once, and every second, from all senders together. */
const unread = new Shares<'all'>(50e6, 10e6);

/** An error that says with which status the request is turned away. */
const refused = (statusCode: number) => Object.assign(new Error(), { statusCode });

/** A request on its way. `owner`: the pupil who sends it, 0 while nobody is known. */
interface Body {
  owner: number;
  bytes: Buffer;
  drop(): void;
}

const reading = new Set<Body>();
let held = 0;

function release(body: Body): void {
  if (reading.delete(body)) held -= body.bytes.length;
}

function makeRoom(): void {
  const sizes = new Map<number, number>();
  for (const { owner, bytes } of reading) sizes.set(owner, (sizes.get(owner) ?? 0) + bytes.length);
  const [most] = [...sizes].reduce((a, b) => (b[1] > a[1] ? b : a));
  for (const body of reading)
    if (body.owner === most) {
      release(body);
      return body.drop();
    }
}

/** Copied into one buffer: thousands of tiny pieces would need many times their size. */
function append(body: Body, length: number, chunk: Buffer): void {
  if (length + chunk.length > body.bytes.length) {
    const bytes = Buffer.allocUnsafe(Math.min(LONGEST, Math.max(4096, 2 * (length + chunk.length))));
    body.bytes.copy(bytes, 0, 0, length);
    held += bytes.length - body.bytes.length;
    body.bytes = bytes;
  }
  chunk.copy(body.bytes, length);
  while (held > ROOM) makeRoom();
}

const [PLUS, PERCENT, SPACE] = Buffer.from('+% ');
/** By their codes: what a hexadecimal digit is worth. */
const digits = Array.from({ length: 256 }, (_, code) => parseInt(String.fromCharCode(code), 16));

/** Decodes a part of a form in its place. */
function decoded(bytes: Buffer): string {
  let end = 0;
  for (let i = 0; i < bytes.length; i++) {
    let byte = bytes[i]!;
    if (byte === PLUS) byte = SPACE!;
    else if (byte === PERCENT) {
      const code = 16 * digits[bytes[i + 1] ?? 0]! + digits[bytes[i + 2] ?? 0]!;
      if (code >= 0) {
        byte = code;
        i += 2;
      }
    }
    bytes[end++] = byte;
  }
  return bytes.toString('utf8', 0, end);
}

/** Costs a few milliseconds whatever the form holds; `URLSearchParams` needs half a second for the worst. */
export function parseForm(form: Buffer): Record<string, string> {
  const fields: [name: string, value: string][] = [];
  for (let start = 0; start < form.length;) {
    const end = form.indexOf('&', start);
    const field = form.subarray(start, end < 0 ? form.length : end);
    start += field.length + 1;
    if (!field.length) continue;
    if (fields.length === MOST_FIELDS) throw refused(400);
    const sign = field.indexOf('=');
    const name = sign < 0 ? field : field.subarray(0, sign);
    fields.push([decoded(name), sign < 0 ? '' : decoded(field.subarray(sign + 1))]);
  }
  return Object.fromEntries(fields);
}

/** Whose login a request shows before it is read; 0 without one. */
type WhoSends = (request: FastifyRequest) => number;

/**
 * Requests are records of a few fields. One that is too long gets its answer at once, and what is still on its way
 * flows past: a line that is cut while a phone sends looks like a bad network, and the phone would send it for ever.
 */
function gather(request: FastifyRequest, sent: Readable, whoSends: WhoSends): Promise<Body & { length: number }> {
  const body = { owner: 0, bytes: Buffer.alloc(0), length: 0, drop: () => request.raw.destroy() };
  return new Promise((resolve, reject) => {
    const late = setTimeout(body.drop, unknown.time);
    const refuse = (status: number) => {
      clearTimeout(late);
      release(body);
      reject(refused(status));
    };
    reading.add(body);
    sent.on('data', (chunk: Buffer) => {
      if (!reading.has(body)) {
        if (unread.wait('all')) return body.drop();
        return unread.take('all', chunk.length);
      }
      const length = body.length + chunk.length;
      if (!body.owner && length > unknown.length) {
        body.owner = whoSends(request);
        if (!body.owner) return refuse(401);
        clearTimeout(late);
      }
      if (length > LONGEST) return refuse(413);
      append(body, body.length, chunk);
      body.length = length;
    });
    sent.on('end', () => {
      clearTimeout(late);
      resolve(body);
    });
    // The line is cut, or all is here.
    sent.on('close', () => {
      clearTimeout(late);
      if (sent.readableEnded) return;
      release(body);
      reject(refused(400));
    });
    sent.on('error', () => {});
  });
}

export function readForms(app: FastifyInstance, whoSends: WhoSends): void {
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('application/x-www-form-urlencoded', async (request: FastifyRequest, sent: Readable) => {
    const body = await gather(request, sent, whoSends);
    try {
      const parse = () => parseForm(body.bytes.subarray(0, body.length));
      return await (body.owner ? inLine(body.owner, parse) : parse());
    } catch (error) {
      throw error instanceof Later ? refused(503) : error;
    } finally {
      release(body);
    }
  });
}
