/** Lets the page be heard on phones in silent mode. They only allow that for pages of type "playback". */
export function playThoughSilent(): void {
  const { audioSession } = navigator as { audioSession?: { type: string } };
  if (audioSession) audioSession.type = 'playback';
}
