import { reactive } from 'vue';
import { Api, succeeded } from './api';

/** The pupil's stars: all together, and the most that a round has won through each tile. */
export const stars = reactive<{ total: number; games: Record<string, number> }>({ total: 0, games: {} });

/** Another pupil starts without the last one's. */
export function forgetStars() {
  stars.total = 0;
  stars.games = {};
}

export async function loadStars() {
  try {
    const { total, games } = await succeeded(Api.gameStars());
    stars.total = total;
    stars.games = games;
  } catch (error) {
    console.warn('[loadStars]', error);
  }
}
