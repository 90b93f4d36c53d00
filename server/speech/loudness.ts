/** Applies a digital filter (direct form) to the whole sound. */
function filter(samples: Float32Array, b: number[], a: number[]): Float32Array {
  const out = new Float32Array(samples.length);
  for (let i = 0; i < samples.length; i++) {
    let sum = 0;
    for (let j = 0; j < 3 && j <= i; j++) sum += b[j]! * samples[i - j]! - (j ? a[j]! * out[i - j]! : 0);
    out[i] = sum;
  }
  return out;
}

/** Weights a sound as the ear does: high notes more, and very low ones less (ITU-R BS.1770). */
export function weighted(samples: Float32Array, rate: number): Float32Array {
  let k = Math.tan((Math.PI * 1681.97) / rate);
  const high = 10 ** (4 / 20);
  const middle = high ** 0.4997;
  let norm = 1 + k / 0.7072 + k * k;
  const shelf = filter(
    samples,
    [
      (high + (middle * k) / 0.7072 + k * k) / norm,
      (2 * (k * k - high)) / norm,
      (high - (middle * k) / 0.7072 + k * k) / norm,
    ],
    [1, (2 * (k * k - 1)) / norm, (1 - k / 0.7072 + k * k) / norm],
  );
  k = Math.tan((Math.PI * 38.14) / rate);
  norm = 1 + k / 0.5003 + k * k;
  return filter(shelf, [1, -2, 1], [1, (2 * (k * k - 1)) / norm, (1 - k / 0.5003 + k * k) / norm]);
}

/** Removes the hissing sounds from speech, because one word seems louder than another by its voiced sounds. */
export function voiced(samples: Float32Array, rate: number): Float32Array {
  const step = 1 - Math.exp((-2 * Math.PI * 2000) / rate);
  let [once, twice] = [0, 0];
  return samples.map((sample) => {
    once += step * (sample - once);
    twice += step * (once - twice);
    return twice;
  });
}

/** Returns the power of each stretch of `seconds`. Stretches overlap by half. */
function stretches(heard: Float32Array, rate: number, seconds: number): number[] {
  const length = Math.min(heard.length, Math.round(seconds * rate));
  const out: number[] = [];
  for (let start = 0; start + length <= heard.length; start += Math.ceil(length / 2)) {
    let sum = 1e-12;
    for (let i = start; i < start + length; i++) sum += heard[i]! ** 2;
    out.push(sum / length);
  }
  return out;
}

const mean = (powers: readonly number[]) => powers.reduce((sum, one) => sum + one, 0) / powers.length;
const decibels = (power: number) => 10 * Math.log10(power);

/** Returns the loudness of a longer sound, such as a tune or spoken words, without its pauses and soft ends. */
export function lasting(heard: Float32Array, rate: number, seconds: number): number {
  const powers = stretches(heard, rate, seconds);
  const least = mean(powers) / 10;
  return decibels(mean(powers.filter((power) => power >= least)));
}

/** Returns the loudness of the loudest moment, for short sounds. The moment is as long as the ear needs to judge it. */
export function loudest(samples: Float32Array, rate: number): number {
  const heard = weighted(samples, rate);
  const moment = Math.round(0.2 * rate);
  let sum = 0;
  let most = 0;
  for (let i = 0; i < heard.length; i++) {
    sum += heard[i]! ** 2 - (i >= moment ? heard[i - moment]! ** 2 : 0);
    most = Math.max(most, sum);
  }
  return decibels(most / moment + 1e-12);
}

/** Makes a sound louder or softer by this many decibels. Peaks are rounded, never cut off. */
export function amplify(samples: Float32Array, decibels: number): Float32Array {
  const gain = 10 ** (decibels / 20);
  return samples.map((one) => {
    const value = one * gain;
    const over = Math.abs(value) - 0.6;
    return over > 0 ? Math.sign(value) * (0.6 + 0.35 * Math.tanh(over / 0.35)) : value;
  });
}
