import { reactive } from 'vue';
import { Api, succeeded } from './api';

/** The pupil's stars: all together, and the most that a round has won through each tile. */
export const stars = reactive<{ total: number; games: Record<string, number>; isKnown: boolean }>({
  total: 0,
  games: {},
  isKnown: false,
});

/** Another pupil starts without the last one's. */
export function forgetStars() {
  stars.total = 0;
  stars.games = {};
  stars.isKnown = false;
}

export async function loadStars() {
  try {
    const { total, games } = await succeeded(Api.gameStars());
    stars.total = total;
    stars.games = games;
    stars.isKnown = true;
  } catch (error) {
    console.warn('[loadStars]', error);
  }
}
