import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Readable } from 'node:stream';
import { inTurn } from './fair-use';
import { Later } from './turns';

/** Most bytes in a form. The longest paper that can be requested, with its answers, needs half of it. */
const LONGEST = 3e6;
/** Limits for requests without a login: bytes, and milliseconds. */
const unknown = { length: 64_000, time: 10_000 };
const MOST_FIELDS = 200;

/** Returns an error with the HTTP status for a refused request. */
const refused = (statusCode: number) => Object.assign(new Error(), { statusCode });

const [PLUS, PERCENT, SPACE] = Buffer.from('+% ');
/** Values of the hexadecimal digits, by character code. */
const digits = Array.from({ length: 256 }, (_, code) => parseInt(String.fromCharCode(code), 16));

/** Decodes a part of a form in place. */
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

/**
 * Parses a form. It takes a few milliseconds, whatever the form contains. `URLSearchParams` needs half a second for the
 * worst ones.
 */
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

/** Returns the user whose login a request shows before its form is read, or 0. */
type WhoSends = (request: FastifyRequest) => number;

/**
 * Reads a form. If it is too long, the answer is sent immediately, but the rest is still received. Closing the
 * connection would look like a bad network, and the phone would send the form again for ever.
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
        // The data file can't be read, but the server goes on.
        reject(error);
        refuse(500);
      }
    };
    // A slow phone may take longer, but only with a login.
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
    // Everything has arrived, or the connection was closed.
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
    // Long forms take a few milliseconds, so pupils take turns.
    if (!owner) return parse();
    return inTurn(owner, parse).catch((error) => {
      throw error instanceof Later ? refused(503) : error;
    });
  });
}
