/*
 * Draws a pupil's results on a canvas and hands the finished picture to the phone for sharing. The
 * three drawing functions first await `drawSheet`, which paints the background, mascot and name
 * and returns the pen, a `write` helper and the horizontal middle. They then add their own content
 * in the same 800 by 1000 coordinates and return the canvas, which `share` turns into a PNG. Later
 * shapes cover earlier ones, so the order of drawing matters.
 */
import { pictureUrl } from '../../art/shell';
import { phone, type Shared, type ShareScene } from './phone';
import { wholeSeconds } from '../../protocol/digits';
import { rateOf, starsOf } from '../../protocol/stars';
import { formatDuration } from './lib';
import { fill, getLang } from './texts';

export interface ShareInfo {
  title: string;
  name: string;
  qright: number;
  qwrong: number;
  /** Time used, in milliseconds. */
  usetime: number;
  date: string;
}

export interface Rank {
  ranking: number;
  userId: number;
  avatarUrl: string;
  count: number;
}

/**
 * Waits for decoding, because `drawImage` would draw nothing from an image that is still loading.
 * Rejects if the picture can't be loaded, and so does the drawing that needs it.
 */
const load = async (url: string) => {
  const image = new Image();
  image.src = url;
  await image.decode();
  return image;
};

const size = [800, 1000] as const;
const SCALE = 2;

/** Draws a white sheet whose upper edge is at `top`, below the cheering mascot and the pupil's name. */
async function drawSheet(name: string, top = 480) {
  const mascot = await load(pictureUrl('shell/mascot-cheer'));
  const canvas = document.createElement('canvas');
  // Setting the size resets the pen's state, so this has to come before `scale`. The bitmap has
  // 1600 by 2000 pixels.
  [canvas.width, canvas.height] = [size[0] * SCALE, size[1] * SCALE];
  const pen = canvas.getContext('2d')!;
  pen.scale(SCALE, SCALE);
  const [width, height] = size;
  const middle = width / 2;
  pen.fillStyle = '#FFE9AE';
  pen.fillRect(0, 0, width, height);
  pen.fillStyle = '#FFF3CF';
  // Sixteen rays, one every 22.5 degrees and about half as wide. Their length of 1200 reaches
  // beyond the farthest corner.
  for (let i = 0; i < 16; i++) {
    pen.beginPath();
    pen.moveTo(middle, 330);
    pen.arc(middle, 330, 1200, (i * Math.PI) / 8, (i * Math.PI) / 8 + 0.2);
    pen.fill();
  }
  pen.fillStyle = '#fff';
  pen.beginPath();
  pen.roundRect(50, top, width - 100, height - top - 50, 50);
  pen.fill();

  // A canvas font can't contain `var()`, so the value is read from the page's style.
  const font = getComputedStyle(document.documentElement).getPropertyValue('--title');
  // Writes one centred line with its baseline at `y`. Text wider than `room` shrinks in steps of
  // 2. From an even size it gets no smaller than 22, so very long text may still be wider than the
  // room.
  const write = (text: string, y: number, px: number, color = '#1B3350', x = middle, room = width - 160) => {
    pen.fillStyle = color;
    pen.textAlign = 'center';
    let fits = px;
    do pen.font = `500 ${fits}px ${font}`;
    while (pen.measureText(text).width > room && (fits -= 2) > 20);
    pen.fillText(text, x, y);
  };
  write(name, 90, 56);
  // The mascot fills the space between name and sheet and overlaps the sheet by 20. With `top` at
  // 480 it is 330 high and reaches from 170 to 500.
  const high = top - 150;
  const wide = (high * mascot.naturalWidth) / mascot.naturalHeight;
  pen.drawImage(mascot, middle - wide / 2, top - high + 20, wide, high);
  return { canvas, pen, write, middle };
}

/** Draws a result as a picture to share. */
export async function drawCard({ title, name, qright, qwrong, usetime, date }: ShareInfo): Promise<HTMLCanvasElement> {
  const rate = rateOf(qright, qright + qwrong);
  const { canvas, pen, write, middle } = await drawSheet(name);
  const [on, off] = await Promise.all([load(pictureUrl('shell/star-on')), load(pictureUrl('shell/star-off-paper'))]);
  write(title, 570, 50);
  for (let i = 0; i < 3; i++) pen.drawImage(i < starsOf(rate) ? on : off, middle - 170 + i * 120, 600, 100, 104);
  write(`${rate}%`, 800, 96);
  write(`${getLang('答对')} ${qright}    ${getLang('答错')} ${qwrong}`, 862, 38, '#4F6178');
  write(`${getLang('用时')} ${formatDuration(wholeSeconds(usetime))}    ${date}`, 915, 34, '#4F6178');
  return canvas;
}

export interface Point {
  name: string;
  /** Percentage of right answers. */
  rate: number;
}

const MOST_POINTS = 8;

