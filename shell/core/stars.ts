import { reactive } from 'vue';
import { Api, succeeded } from './api';

/** The pupil's stars: the total, and the best round of each tile. `times` has the best time of each played tile. */
export const stars = reactive<{
  total: number;
  games: Record<string, number>;
  times: Record<string, number | null>;
  isKnown: boolean;
}>({
  total: 0,
  games: {},
  times: {},
  isKnown: false,
});

/** Clears the stars, so that the next pupil doesn't see them. */
export function forgetStars() {
  stars.total = 0;
  stars.games = {};
  stars.times = {};
  stars.isKnown = false;
}

export async function loadStars() {
  try {
    const { total, games, times } = await succeeded(Api.gameStars());
    stars.total = total;
    stars.games = games;
    stars.times = times;
    stars.isKnown = true;
  } catch (error) {
    console.warn('[loadStars]', error);
  }
}
