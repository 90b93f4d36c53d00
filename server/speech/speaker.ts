// Speaks texts with the speech engines and returns them as MP3. It runs as a process of its own.
import kuromoji, { type IpadicFeatures, type Tokenizer } from 'kuromoji';
import path from 'node:path';
import { createMp3Encoder } from 'wasm-media-encoders';
import { startEspeak } from './espeak';
import { startFlite } from './flite';
import { amplify, lasting, voiced } from './loudness';
import { find } from './wasm';

export interface Order {
  voice: string;
  /** Words per minute. */
  rate: number;
  text: string;
}
export interface Delivery {
  /** Missing if the text couldn't be spoken. */
  mp3?: Uint8Array;
}

/** Words per minute that the English voice speaks by default. */
const FLITE_RATE = 165;
/** Pitch of the voices. The engine's default is so deep that phones hardly play it. */
const PITCH = 75;
/** Range of the pitch by voice, from 0 to 99. Without a wide range all Chinese tones are nearly flat. */
const ranges: Record<string, number> = { 'sit/cmn': 99 };
/** Loudness of all spoken words in decibels, whatever sounds they have. */
const LOUDNESS = -16;
/** Seconds of a word that are judged together, about as long as a vowel. */
const VOWEL = 0.05;

interface Sound {
  samples: Float32Array;
  sampleRate: number;
}

function read(wav: Uint8Array): Sound {
  const view = new DataView(wav.buffer, wav.byteOffset, wav.length);
  const samples = Float32Array.from({ length: (wav.length - 44) >> 1 }, (_, i) => view.getInt16(44 + 2 * i, true));
  return { samples: samples.map((sample) => sample / 32768), sampleRate: view.getUint32(24, true) };
}

/** Returns the words without the silence around them, at the common loudness. */
function even({ samples, sampleRate }: Sound): Float32Array {
  const peak = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
  if (!peak) return new Float32Array(sampleRate / 10);
  const isLoud = (sample: number) => Math.abs(sample) > peak / 100;
  const margin = sampleRate * 0.03;
  const words = samples.subarray(
    Math.max(0, samples.findIndex(isLoud) - margin),
    samples.findLastIndex(isLoud) + margin,
  );
  return amplify(words, LOUDNESS - lasting(voiced(words, sampleRate), sampleRate, VOWEL));
}

let reader: Promise<Tokenizer<IpadicFeatures>> | undefined;

/**
 * Words that children read in kana, with their kanji. In a sentence, the dictionary only finds them if they are in
 * kanji.
 */
const KANJI =
  'あたまに=頭に あんぜん=安全 いじょうの=以上の いなずま=稲妻 うんてん=運転 おうえん=応援 おうだん歩道=横断歩道 かじだ=火事だ かじの=火事の からだで=体で からだに=体に からだの=体の からだを=体を かんぞう=肝臓 かんばん=看板 きせいちゅう=寄生虫 きょうりゅう=恐竜 きんし=禁止 きんじょ=近所 くびが=首が こんちゅう=昆虫 さいご=最後 さいしょ=最初 しぜん=自然 しゅくだい=宿題 しゅるい=種類 しょうかき=消火器 しんごう=信号 しんぞう=心臓 じてんしゃ=自転車 じめん=地面 じゅんばん=順番 じゅんび=準備 すうじ=数字 すがたなの=姿なの すなの=砂の せいかい=正解 たまごを=卵を ちかてつ=地下鉄 ちからだよ=力だよ ちゅうい=注意 でんちゅう=電柱 どうぶつ=動物 ななばんめ=七番目 にくも=肉も にもつ=荷物 はちを=八を ばしょ=場所 ひじょう=非常 びょうきの=病気の ほねが=骨が ぼくじょう=牧場 まいにち=毎日 まじょ=魔女 みかたは=味方は みずの=水の めんえき=免疫 もんだい=問題 やせいの=野生の ゆび=指 りょうり=料理 れんしゅう=練習 ろくばんめ=六番目' // not translated
    .split(' ')
    .map((pair) => pair.split('=') as [string, string]);

/**
 * Returns a Japanese text as it is pronounced, because the engine can't read kanji and says the particle は as "ha".
 * Numbers and single words in kana don't need that. So the dictionary, which is large, is only loaded for other texts.
 */
async function kana(text: string): Promise<string> {
  if (!/\p{Script=Han}|は(?:\s|だめ)|[。！？]/u.test(text)) return text;
  reader ??= new Promise((resolve, reject) =>
    kuromoji
      .builder({ dicPath: path.join(find('kuromoji'), '../../dict') })
      .build((error, tokenizer) => (tokenizer ? resolve(tokenizer) : reject(error))),
  );
  return (await reader)
    .tokenize(KANJI.reduce((sentence, [word, kanji]) => sentence.replaceAll(word, kanji), text))
    .map((word) => word.pronunciation || word.surface_form)
    .join(' ')
    .replace(/ (?=[ゃゅょャュョッっーウ]( |$|[ぁ-ん]))/g, '');
}

const encoder = await createMp3Encoder();
const espeak = await startEspeak();
let flite: ReturnType<typeof startFlite> | undefined;

async function speak({ voice, rate, text }: Order): Promise<Uint8Array> {
  // In one engine's English, thirteen and thirty sound alike. The other engine speaks only English.
  if (voice === 'slt') {
    flite ??= startFlite();
    return (await flite)('-voice', voice, '--setf', `duration_stretch=${FLITE_RATE / rate}`, '-t', text);
  }
  const words = voice === 'jpx/ja' ? await kana(text) : text;
  // The space in front keeps the engine from taking the text for an option, which "--" wouldn't.
  const numbers = { '-s': rate, '-p': PITCH, '-P': ranges[voice] ?? 50 };
  return espeak('-v', voice, ...Object.entries(numbers).flat().map(String), ` ${words}`);
}

async function make(order: Order): Promise<Uint8Array> {
  const sound = read(await speak(order));
  encoder.configure({ sampleRate: sound.sampleRate, channels: 1, bitrate: 48 });
  return Buffer.concat([encoder.encode([even(sound)]).slice(), encoder.finalize().slice()]);
}

// Speaks a word now, because the first one takes much longer than the next ones.
let last: Promise<unknown> = make({ voice: 'sit/cmn', rate: 180, text: '一' }).catch(() => {});
process.on('message', (order: Order) => {
  last = last.then(async () => {
    const delivery: Delivery = {};
    try {
      delivery.mp3 = await make(order);
    } catch (error) {
      console.error('[speech]', error);
    }
    process.send?.(delivery);
  });
});
process.on('disconnect', () => process.exit());
