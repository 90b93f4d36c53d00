/*
 * Shows what listening pages offer when their clips can't be played: the number in writing, or
 * buttons to hear it again. Each scene replaces the clips, opens its address and then follows a
 * list of steps, in which waits for a visible control or number alternate with names and pauses.
 */
import { follow, type Scene, type Step } from './scene';

/** A page that reads aloud while all sound files are broken. */
const scene = (name: string, address: string, ...steps: Step[]): Scene => ({
  name: `lost-${name}`,
  page: address.split('?')[0],
  handClock: true,
  async show(pupil) {
    // The reply has a successful status but a body that is no sound, so the failure comes from
    // decoding and not from loading.
    await pupil.page.route('**/tvabacus/clips/**', (route) => route.fulfill({ body: 'cut' }));
    await follow(await pupil.play(address), steps);
  },
});

const waitFor =
  (what: string): Step =>
  (game) =>
    game.until(async () => await game.sees(what), what, 50);
/**
 * The text must consist of digits, signs, commas and points alone, and of at least one of them.
 * "+25" ends the wait, while an empty label or a question mark doesn't.
 */
const written =
  (label: string): Step =>
  (game) =>
    game.until(async () => (await game.sees(label)) && /^[-+\d,.]+$/.test(await game.text(label)), 'the number', 50);

const practice = 'dev/calculatedemo?mode=listen&type=plus&qcount=3&minBit=3&maxBit=3';
const paper = 'exam?groups=listen';

export const scenes: Scene[] = [
  scene('practice', practice, written('numShowLabel')),
  scene('practice-asks', practice, waitFor('hearBtn'), 400),
  scene('chain', 'find/dabaizi', 600, 'startBtn', written('qLabel')),
  scene('chain-asks', 'find/dabaizi', 600, 'startBtn', waitFor('replayBtn'), 400),
  scene('parrot', 'find/translate', 600, 'tzys', 'startBtn', waitFor('hearBtn'), 400),
  scene('parrot-beads', 'find/translate', 600, 'listen', 'startBtn', waitFor('hearBtn'), 400),
  scene('beads', 'find/game1004', 600, 'start', written('question')),
  scene('paper', paper, waitFor('reloadAudiosNode'), 400),
  ...(['listen', 'listenLight', 'listenDrawBead', 'listenPluckBead', 'listenBeadToDigit'] as const).map((kind) =>
    scene(
      `${kind}-asks`,
      `exam?groups=${kind}`,
      waitFor('reloadAudiosNode'),
      'reloadAudiosNode',
      waitFor('btnAgainNode'),
      400,
    ),
  ),
];
