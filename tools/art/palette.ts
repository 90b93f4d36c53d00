// Reduces a picture to 256 colours. Counting the colours first is much quicker than reducing all pixels, because most
// pictures have millions of pixels, but only thousands of colours.
import sharp from 'sharp';

/** Pixels of the sample from which the palette is chosen. Rare colours are added to them. */
const SAMPLE = 500_000;

/** Most colours that are counted. Pictures with more look bad with 256. */
const MOST = 2 ** 19;
const BITS = 20;
const slots = new Uint32Array(2 ** BITS);

/**
 * Returns the colours of a picture, the pixels that have them, and the number of each pixel's colour. Returns
 * `undefined` if there are too many.
 */
function countColors(pixels: Uint32Array) {
  slots.fill(0);
  const colors = new Uint32Array(MOST);
  const counts = new Uint32Array(MOST);
  const numbers = new Uint32Array(pixels.length);
  let found = 0;
  let number = 0;
  for (let i = 0; i < pixels.length; i++) {
    const color = pixels[i]!;
    if (color !== colors[number] || !found) {
      let slot = Math.imul(color, 0x9e3779b1) >>> (32 - BITS);
      while (slots[slot] && colors[slots[slot]! - 1] !== color) slot = (slot + 1) % slots.length;
      if (!slots[slot]) {
        if (found === MOST) return undefined;
        colors[found++] = color;
        slots[slot] = found;
      }
      number = slots[slot]! - 1;
    }
    counts[number]!++;
    numbers[i] = number;
  }
  return { colors: colors.subarray(0, found), counts: counts.subarray(0, found), numbers };
}

/** Returns the best of 256 colours for each colour. */
async function reduce(colors: Uint32Array, counts: Uint32Array, total: number): Promise<Uint32Array> {
  const width = 256;
  const height = Math.ceil((colors.length + SAMPLE) / width);
  const pixels = new Uint32Array(width * height).fill(colors[0]!);
  pixels.set(colors);
  let end = colors.length;
  colors.forEach((color, i) => {
    // One pixel of each colour is already there.
    const more = Math.max(0, Math.round((SAMPLE * counts[i]!) / total) - 1);
    pixels.fill(color, end, end + more);
    end += more;
  });
  const few = await sharp(Buffer.from(pixels.buffer), { raw: { width, height, channels: 4 } })
    .png({ palette: true, dither: 0, compressionLevel: 0 })
    .toBuffer();
  const reduced = await sharp(few).ensureAlpha().raw().toBuffer();
  return new Uint32Array(reduced.buffer, reduced.byteOffset, colors.length);
}

/** Returns the largest visible difference between two colours, on a white or black background. */
function seen(a: number, b: number): number {
  const [over, under] = [(a >>> 24) / 255, (b >>> 24) / 255];
  let most = 0;
  for (let bit = 0; bit < 24; bit += 8) {
    const dark = ((a >>> bit) & 255) * over - ((b >>> bit) & 255) * under;
    most = Math.max(most, Math.abs(dark), Math.abs(dark - 255 * (over - under)));
  }
  return most;
}

/**
 * Returns the picture with only 256 colours, and the mean visible difference of its pixels. Returns `undefined` if it
 * has too many colours.
 */
export async function fewColors(picture: Uint8Array<ArrayBuffer>) {
  const pixels = new Uint32Array(picture.buffer, picture.byteOffset, picture.length / 4);
  const counted = countColors(pixels);
  if (!counted) return undefined;
  const { colors, counts, numbers } = counted;
  const table = colors.length > 256 ? await reduce(colors, counts, pixels.length) : colors;
  let [sum, visible] = [0, 1];
  colors.forEach((color, i) => {
    if (!(color >>> 24 || table[i]! >>> 24)) return;
    visible += counts[i]!;
    sum += counts[i]! * seen(color, table[i]!) ** 2;
  });
  for (let i = 0; i < numbers.length; i++) numbers[i] = table[numbers[i]!]!;
  return { few: Buffer.from(numbers.buffer), difference: Math.sqrt(sum / visible) };
}
