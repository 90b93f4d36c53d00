/*
 * Draws every outfit in dresses in each of the looks below, under keys such as gunner-strike; the
 * cover pose is added for the gunner alone.
 */
import { defender, dresses, type DefenderName, type Mood, type Pose } from '../../../figures/castle';

const looks: [name: string, pose: Pose, mood: Mood][] = [
  ['idle', 'idle', 'open'],
  ['blink', 'idle', 'blink'],
  ['strike', 'strike', 'brave'],
  ['joy', 'joy', 'joy'],
  ['oops', 'oops', 'dizzy'],
];

export default {
  ...Object.fromEntries(
    (Object.keys(dresses) as DefenderName[]).flatMap((who) =>
      looks.map(([name, pose, mood]) => [`${who}-${name}`, defender(dresses[who], pose, mood)]),
    ),
  ),
  'gunner-cover': defender(dresses.gunner, 'cover', 'blink'),
};
