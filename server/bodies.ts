import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Readable } from 'node:stream';
import { inTurn } from './shares';
import { Later } from './turns';

/** The longest paper that can be asked for, with its answers, needs half of it. */
const LONGEST = 3e6;
/** So much is read of a request that shows no login, and for so long it may take. */
const unknown = { length: 64_000, time: 10_000 };
const MOST_FIELDS = 200;

/** An error that says with which status the request is turned away. */
const refused = (statusCode: number) => Object.assign(new Error(), { statusCode });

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
function gather(request: FastifyRequest, sent: Readable, whoSends: WhoSends): Promise<{ form: Buffer; owner: number }> {
  return new Promise((resolve, reject) => {
    const chunks: Buffer[] = [];
    let [length, owner] = [0, 0];
    let isRefused = false;
    const findOwner = () => {
      try {
        owner ||= whoSends(request);
      } catch (error) {
        // The data can't be read: the server goes on.
        reject(error);
        refuse(500);
      }
    };
    // A slow phone has a login.
    const late = setTimeout(() => {
      findOwner();
      if (!owner) request.raw.destroy();
    }, unknown.time);
    const refuse = (status: number) => {
      clearTimeout(late);
      isRefused = true;
      chunks.length = 0;
      reject(refused(status));
    };
    sent.on('data', (chunk: Buffer) => {
      if (isRefused) return;
      length += chunk.length;
      chunks.push(chunk);
      if (length > unknown.length) findOwner();
      if (length > LONGEST) refuse(413);
      else if (length > unknown.length && !owner) refuse(401);
    });
    sent.on('end', () => resolve({ form: Buffer.concat(chunks), owner }));
    // All is here, or the line was cut.
    sent.on('close', () => refuse(400));
    sent.on('error', () => {});
  });
}

const FORM = 'application/x-www-form-urlencoded';

export function readForms(app: FastifyInstance, whoSends: WhoSends): void {
  app.removeAllContentTypeParsers();
  app.addContentTypeParser(FORM, async (request: FastifyRequest, sent: Readable) => {
    const { form, owner } = await gather(request, sent, whoSends);
    const parse = () => parseForm(form);
    // Long ones take a few milliseconds.
    if (!owner) return parse();
    return inTurn(owner, parse, () => request.raw.socket.destroyed).catch((error) => {
      throw error instanceof Later ? refused(503) : error;
    });
  });
}
