/** A phone that is set to silent lets a web page be heard only when it says that it plays something. */
export function playThoughSilent(): void {
  const { audioSession } = navigator as { audioSession?: { type: string } };
  if (audioSession) audioSession.type = 'playback';
}
