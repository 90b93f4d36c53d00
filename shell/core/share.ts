import { pictureUrl } from '../../art/shell';
import { phone, type ShareScene } from './phone';
import { rateOf, starsOf } from '../../protocol/stars';
import { formatDuration } from './lib';
import { fill, getLang } from './texts';

export interface ShareInfo {
  title: string;
  name: string;
  qright: number;
  qwrong: number;
  /** Milliseconds. */
  usetime: number;
  date: string;
}

export interface Rank {
  ranking: number;
  userId: number;
  avatarUrl: string;
  count: number;
}

const load = async (url: string) => {
  const image = new Image();
  image.src = url;
  await image.decode();
  return image;
};

const size = [800, 1000] as const;
const SCALE = 2;

/** A white sheet below the cheering mascot and the pupil's name. */
async function drawSheet(name: string) {
  const mascot = await load(pictureUrl('shell/mascot-cheer'));
  const canvas = document.createElement('canvas');
  [canvas.width, canvas.height] = [size[0] * SCALE, size[1] * SCALE];
  const pen = canvas.getContext('2d')!;
  pen.scale(SCALE, SCALE);
  const [width, height] = size;
  const middle = width / 2;
  pen.fillStyle = '#FFE9AE';
  pen.fillRect(0, 0, width, height);
  pen.fillStyle = '#FFF3CF';
  for (let i = 0; i < 16; i++) {
    pen.beginPath();
    pen.moveTo(middle, 330);
    pen.arc(middle, 330, 1200, (i * Math.PI) / 8, (i * Math.PI) / 8 + 0.2);
    pen.fill();
  }
  pen.fillStyle = '#fff';
  pen.beginPath();
  pen.roundRect(50, 480, width - 100, 470, 50);
  pen.fill();

  const font = getComputedStyle(document.documentElement).getPropertyValue('--title');
  const write = (text: string, y: number, px: number, color = '#1B3350', x = middle, room = width - 160) => {
    pen.fillStyle = color;
    pen.textAlign = 'center';
    let fits = px;
    do pen.font = `500 ${fits}px ${font}`;
    while (pen.measureText(text).width > room && (fits -= 2) > 20);
    pen.fillText(text, x, y);
  };
  write(name, 90, 56);
  const high = 330;
  const wide = (high * mascot.naturalWidth) / mascot.naturalHeight;
  pen.drawImage(mascot, middle - wide / 2, 170, wide, high);
  return { canvas, pen, write, middle };
}

/** The result as a picture to show around. */
export async function drawCard({ title, name, qright, qwrong, usetime, date }: ShareInfo): Promise<HTMLCanvasElement> {
  const rate = rateOf(qright, qright + qwrong);
  const { canvas, pen, write, middle } = await drawSheet(name);
  const [on, off] = await Promise.all([load(pictureUrl('shell/star-on')), load(pictureUrl('shell/star-off-paper'))]);
  write(title, 570, 50);
  for (let i = 0; i < 3; i++) pen.drawImage(i < starsOf(rate) ? on : off, middle - 170 + i * 120, 600, 100, 104);
  write(`${rate}%`, 800, 96);
  write(`${getLang('答对')} ${qright}    ${getLang('答错')} ${qwrong}`, 862, 38, '#4F6178');
  write(`${getLang('用时')} ${formatDuration(Math.floor(usetime / 1000))}    ${date}`, 915, 34, '#4F6178');
  return canvas;
}

const SHOWN_RANKS = 5;

/** The first of a ranking, and where the pupil stands. Classmates are shown by their animals: their names stay at school. */
export async function drawRanking(title: string, name: string, userId: number | undefined, ranks: readonly Rank[]) {
  const { canvas, pen, write, middle } = await drawSheet(name);
  const own = ranks.findIndex((one) => one.userId === userId);
  const shown = ranks.slice(0, SHOWN_RANKS);
  if (own >= SHOWN_RANKS) shown[SHOWN_RANKS - 1] = ranks[own]!;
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

/** Rejects when the pupil thinks better of it. */
export async function share(canvas: HTMLCanvasElement, title: string, scene?: ShareScene) {
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
  if (!blob) throw new Error('no picture');
  const picture = new File([blob], 'result.png', { type: blob.type });
  if (scene) await phone.shareTo(scene, canvas.toDataURL('image/png'), picture, title);
  else await phone.share(picture, title);
}
