// Speaks fixed phrases. The speech engine is a program of its own: only its recordings go into pages.
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import ESpeak from 'espeak-ng';
import type { Spoken } from '../../art/score';
import { even, rate, trim } from './synth';

const voices: Record<keyof Spoken['say'], string> = { CN: 'cmn', EN: 'en', KOR: 'ko', RUS: 'ru', JA: 'ja' };

let program: Promise<WebAssembly.Module> | undefined;
const compiled = () =>
  (program ??= WebAssembly.compile(
    readFileSync(createRequire(import.meta.url).resolve('espeak-ng').replace(/\.js$/, '.wasm')),
  ));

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

export async function speak(language: keyof Spoken['say'], text: string): Promise<Float32Array> {
  const module = await compiled();
  const engine = await ESpeak({
    arguments: ['-v', `${voices[language]}+f3`, '-s', '150', '-p', '60', '-w', '/out.wav', text],
    instantiateWasm(imports, done) {
      void WebAssembly.instantiate(module, imports).then((instance) => done(instance, module));
      return {};
    },
  });
  // Its hiss is what tires the ear.
  const samples = samplesOf(engine.FS.readFile('/out.wav'));
  let soft = 0;
  for (let i = 0; i < samples.length; i++) samples[i] = soft += 0.72 * (samples[i]! - soft);
  return even(trim(samples, true));
}
