/*
 * Builds a licking sound from one repeated voice note.
 */
import type { Note, Played } from '../music/notes';

/**
 * Lasts 130 ms, so starts 170 ms apart leave 40 ms of silence between licks.
 */
const lick = (at: number): Note => ({
  at,
  on: 'voice',
  pitch: 420,
  glide: [560, 500],
  ms: 130,
  mouth: 'u a',
  head: 0.66,
  breath: 0.2,
  level: 0.7,
});

export default {
  /** An animal licks a lollipop. */
  yum: { notes: [lick(0), lick(170), lick(340)], loudness: -3 },
} satisfies Record<string, Played>;
