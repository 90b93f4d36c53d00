import type { Pupil } from './pupil';

/**
 * Replaces the question player in tests of the screens before and after it. It answers all questions immediately, and
 * those whose indexes are in `wrong` wrongly. With `waits` it only answers when the test calls `finish`.
 */
export async function answerAtOnce({ page }: Pupil, wrong: readonly number[] = [], { waits = false } = {}) {
  const script = `
    const ask = (method, param) => new Promise((resolve) => {
      const id = method + Math.random();
      addEventListener('message', function hear({ data }) {
        if (data.id === id) { removeEventListener('message', hear); resolve(data.param); }
      });
      parent.postMessage({ method, param, id }, '*');
    });
    let questions = [];
    addEventListener('message', async ({ data: { method, param, id } }) => {
      if (!method) return;
      parent.postMessage({ method: '', id }, '*');
      if (method === 'setPeloraQuestions') questions = param;
      if (method === 'init' && !${waits}) finish();
    });
    globalThis.finish = async () => {
      const replies = questions.map(({ a }, i) =>
        ${JSON.stringify(wrong)}.includes(i) ? { u: a + '1', r: 'F', m: 2100 } : { u: a, r: 'T', m: 1400 });
      await Promise.all([
        ask('setPeloraReplies', replies),
        ask('keepTime', replies.reduce((sum, { m }) => sum + m, 0)),
        ask('setPeloraQuestions', questions),
      ]);
      ask('goFinish');
    };
    ask('loaded');`;
  await page.context().unroute('**/game/exam/index.html*');
  await page.context().route('**/game/exam/index.html*', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<body style="background:#0a1f34"><script>${script}</script>`,
    }),
  );
}
