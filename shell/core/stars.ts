import { reactive } from 'vue';
import { Api, succeeded } from './api';

/** The pupil's stars: all together, and the most that a round has won through each tile. */
export const stars = reactive({ total: 0, games: {} as Record<string, number> });

/** Another pupil starts without the last one's. */
export const forgetStars = () => Object.assign(stars, { total: 0, games: {} });

export async function loadStars() {
  try {
    const { total, games } = await succeeded(Api.gameStars());
    Object.assign(stars, { total, games });
  } catch (error) {
    console.warn('[loadStars]', error);
  }
}
