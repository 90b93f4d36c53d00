import { loadRouteLocation } from 'vue-router';
import { pictureUrl } from '../../../art/shell';
import { router } from '../../core/router';

const pictures = [
  'grass',
  'mascot-think',
  'mascot-happy',
  'mascot-cheer',
  'star-on',
  'star-off-paper',
  'mark-right',
  'stopwatch',
  'tape-blue',
  'chick',
  'rabbit',
] as const;

/** Loads a result screen while its paper is played, because the network may be gone at the end. */
export async function loadAhead(path: string) {
  try {
    await loadRouteLocation(router.vue.resolve(path));
    for (const name of pictures) new Image().src = pictureUrl(`shell/${name}`);
  } catch (error) {
    console.warn('[loadAhead]', error);
  }
}
