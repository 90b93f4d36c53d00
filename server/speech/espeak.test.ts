/*
 * Starts the engine while the script's path has Chinese letters, and expects a WAV file with
 * actual sound.
 */
import { expect, test, vi } from 'vitest';
import { startEspeak } from './espeak';

test('the speech engine works in a folder with a Chinese name', async () => {
  vi.spyOn(process, 'argv', 'get').mockReturnValue([process.execPath, '/王老师/珠心算/speaker.ts']);
  const speak = await startEspeak();
  expect(speak('-v', 'cmn', '三').length).toBeGreaterThan(10_000);
});
