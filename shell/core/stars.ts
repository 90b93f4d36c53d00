import { reactive } from 'vue';
import { Api, succeeded } from './api';

/** The pupil's stars: the total, and the best round of each tile. */
export const stars = reactive<{ total: number; games: Record<string, number>; isKnown: boolean }>({
  total: 0,
  games: {},
  isKnown: false,
});

/** Clears the stars, so that the next pupil doesn't see them. */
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
