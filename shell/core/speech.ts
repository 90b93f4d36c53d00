import { Api, succeeded } from './api';
import { langType } from './texts';

let playing: HTMLAudioElement | undefined;

/** Stops the text that is being read aloud. */
export function hush() {
  playing?.pause();
  playing = undefined;
}

/** Reads a text aloud in the language on the screen. Parts separated by commas are read one after another. */
export async function say(text: string, { ver }: { ver?: string } = {}) {
  hush();
  const audio = (playing = new Audio());
  try {
    const { data } = await succeeded(Api.onlineTts({ text_put: text, ver, lang: langType.value }));
    for (const address of data.split('|')) {
      if (playing !== audio) return;
      audio.src = address;
      await audio.play();
      await new Promise((resolve) => (audio.onended = audio.onerror = audio.onpause = resolve));
    }
  } catch (error) {
    console.warn('[say]', error);
  }
}