/** Draws how well the pupil did at each point: a radar chart for three or more points, otherwise bars. */
export async function drawAnalysis(info: ShareInfo, points: readonly Point[]): Promise<HTMLCanvasElement> {
  const { canvas, pen, write, middle } = await drawSheet(info.name, 300);
  const shown = points.slice(0, MOST_POINTS);
  write(info.title, 375, 44);
  if (shown.length > 2) {
    const [centre, radius] = [610, 135];
    // Returns the place on axis `i` at this share of the radius. Subtracting a quarter turn puts
    // the first axis at the top, and the others follow clockwise. Of four axes, the second points
    // right and ends at (535, 610).
    const at = (i: number, share: number) => {
      const angle = (2 * Math.PI * i) / shown.length - Math.PI / 2;
      return [middle + radius * share * Math.cos(angle), centre + radius * share * Math.sin(angle)] as const;
    };
    const outline = (share: (i: number) => number) => {
      pen.beginPath();
      shown.forEach((_, i) => pen.lineTo(...at(i, share(i))));
      pen.closePath();
    };
    pen.lineJoin = 'round';
    pen.lineWidth = 3;
    pen.strokeStyle = '#E0CFB0';
    for (const share of [1, 2 / 3, 1 / 3]) {
      outline(() => share);
      pen.stroke();
    }
    shown.forEach((_, i) => {
      pen.beginPath();
      pen.moveTo(middle, centre);
      pen.lineTo(...at(i, 1));
      pen.stroke();
    });
    // At least 5 percent, so that points with a rate of 0 don't collapse the shape into the
    // centre.
    outline((i) => Math.max(0.05, shown[i]!.rate / 100));
    pen.fillStyle = '#FFC533B3';
    pen.fill();
    pen.lineWidth = 5;
    pen.strokeStyle = '#D98A0B';
    pen.stroke();
    shown.forEach(({ name, rate }, i) => {
      const [x, y] = at(i, 1.2);
      // Labels almost above or below the centre count as centred, which also absorbs rounding
      // errors of the cosine.
      const side = Math.abs(x - middle) < 30 ? 0 : Math.sign(x - middle);
      // Names at the sides may use the space up to the sheet's edge.
      const room = side ? middle - 70 - Math.abs(x - middle) : 560;
      // `write` centres its text, so a label at the side is moved outwards by half its room. With
      // four points, the right one has x = 562 and room = 168, so its text is centred at 646 and
      // ends at 730 at most, within the sheet's edge at 750.
      const place = side ? x + (side * room) / 2 : x;
      // Two lines are written, the second 30 lower. The top label therefore moves up, to stay
      // clear of the chart.
      const high = side ? y : y < centre ? y - 24 : y + 18;
      write(name, high, 28, undefined, place, room);
      write(`${rate}%`, high + 30, 26, '#4F6178', place, room);
    });
  } else
    shown.forEach(({ name, rate }, i) => {
      // Spaces the bars 180 apart around 590: a single one is at 590, two are at 500 and 680.
      const y = 590 + (2 * i + 1 - shown.length) * 90;
      write(`${name}  ${rate}%`, y, 48);
      for (const [share, colour] of [
        [1, '#F5EAD8'],
        [rate / 100, '#2CC08C'],
      ] as const) {
        pen.fillStyle = colour;
        pen.beginPath();
        // The bar is never narrower than its height of 48, so even a rate of 0 shows a full
        // circle.
        pen.roundRect(140, y + 28, Math.max(48, 520 * share), 48, 24);
        pen.fill();
      }
    });
  const { qright, qwrong, usetime, date } = info;
  write(`${getLang('答对')} ${qright}    ${getLang('答错')} ${qwrong}`, 872, 34, '#4F6178');
  write(`${getLang('用时')} ${formatDuration(wholeSeconds(usetime))}    ${date}`, 918, 30, '#4F6178');
  return canvas;
}

const SHOWN_RANKS = 5;

/**
 * Draws the top of a ranking, and always the pupil's own row. Classmates are shown by their animals, because their
 * names must not leave the school.
 */
export async function drawRanking(title: string, name: string, userId: number | undefined, ranks: readonly Rank[]) {
  const { canvas, pen, write, middle } = await drawSheet(name);
  const own = ranks.findIndex((one) => one.userId === userId);
  const shown = ranks.slice(0, SHOWN_RANKS);
  // `shown` is a copy, so the caller's ranking stays unchanged. A pupil at index 11 takes the
  // fifth row, after the first four. If the pupil isn't in the ranking, `own` is -1 and nothing is
  // replaced.
  if (own >= SHOWN_RANKS) shown[SHOWN_RANKS - 1] = ranks[own]!;
  // The results keep the order of `shown`, so `animals[i]` belongs to row `i`.
  const animals = await Promise.all(shown.map(({ avatarUrl }) => load(avatarUrl)));
  write(title, 545, 44);
  shown.forEach((one, i) => {
    const y = 568 + i * 74;
    if (one.userId === userId) {
      pen.fillStyle = '#FFF1BD';
      pen.beginPath();
      pen.roundRect(70, y, 2 * middle - 140, 70, 24);
      pen.fill();
    }
    write(String(one.ranking), y + 50, 42, undefined, 130, 80);
    pen.drawImage(animals[i]!, 190, y + 4, 62, 62);
    if (one.userId === userId) write(name, y + 48, 36, undefined, 380, 220);
    write(fill('打卡【-x1-】次', one.count), y + 47, 32, '#4F6178', 610, 220);
  });
  return canvas;
}

/** Shares the picture. Rejects if the pupil cancels. */
export async function share(canvas: HTMLCanvasElement, title: string, scene?: ShareScene): Promise<Shared> {
  // The callback gets `null` if the browser can't create the picture.
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
  if (!blob) throw new Error('no picture');
  const picture = new File([blob], 'result.png', { type: blob.type });
  // `shareTo` receives the picture both as a data URL and as a file.
  if (scene) return phone.shareTo(scene, canvas.toDataURL('image/png'), picture, title);
  return phone.share(picture, title);
}
