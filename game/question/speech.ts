import { MOST_SPOKEN } from '../../protocol/listening';
import { orderClips, SPEECH_SPEEDS, type SpeechSpeed } from '../kit/speech';

/** Converts the speed in the settings, 1 (slow) to 4, for the speech service. */
export const speechSpeed = (speed = 2): SpeechSpeed => SPEECH_SPEEDS[speed - 1] ?? 'medium';

/**
 * Requests clips that read the terms of questions aloud. Returns the addresses of the clips, as one list for each
 * question.
 */
export async function speakQuestions(
  questions: readonly (readonly string[])[],
  spd: SpeechSpeed,
  host?: string,
): Promise<string[][]> {
  const clips: string[][] = [];
  while (clips.length < questions.length) {
    let count = 0;
    const rest = questions.slice(clips.length);
    const end = rest.findIndex((terms, i) => (count += terms.length) > MOST_SPOKEN && i > 0);
    const part = end < 0 ? rest : rest.slice(0, end);
    const urls = await orderClips(part.map((terms) => terms.join(',')).join('|'), { spd, isNumbers: true, host });
    clips.push(...part.map((terms) => urls.splice(0, terms.length)));
  }
  return clips;
}
