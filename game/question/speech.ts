import { orderClips, SPEECH_SPEEDS, type SpeechSpeed } from '../kit/speech';

/** `speed` as settings carry it: 1 (slow) to 4. */
export const speechSpeed = (speed = 2): SpeechSpeed => SPEECH_SPEEDS[speed - 1] ?? 'medium';

/** Has the terms of questions read aloud: the addresses of the clips, a list for each question. */
export async function speakQuestions(
  questions: readonly (readonly string[])[],
  spd: SpeechSpeed,
  host?: string,
): Promise<string[][]> {
  const text = questions.map((terms) => terms.join(',')).join('|');
  const urls = await orderClips(text, { spd, isNumbers: true, host });
  return questions.map((terms) => urls.splice(0, terms.length));
}
