import { pictureUrl } from '../../art/shell';
import { phone, type ShareScene } from './phone';
import { rateOf, starsOf } from '../../protocol/stars';
import { formatDuration } from './lib';
import { getLang } from './texts';

export interface ShareInfo {
  title: string;
  name: string;
  qright: number;
  qwrong: number;
  /** Milliseconds. */
  usetime: number;
  date: string;
}

const load = async (name: Parameters<typeof pictureUrl>[0]) => {
  const image = new Image();
  image.src = pictureUrl(name);
  await image.decode();
  return image;
};

const size = [800, 1000] as const;
const SCALE = 2;

/** The result as a picture to show around. */
export async function drawCard({ title, name, qright, qwrong, usetime, date }: ShareInfo): Promise<HTMLCanvasElement> {
  const rate = rateOf(qright, qright + qwrong);
  const [mascot, on, off] = await Promise.all([
    load('shell/mascot-cheer'),
    load('shell/star-on'),
    load('shell/star-off-paper'),
  ]);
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
  const write = (text: string, y: number, px: number, color = '#1B3350') => {
    pen.fillStyle = color;
    pen.textAlign = 'center';
    let fits = px;
    do pen.font = `500 ${fits}px ${font}`;
    while (pen.measureText(text).width > width - 160 && (fits -= 2) > 20);
    pen.fillText(text, middle, y);
  };
  write(name, 90, 56);
  const high = 330;
  const wide = (high * mascot.naturalWidth) / mascot.naturalHeight;
  pen.drawImage(mascot, middle - wide / 2, 170, wide, high);
  write(title, 570, 50);
  for (let i = 0; i < 3; i++) pen.drawImage(i < starsOf(rate) ? on : off, middle - 170 + i * 120, 600, 100, 104);
  write(`${rate}%`, 800, 96);
  write(`${getLang('答对')} ${qright}    ${getLang('答错')} ${qwrong}`, 862, 38, '#4F6178');
  write(`${getLang('用时')} ${formatDuration(Math.round(usetime / 1000))}    ${date}`, 915, 34, '#4F6178');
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
