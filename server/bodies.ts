import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Readable } from 'node:stream';
import { memory, type Part } from './held';
import { inTurn } from './shares';
import { Later } from './turns';

/** The longest paper that can be asked for, with its answers, needs half of it. */
const LONGEST = 3e6;
/** So much is read of a request that shows no login, and for so long it may take. */
const unknown = { length: 64_000, time: 10_000 };
const MOST_FIELDS = 200;

/** An error that says with which status the request is turned away. */
const refused = (statusCode: number) => Object.assign(new Error(), { statusCode });

/** A request on its way. */
interface Body extends Part<number> {
  bytes: Buffer;
}

/** Copied into one buffer: thousands of tiny pieces would need many times their size. */
function append(body: Body, length: number, chunk: Buffer): void {
  if (length + chunk.length > body.bytes.length) {
    const bytes = Buffer.allocUnsafe(Math.min(LONGEST, Math.max(4096, 2 * (length + chunk.length))));
    body.bytes.copy(bytes, 0, 0, length);
    body.bytes = bytes;
  }
  chunk.copy(body.bytes, length);
  memory.hold(body, body.bytes.length);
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
    // A slow phone has a login.
    const late = setTimeout(() => {
      memory.release(body);
      body.owner = whoSends(request);
      if (!body.owner) return body.drop();
      memory.hold(body, body.bytes.length);
    }, unknown.time);
    const refuse = (status: number) => {
      clearTimeout(late);
      memory.release(body);
      reject(refused(status));
    };
    memory.hold(body, 0);
    sent.on('data', (chunk: Buffer) => {
      if (!memory.has(body)) return;
      const length = body.length + chunk.length;
      if (!body.owner && length > unknown.length) {
        memory.release(body);
        body.owner = whoSends(request);
        if (!body.owner) return refuse(401);
        memory.hold(body, body.bytes.length);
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
      memory.release(body);
      reject(refused(400));
    });
    sent.on('error', () => {});
  });
}

const FORM = 'application/x-www-form-urlencoded';

export function readForms(app: FastifyInstance, whoSends: WhoSends): void {
  app.removeAllContentTypeParsers();
  app.addContentTypeParser(FORM, async (request: FastifyRequest, sent: Readable) => {
    const body = await gather(request, sent, whoSends);
    try {
      const parse = () => parseForm(body.bytes.subarray(0, body.length));
      return await (body.owner ? inTurn(body.owner, parse, () => request.raw.socket.destroyed) : parse());
    } catch (error) {
      throw error instanceof Later ? refused(503) : error;
    } finally {
      memory.release(body);
    }
  });
}
