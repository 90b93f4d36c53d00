// Speaks fixed phrases. The speech engine is a program of its own: only its recordings go into pages.
import ESpeak from 'espeak-ng';
import type { Spoken } from '../../art/score';
import { even, rate, trim } from './synth';

export type Language = keyof Spoken['say'];

const voices: Record<Language, string> = { CN: 'cmn', EN: 'en', KOR: 'ko', RUS: 'ru', JA: 'ja' };

/** A WAV file's 16-bit samples, brought to the common rate. */
function samplesOf(wav: Uint8Array): Float32Array {
  const view = new DataView(wav.buffer, wav.byteOffset, wav.byteLength);
  const step = view.getUint32(24, true) / rate;
  const count = (wav.byteLength - 44) >> 1;
  const at = (i: number) => view.getInt16(44 + 2 * Math.min(i, count - 1), true) / 32768;
  return Float32Array.from({ length: Math.floor(count / step) }, (_, i) => {
    const place = Math.floor(i * step);
    return at(place) + (at(place + 1) - at(place)) * (i * step - place);
  });
}

/** Cuts where nothing is heard for half a second. */
function phrases(samples: Float32Array): Float32Array[] {
  const found: Float32Array[] = [];
  let start = 0;
  let last = -1;
  for (let i = 0; i <= samples.length; i++) {
    if (i < samples.length && Math.abs(samples[i]!) < 0.002) continue;
    if (last >= 0 && (i - last > rate / 2 || i === samples.length)) {
      found.push(samples.slice(start, last + 1));
      start = i;
    }
    last = i;
  }
  return found;
}

/** Speaks all phrases of a language in one go: to start the engine takes longer than to speak. */
export async function speak(language: Language, texts: string[]): Promise<Float32Array[]> {
  const text = `<speak>${texts.join('<break time="1000ms"/>')}</speak>`;
  const engine = await ESpeak({
    arguments: ['-v', `${voices[language]}+f3`, '-s', '150', '-p', '60', '-m', '-w', '/out.wav', text],
  });
  const samples = samplesOf(engine.FS.readFile('/out.wav'));
  // Its hiss is what tires the ear.
  let soft = 0;
  for (let i = 0; i < samples.length; i++) samples[i] = soft += 0.72 * (samples[i]! - soft);
  const spoken = phrases(samples);
  if (spoken.length !== texts.length) throw new Error(`${language}: ${texts.length} phrases became ${spoken.length}`);
  return spoken.map((phrase) => even(trim(phrase, true)));
}
