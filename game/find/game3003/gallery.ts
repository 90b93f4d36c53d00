import type { Scene } from '../../../tests/gallery/scene';

const terms = Array.from({ length: 80 }, (_, i) => String(((i + 3) * 7_919_317) % 100_000_000));

/** A sum whose parcels don't fit at a readable size. */
export const scenes: Scene[] = [
  {
    name: 'game3003-scrolls',
    page: 'find/game3003',
    handClock: true,
    async show(pupil) {
      const question = { id: '1', t: 'plus', q: terms.join(), a: String(terms.reduce((sum, one) => sum + +one, 0)) };
      await pupil.page.route('**/level_questions', (route) =>
        route.fulfill({ json: { err: 0, questions: [question] } }),
      );
      const game = await pupil.play('find/game3003?qtype=tra');
      await game.run(1500);
    },
  },
];
